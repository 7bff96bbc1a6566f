/*
 * Checks the balances, countdowns, party cards and buttons around the world view. The player's
 * state exists twice, in G::player on the client and in the sandbox that plays the server, and the
 * tests change one or both, let time pass and compare. Countdowns are tested by setting them to
 * zero or by moving the clocks of both sides; buttons are tested by listening for the
 * TamlingsUIEvent they emit. Where a request is under way, the sandbox is told to refuse or delay
 * its answer.
 */
#include "core/utils/format.h"
#include "tamlings/events/AppEvents.h"
#include "tamlings/ui/ConversationManager.h"
#include "tamlings/ui/Purchaser.h"
#include "tamlings/ui/world/UIWorldButtons.h"
#include "world.h"

TEST_CASE("hud: virtue comes back by itself, up to its limit") {
    Sandbox box;
    InWorld d(box);
    struct Row {
        int has, regen, limit, then;
        bool goesOn;
    };
    // The gain stops at the limit, and the countdown restarts only below it: 5 + 1 = 6 of 10 goes
    // on, while 9 + 3 ends at 10 and stops. A balance already above the limit, 25 of 10, is
    // neither raised nor cut.
    for (const Row& r : {Row{9, 1, 10, 10, false}, Row{5, 1, 10, 6, true}, Row{9, 3, 10, 10, false},
                         Row{25, 1, 10, 25, false}, Row{0, 1, 0, 0, false}}) {
        CAPTURE(r.has);
        CAPTURE(r.regen);
        TamlingsPlayer& player = *G::player;
        player.updateVirtue(Value()
                                .set("virtue", r.has)
                                .set("regen", r.regen)
                                .set("limit", r.limit)
                                .set("time", 360)
                                .set("seconds_until_next_virtue", 1));
        d.run(0.2);
        CHECK(player.balance(Currency::Virtue) == r.has);
        CHECK(d.shows(std::to_string(r.has) + "/" + std::to_string(r.limit)));
        // Makes the next point due at once.
        player.timeUntilNextVirtue = 0;
        d.run(0.5);
        CHECK(player.balance(Currency::Virtue) == r.then);
        // A restarted countdown has nearly the full 360 seconds, or 360,000 ms, left; one that
        // ended is far below the 300,000 tested here.
        CHECK((player.timeUntilNextVirtue > 300'000) == r.goesOn);
    }
}

TEST_CASE("hud: virtue that lies on the ground is not given again by the countdown") {
    Sandbox box;
    InWorld d(box);
    TamlingsPlayer& player = *G::player;
    player.setBalance(Currency::Virtue, player.virtueLimit - 1);
    d.run(0.2);
    // The returned object stands for the point on the ground. While it is held, the countdown gets
    // time to run; after its release the balance must be the limit, with the point counted once.
    Ref<Object> onGround = player.change(Currency::Virtue, 1);
    d.run(0.2);
    onGround = nullptr;
    CHECK(player.balance(Currency::Virtue) == player.virtueLimit);
}

TEST_CASE("hud: after an hour the countdowns still agree with the server") {
    Sandbox box;
    InWorld d(box);
    TamlingsPlayer& player = *G::player;
    // Fetches the server's current view as a fresh client would get it, and picks the body of the
    // PLAYER message. Without such a message the result is an empty Value.
    const auto told = [&] {
        for (const Value& m : box.ask("/player_flash/initial_info?PHPSESSID=" + G::phpSessionID).items())
            if (m.at(0).text() == "PLAYER") return m.at(2);
        return Value();
    };
    for (const char* command : {"/npc/talk/11", "/player_flash/heal"})
        box.ask(command + ("?PHPSESSID=" + G::phpSessionID));
    // The heal above has set a time in the record. Giving virtue the same time, and a balance of
    // 0, starts both countdowns from one moment.
    Value times = box.player()["times"];
    box.set(Value().set("virtue", 0).set("times", times.set("virtue", times["heal"])));
    player.update(told());

    const auto agree = [&] {
        const Value server = told(), &virtue = server["virtue"];
        // Rounded up to whole seconds: 1 ms left counts as 1 second, and 359,001 ms as 360.
        const int64_t left = (player.timeUntilNextVirtue + 999) / 1000;
        CHECK(player.balance(Currency::Virtue) == virtue["virtue"].toInt());
        CHECK(std::abs(left - virtue["seconds_until_next_virtue"].toInt()) < 10);
        CHECK(d.shows("More Virtue in " + core::formatTime(left)));
        CHECK(std::abs(std::max<int64_t>(0, player.timeUntilHeal) / 1000 -
                       server["seconds_until_heal"].toInt()) < 10);
    };
    const auto pass = [&](int seconds) {
        // Small steps, so that the client counts through the time instead of jumping over it.
        for (int i = 0; i < seconds; ++i) d.step(1);
    };
    pass(180);
    agree();
    pass(720);
    agree();
    // The machine sleeps for a while.
    setWallTime(wallTime() + 1'440'000);
    // The client's clock has jumped by 1,440,000 ms, so the server must move by the same 1440
    // seconds, or the two could not agree.
    box.pass(1440);
    d.run(0.5);
    agree();
    pass(720);
    agree();
}

TEST_CASE("hud: cards heal the team, and every button opens its screen") {
    Sandbox box;
    InWorld d(box);
    const Ref<Tamling> first = G::player->tamlingsNew.active().at(0);
    const int32_t platinum = G::player->balance(Currency::Platinum);
    box.set(parseJson(R"({"tamlings":{")" + std::to_string(first->playerTamlingID) + R"(":{"hurt":0.5}}})")
                .value);
    // The sandbox has its own record of the injury; this is the client's copy, which makes the
    // card offer healing.
    first->changeHealth(-20);
    const auto openCard = [&] {
        // Leaves the portrait first, so that a card from an earlier hover closes and a new one is
        // opened.
        d.move({400, 400});
        d.run(0.5);
        d.move({568 - 378 + 84, 36});
        REQUIRE(d.until([&] { return d.shows("Heal for"); }));
    };
    openCard();
    d.run(0.4);
    d.shot("party-card");
    const auto& second = G::player->tamlingsNew.active().at(1)->name;
    d.move({568 - 378 + 131, 36});  // through the head of the first card, which covers the next avatar
    CHECK(d.until([&] { return d.shows(second); }));
    openCard();
    box.misbehave("/player_flash/heal_tamling_platinum", {.refuse = true});
    d.click("Heal for");
    REQUIRE(d.until([&] { return d.shows("Okay"); }));
    CHECK(first->currentHealth < first->maxHealth());
    CHECK(G::player->balance(Currency::Platinum) == platinum);
    d.click("Okay");
    d.closed();
    box.behave();
    openCard();
    // The delay keeps the payment under way while the pointer leaves and comes back. The card
    // opened again must not offer healing before the answer is in.
    box.misbehave("/player_flash/heal_tamling_platinum", {.delay = 0.3});
    d.click("Heal for");
    d.move({400, 400});
    d.run(0.5);
    d.move({568 - 378 + 84, 36});
    d.run(0.5);
    CHECK_FALSE(d.shows("Heal for"));  // nobody can pay twice
    CHECK(d.until([&] { return first->currentHealth == first->maxHealth(); }));
    CHECK(G::player->balance(Currency::Platinum) == box.player()["valor"].toInt());

    std::string opened;
    d.stage.on(TamlingsUIEvent::LOAD_CHANGE_TEAM_UI, &d.stage, [&] { opened += "team "; });
    d.stage.on(TamlingsUIEvent::LOAD_TRAINING_UI, &d.stage, [&] { opened += "dojo "; });
    d.stage.on(TamlingsUIEvent::LOAD_CURRENCY_SHOP_UI, &d.stage, [&](auto& e) { opened += e.tab + " "; });
    const auto press = [&](const char* what) {
        d.click(what);
        d.run(0.6);
        d.closeAll();
    };
    press("My Tamlings");
    press("Train");
    // The labels are the balances themselves: 7 of 10 virtue, and below 2,450 gold, which is
    // pressed while a conversation is on the screen.
    press("7/10");
    ConversationManager::startConversation(TamlingsNPC::guard(31, true));
    d.run(2);
    press("2,450");
    ConversationManager::forceClose();
    CHECK(opened == "team dojo virtue gold ");

    int trained = 0;
    d.stage.on(TamlingsUIEvent::LOAD_TRAINING_UI, &d.stage, [&](auto& e) { trained = e.tamling; });
    const Point portrait{568 - 378 + 131, 36};
    d.move(portrait);
    d.run(0.5);
    d.click(portrait);
    // The first click on a portrait opens nothing yet; the second one opens the training of that
    // tamling.
    CHECK(trained == 0);
    d.click(portrait);
    CHECK(trained == G::player->tamlingsNew.active().at(1)->playerTamlingID);
}

TEST_CASE("hud: an offer appears below the balances, and opens its page") {
    Sandbox box;
    InWorld d(box);
    const auto offer = d.stage.add(make<UIEarlyReleaseButton>("/game/assets/npc/Herald.png"));
    REQUIRE(d.until([&] { return offer->height() > 20; }));
    CHECK(offer->stageBounds().y > 99);
    std::string opened;
    // Catches the page that would be opened. It refers to a local string, so it must be reset
    // before the test ends.
    Purchaser::page = [&](std::string_view page, const std::vector<std::string>&) { opened = page; };
    d.click({offer->x, offer->y});
    Purchaser::page = nullptr;
    CHECK(opened == "PopupEarlyRelease");
}
