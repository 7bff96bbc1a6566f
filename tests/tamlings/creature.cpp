/*
 * Feeds JSON records to the creature model and reads back stats, lists and signals. Within a case
 * the steps build on the state left by earlier ones, so their order matters; only the rows of the
 * first table each start with a new creature. Listeners count or record the signals, because a
 * missing or repeated signal is as wrong as a wrong value.
 */
#include <algorithm>
#include "game.h"

TEST_CASE("creature: updates of stats") {
    struct Row {
        std::vector<const char*> updates;
        Fn<double(const Tamling&)> ask;
        double answer;
    };
    const auto speed = [](const Tamling& t) { return t.stat(Stat::Speed); };
    // The change counts from the limited value: speed 0 on a base of 9 reads as 1, so the change
    // is 1 - 9 = -8.
    const auto faster = [](const Tamling& t) { return t.change(Stat::Speed); };
    const auto dead = [](const Tamling& t) { return t.isDead; };
    const auto element = [](const Tamling& t) { return t.element.elementID; };
    const auto accuracy = [](const Tamling& t) { return t.accuracy(); };
    // Several rows pin down precedence. A later health of 2 ends a death; the long key "element"
    // beats "e", and 0 leaves the element alone. A new "x" record replaces the old one whole, so
    // xpNeeded falls back to 0. Accuracy is rounded to tenths, with the exact half 0.25 going up
    // to 0.3. Relics with slot 4, -1 or none are dropped.
    for (const Row& r : std::vector<Row>{
             {{R"({"speed":0,"base_speed":9})"}, speed, 1},
             {{R"({"speed":0,"base_speed":9})"}, faster, -8},
             {{R"({"speed":"12.9"})"}, speed, 12},
             {{R"({"speed":12})", R"({"base_speed":9})"}, faster, 12},  // as it was when the speed was set
             {{R"({"h":5,"d":true})"}, dead, 0},
             {{R"({"dead":1})"}, dead, 1},
             {{R"({"dead":1})", R"({"current_health":2})"}, dead, 0},
             {{R"({"e":2,"element":3})"}, element, 3},
             {{R"({"e":2})", R"({"e":0})"}, element, 2},
             {{R"({"element":{"element_id":14,"name":"x"}})"}, element, 14},
             {{R"({"xp":{"xp":5,"xp_needed":9}})", R"({"x":{"xp":6}})"},
              [](auto& t) { return t.xpNeeded; },
              0},
             {{R"({"level":7})", R"({"level":null})"}, [](auto& t) { return t.level; }, 0},
             {{R"({"accuracy":1.04})"}, accuracy, 1.0},
             {{R"({"accuracy":0.87})"}, accuracy, 0.9},
             {{R"({"accuracy":1.25})"}, accuracy, 1.3},
             {{R"({"accuracy":0.95})"}, accuracy, 0.9},  // slightly less than the number says
             {{R"({"accuracy":0.25})"}, accuracy, 0.3},
             {{R"({"accuracy":2.9999999999999996})"}, accuracy, 3.0},
             {{R"({"relics":[{"slot":2,"relic_id":4}]})", R"({"relics":{"x":{"slot":2,"relic_id":5}}})"},
              [](auto& t) { return t.hasRelic(5) && !t.hasRelic(4); },
              1},
             {{R"({"relics":[{"slot":4,"relic_id":4},{"slot":-1,"relic_id":4},{"relic_id":4}]})"},
              [](auto& t) { return t.hasRelic(4); },
              0},
         }) {
        const auto tamling = make<Tamling>();
        for (const char* update : r.updates) {
            CAPTURE(std::string(update));
            tamling->update(json(update));
        }
        CHECK(r.ask(*tamling) == r.answer);
    }

    const auto tamling = make<Tamling>(json(R"({"name":"Fin","evolution_name":"Narlet"})"));
    // A null name makes the creature take the name of its evolution. The next update has no name
    // key at all, so the name stays although the evolution changes.
    tamling->update(json(R"({"name":null,"evolution_name":"Narlance"})"));
    CHECK(tamling->name == "Narlance");
    tamling->update(json(R"({"evolution_name":"Narmiral"})"));
    CHECK(tamling->name == "Narlance");
}

