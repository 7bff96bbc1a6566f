/*
 * Checks the player's balances, updates, team and talents, and also version comparison and stored
 * settings. Most cases are tables: a row sets a starting state, makes one change and compares the
 * result. A Count attached to a signal tells how often listeners were notified, so it is created
 * only after the preparations that might notify them as well.
 */
#include "game.h"
#include "tamlings/data/TamlingsSettings.h"

TEST_CASE(
    "player: gems, virtue and credits follow rules when the game changes them, not when the server does") {
    Game game;
    TamlingsPlayer& p = *G::player;
    struct Row {
        Currency currency;
        int before, set, after;
        int told;  // count of signalUpdated
    };
    // Gems stop at 500 when the game raises them: 490 to 510 gives 500, and 500 to 505 changes
    // nothing and stays silent. A balance that the server put above the limit may be spent from,
    // so 520 to 510 holds. Credits stop at 0, whereas Platinum may go down to -5.
    for (const Row& r : {
             Row{Currency::Gems, 490, 510, 500, 1},
             {Currency::Gems, 500, 505, 500, 0},
             {Currency::Gems, 520, 510, 510, 1},  // spent
             {Currency::Gems, 900, 900, 900, 1},
             {Currency::Credits, 3, -5, 0, 1},
             {Currency::Platinum, 3, -5, -5, 1},
         }) {
        INFO(currencyInfo(r.currency).id, " ", r.before, " to ", r.set);
        // Loads the same starting value into all three currencies, so no row depends on an earlier
        // one. "alt_currency" fills Gems and "valor" fills Platinum.
        p.update(Value()
                     .set("alt_currency", r.before)
                     .set("credits", r.before)
                     .set("valor", Value().set("amount", r.before)));
        const auto told = make<Count>(p.signalUpdated);
        p.setBalance(r.currency, r.set);
        CHECK(p.balance(r.currency) == r.after);
        CHECK(told->n == r.told);
    }
    // Bought gems ignore the limit: 499 + 50 is 549, not 500.
    p.update(json(R"({"alt_currency":499})"));
    p.addPurchasedGems(50);
    CHECK(p.balance(Currency::Gems) == 549);
    // The second addition would overflow an int; the balance stays at the largest value instead.
    p.change(Currency::Gold, INT32_MAX);
    p.change(Currency::Gold, INT32_MAX);
    CHECK(p.balance(Currency::Gold) == INT32_MAX);

    struct Step {
        int before, set, after;
        int64_t left;  // until the next point of virtue
    };
    constexpr int64_t running = 1234;
    // Virtue is full at 10. Reaching 10 stops the clock, and dropping from 10 to 9 starts it at
    // 360'000 ms. From 3 to 4 it keeps running, and from 12 to 11 it is left alone because virtue
    // is still above full. -2 becomes 0.
    for (const Step& s : {Step{9, 10, 10, 0},
                          {10, 9, 9, 360'000},
                          {3, 4, 4, running},
                          {12, 11, 11, running},
                          {5, -2, 0, running}}) {
        INFO(s.before, " to ", s.set);
        p.updateVirtue(Value().set("virtue", s.before));
        // Set after updateVirtue, so that a different value at the end can only come from
        // setBalance.
        p.timeUntilNextVirtue = running;
        p.setBalance(Currency::Virtue, s.set);
        CHECK(p.balance(Currency::Virtue) == s.after);
        CHECK(p.timeUntilNextVirtue == s.left);
    }
}

TEST_CASE("player: unusual updates") {
    Game game;
    // The rows share one player and run in order, so some expect what an earlier row left behind.
    struct Row {
        const char* update;
        // Returns a double so that flags, counts and milliseconds fit into one table.
        Fn<double()> ask;
        double answer;
    };
    TamlingsPlayer& p = *G::player;
    // A missing key or an xp_bonus of false keeps the old value. 5000 for the duel check is raised
    // to 30000. The trait reset loses its half second, the bonus time does not, and 60 days in
    // milliseconds need more than 32 bits. For toolbar_installed the key counts, even with "0". A
    // null resets the daily wins but leaves the weekly ones at 2. Items merge under "item_id", "i"
    // or "id", so the inventory stays at two.
    for (const Row& r : std::vector<Row>{
             {R"({})", [&] { return p.avatarSet; }, 0},
             {R"({"hair_sprite":"/h.png","body_sprite":"/b.png"})", [&] { return p.avatarSet; }, 1},
             {R"({"hair_sprite":"h.png","avatar":""})", [&] { return p.avatarSet; }, 0},
             {R"({"avatar_set":true})", [&] { return p.avatarSet; }, 1},
             {R"({"duel_check_interval":5000})", [&] { return p.duelCheckInterval; }, 30000},
             {R"({"seconds_until_trait_reset":1.5})", [&] { return double(p.timeUntilTraitReset); }, 1000},
             {R"({"xp_bonus":{"seconds_left":12.5}})", [&] { return double(p.xpBonus.timeLeft); }, 12500},
             {R"({"xp_bonus":false})", [&] { return double(p.xpBonus.timeLeft); }, 12500},
             {R"({"xp_bonus":{"seconds_left":5184000}})", [&] { return double(p.xpBonus.timeLeft); },
              5184e6},  // 60 days
             {R"({"stats":{"boss_fire_killed":"0","toolbar_installed":"0"}})",
              [&] { return p.stats.bossFireKilled; }, 0},
             {R"({})", [&] { return p.stats.toolbarInstalled; }, 1},
             {R"({"daily":{"wins":3}})", [&] { return p.dailyStats.wins; }, 3},
             {R"({"daily":{"wins":null},"weekly":{"valor":{"wins":2}}})", [&] { return p.dailyStats.wins; },
              0},
             {R"({"weekly":{"valor":{"wins":null}}})", [&] { return p.weeklyStats.valorWins; }, 2},
             {R"({"inventory":[{"item_id":3,"c":1},{"item_id":4,"c":1}]})",
              [&] { return double(p.inventory.size()); }, 2},
             {R"({"inventory":[{"item_id":4,"c":7}]})", [&] { return p.inventory[1]->itemCount(); }, 7},
             {R"({"inventory":[{"i":4,"c":6}]})", [&] { return p.inventory.back()->itemCount(); }, 6},
             {R"({"inventory":[{"id":3}]})", [&] { return double(p.inventory.size()); }, 2},
         }) {
        CAPTURE(std::string(r.update));
        const auto told = make<Count>(p.signalUpdated);
        p.update(json(r.update));
        CHECK(r.ask() == r.answer);
        // Each update notifies once, even an empty one.
        CHECK(told->n == 1);
    }
}

TEST_CASE("player: the team, its healing, and talents") {
    Game game;
    TamlingsPlayer& p = *G::player;
    const auto answers = [&] {
        return std::vector<int>{p.isTamlingDead(), p.allTamlingsDead(), p.allTamlingsMaxed(),
                                p.allTamlingsUnique(), p.activeTeamInjured()};
    };
    // Questions about all creatures are answered with yes for an empty team, so code that asks
    // allTamlingsDead must expect that before a team is loaded.
    CHECK(answers() == std::vector<int>{0, 1, 1, 1, 0});
    p.update(json(
        R"({"tamlings":[{"p":1,"o":0,"l":35,"tamling_id":4,"h":0,"m":9,"d":1},{"p":2,"o":1,"l":8,"tamling_id":4,"h":9,"m":9}]})"));
    // Both creatures have tamling_id 4, so the team is not unique, and only one of them is at
    // level 35.
    CHECK(answers() == std::vector<int>{1, 0, 0, 0, 1});
    p.captureCharges = 0;
    // With false the healing costs no waiting time. The call without an argument starts an hour,
    // 3'600'000 ms.
    p.healMe(false);
    CHECK(answers() == std::vector<int>{0, 0, 0, 0, 0});
    CHECK(p.captureCharges == 4);
    CHECK(p.timeUntilHeal == 0);
    p.healMe();
    CHECK(p.timeUntilHeal == 3'600'000);

    p.update(json(R"({"level":7,"talents":["heal"]})"));
    // Four entries leave two tiers: the one without a rank is skipped, and the second with rank 5
    // merges into the first.
    p.talents.update(
        json(R"([{"rank":5},{"rank":10},{"nothing":1},{"rank":5,"talents":[{"assigned":false}]}])"));
    REQUIRE(p.talents.sorted().size() == 2);
    CHECK(p.talentAvailable());
    const auto newly = make<Count>(p.talents.sorted()[0]->talents[1]->signalNewlyAssigned);
    // The same update twice: the signal is for the change to assigned, so the repetition is
    // silent.
    for (int i = 0; i < 2; ++i)
        p.talents.update(json(R"([{"rank":5,"talents":[{},{"assigned":true},{"assigned":true}]}])"));
    CHECK(newly->n == 1);
    CHECK_FALSE(p.talentAvailable());
    const auto added = make<Count>(p.signalTalentAdded);
    // "heal" came with the update above and "speed1" is given twice, so just one addition is new.
    for (const char* talent : {"heal", "speed1", "speed1"}) p.addTalent(talent);
    CHECK(added->n == 1);
    CHECK(p.knowsTalent("speed1"));

    game.answer = json(R"({"credits":-3})");
    p.refreshCredits();
    CHECK(game.asked.back() == "/player_flash/credits");
    CHECK(p.balance(Currency::Credits) == 0);
}

TEST_CASE("configuration: versions") {
    struct Row {
        const char *current, *required;
        bool met;
    };
    // Parts are compared as numbers, so 1.10 is above 1.9 although it sorts lower as text. Missing
    // parts count as 0, which makes 1.2 and 1.2.0 equal. A part that is not a number is 0 too, so
    // "x.5" meets "0.5.0".
    for (const Row& r : {Row{"1.10.0", "1.9.0", true},
                         {"1.2.0", "1.2", true},
                         {"1.2", "1.2.0", true},
                         {"1.2", "1.2.1", false},
                         {"2.0.0", "1.9.9", true},
                         {"1.9.9.9", "2", false},
                         {"", "0.0.1", false},
                         {"x.5", "0.5.0", true}}) {
        INFO(std::string(r.current), " for ", std::string(r.required));
        CHECK(GameConfig::meetsVersionRequirement(r.current, r.required) == r.met);
    }
}

TEST_CASE("settings: stay until the player resets them") {
    using S = TamlingsSettings;
    // Builds a new object each time, so a choice that survives must have been stored outside of
    // it. Nothing is enabled before init(), and the tutorial flag has to be set before that call.
    const auto start = [](bool completedTutorial) {
        G::completedTutorial = completedTutorial;
        auto settings = make<S>();
        CHECK_FALSE(settings->enabled(S::Sound));
        settings->init();
        return settings;
    };
    Game game;
    auto settings = start(false);
    CHECK((settings->enabled(S::Quality) && settings->enabled(S::Sound) && settings->enabled(S::Music)));
    CHECK_FALSE(settings->enabled(S::Footsteps));
    const auto told = make<Count>(settings->signalUpdated);
    settings->enable(S::Music, false);
    settings->enable(S::Footsteps, true);
    CHECK(told->n == 2);
    // With the tutorial completed the choices are kept; starting again without it brings back the
    // defaults, here Music.
    settings = start(true);
    CHECK_FALSE(settings->enabled(S::Music));
    CHECK(settings->enabled(S::Footsteps));
    settings = start(false);
    CHECK(settings->enabled(S::Music));
}