TEST_CASE("creature: leaving a fight resets all changes of the fight") {
    const auto tamling =
        make<Tamling>(json(R"({"h":30,"m":40,"base_speed":10,"speed":14,"base_accuracy":0.87})"));
    std::vector<BattleTamlingEvent> told;
    const auto listener = make<Count>(tamling->signalUpdated);
    tamling->signalBattle.add(listener.get(), [&](BattleTamlingEvent e) { told.push_back(e); });

    // Health stays between 0 and the maximum "m": 30 - 1000 gives 0, and 0 + INT32_MAX gives 40.
    tamling->changeHealth(-1000);
    CHECK(tamling->currentHealth == 0);
    CHECK_FALSE(tamling->isDead);  // only the effect of a death does that
    tamling->changeHealth(INT32_MAX);
    CHECK(tamling->currentHealth == 40);

    tamling->updateStatusEffects(json(R"([{"type":"dot","rounds":3},{"type":"sleep","rounds":2},
        {"type":"buff","rounds":4,"ability":{"attributes":{"confuse_immune":1}}}])"));
    tamling->rounds.disease = 5;
    tamling->isActive = tamling->elementNegated = true;
    // With true as the second argument the listed effects are taken away: dot drops from 3 to 0,
    // while sleep keeps its 2.
    tamling->updateStatusEffects(json(R"([{"type":"dot","rounds":3}])"), true);
    CHECK(tamling->rounds.dot == 0);
    CHECK(tamling->rounds.sleep == 2);
    CHECK(tamling->rounds.confuseImmune == 4);

    tamling->killMe();
    CHECK(told == std::vector{BattleTamlingEvent::TAMLING_DIED});
    CHECK((tamling->isDead && !tamling->isActive && !tamling->elementNegated));
    CHECK(tamling->rounds.sleep + tamling->rounds.confuseImmune == 0);
    CHECK(tamling->rounds.disease == 5);  // except diseases, which last after the fight
    CHECK(tamling->change(Stat::Speed) == 0);
    CHECK(tamling->accuracy() == 0.9);
    // Two in all, for two changes of health, two lists of effects and one death, so not each of
    // these calls signals an update.
    CHECK(listener->n == 2);
}

TEST_CASE("abilities: a slot keeps its record and its charges, and replaces the rest") {
    TamlingAbilityCollection all;
    // The slot is the key of a record. An entry without one is dropped, which leaves three of the
    // four.
    all.updateFromArray(json(R"([{"slot":1,"name":"A","attack_swf":"/x/y/impact_bash.swf","description":"d"},
        {"slot":4,"max_charges":3},{"name":"lost"},{"slot":2}])")
                            .values());
    REQUIRE(all.sorted().size() == 3);
    CHECK(all.sorted()[0]->slot == 4);
    const Ref<TamlingAbility> bash = all.abilityBySlot(1);
    CHECK(bash->attackSWF == "impact_bash.swf");
    CHECK(bash->descriptionLong == "d");
    // Charges are changed by hand because the second list says nothing about them and must not
    // reset them. Its missing name does reset, to n/a.
    bash->charges = 2;
    all.updateFromArray(json(R"([{"slot":1,"level":5,"icon":""}])").values());
    CHECK(all.abilityBySlot(1) == bash);
    CHECK(bash->charges == 2);
    CHECK(bash->name == "n/a");
    CHECK(bash->icon == "/noURL");
    CHECK(all.sorted().size() == 3);
}

TEST_CASE("roster: the team, the others, and those of the other edition") {
    Game game;
    TamlingsPlayerTamlings& roster = G::player->tamlingsNew;
    const auto names = [](const TamlingsPlayerTamlings::List& list) {
        std::string text;
        for (const auto& t : list) text += t->name + std::to_string(t->order) + " ";
        return text;
    };
    const auto told = make<Count>(roster.signalUpdated);
    // Without "o" the order is 0, so b is in the team; -1 means outside it, where level 12 comes
    // before level 5. The "rk" creature is stored and found by ID, but appears in neither list.
    roster.updateFromArray(json(R"([{"p":1,"n":"a","o":1},{"p":2,"n":"b"},{"p":3,"n":"c","o":-1,"l":5},
        {"p":4,"n":"d","o":-1,"l":12},{"p":5,"n":"e","g":"rk","o":2},{"player_tamling_id":6,"n":"f"}])"));
    CHECK(names(roster.active()) == "b0 a1 ");
    CHECK(names(roster.inactive()) == "d-1 c-1 ");
    CHECK(roster.tamlingByPMID(5)->name == "e");
    CHECK_FALSE(roster.tamlingByPMID(6));
    CHECK(told->n == 1);

    for (const char* nothing : {"[]", "{}", "null", R"([{"id":1},{"p":9}])"})
        roster.updateFromArray(json(nothing));
    roster.updateFromObject(json(R"({"p":3,"o":0})"));
    CHECK(told->n == 1);
    CHECK(names(roster.inactive()) == "d-1 c0 ");  // until the next list
    // Whoever is not named leaves the team: b and c go to -1. The hidden e keeps its order 2 and
    // shows up with it below.
    roster.updateFromTeamArray(
        json(R"([{"player_tamling_id":1,"order":0},{"player_tamling_id":4,"order":1}])"));
    CHECK(names(roster.active()) == "a0 d1 ");
    CHECK(names(roster.inactive()) == "c-1 b-1 ");

    G::config->update(json(R"({"allow_cross_game_tamlings":true})"));
    roster.updateFromArray(json(R"([{"p":2,"o":2}])"));
    CHECK(names(roster.active()) == "a0 d1 b2 e2 ");

    std::string gone;
    const auto listener = make<Count>(roster.signalUpdated);
    roster.signalTamlingDeleted.add(listener.get(),
                                    [&](int32_t id) { gone += std::to_string(id) + names(roster.active()); });
    // IDs may be text or numbers, and the unknown 77 is passed over. Each deletion is signalled
    // after the rest has been renumbered, so 4 is reported with a0 b1 e2.
    roster.deleteTamlings(json(R"(["4",77,1])"));
    CHECK(gone == "4a0 b1 e2 1b0 e1 ");
    CHECK(listener->n == 1);

    // Two of three belong to all, two of two are all.
    for (const auto& [owned, left] : {std::pair{3, "b0 c-1 e1 "}, {2, "b0 e1 "}}) {
        // With a total of 3 the list of two is only a part, so c survives; with a total of 2 it is
        // complete, and c is removed.
        G::player->update(json(R"({"tamlings":[{"p":2},{"p":5}]})").set("total_tamlings", owned));
        CHECK(names(roster.sorted()) == left);
    }

    // An opponent's creatures belong to the opponent's edition.
    const auto opponent = make<TamlingsPlayer>(json(
        R"({"daily_opponent":true,"game":"rk","tamlings":[{"p":1,"n":"x","g":"rk"},{"p":2,"n":"y","g":"brindle"},{"p":3,"n":"z"}]})"));
    CHECK(opponent->tamlingsNew.active().size() == 3);
    G::config->allowCrossGameTamlings = false;
    // Now y is left out for its edition, while z, which names none, counts as the opponent's.
    opponent->update(json(R"({"tamlings":[{"p":1}]})"));
    CHECK(names(opponent->tamlingsNew.active()) == "x0 z0 ");
}

TEST_CASE("elements: the table, its filters, and unknown IDs") {
    CHECK(std::string(elementInfo(14).display) == "Fire / Earth");
    for (int id : {0, -1, 18, INT32_MAX}) CHECK(elementInfo(id).id == 0);
    struct Row {
        int filter, element;
        bool passes;
    };
    for (const Row& r : {Row{2, 14, true},
                         {5, 14, true},
                         {9, 14, true},
                         {1, 14, false},
                         {0, 7, true},
                         {7, 7, true},
                         {9, 7, false},
                         {3, 99, false}})
        CHECK(passesFilter(r.filter, r.element) == r.passes);
    for (int a = 1; a <= 17; ++a)  // strengths and weaknesses are mutual
        for (int b : elementInfo(a).strong) {
            const auto& weak = elementInfo(b).weak;
            // If a is strong against b, then b must list a among its weaknesses; this is checked
            // only for a up to 6.
            if (a <= 6) CHECK(std::find(weak.begin(), weak.end(), a) != weak.end());
        }
}
