/*
 * Tests two panels of the fight without a server: the queue that decides who fights next, and the
 * action bar. Teams are built from a string of names, and the bar's choices are collected from its
 * events into a text that is compared at the end. The stage proxy is set up before the panels are
 * made.
 */
#include "driver.h"
#include "game.h"
#include "core/display/StageProxy.h"
#include "tamlings/battle/hud/UIFightActionBar.h"
#include "tamlings/battle/hud/UIFightTamlingsQueue.h"

using namespace tamlings::battle;

namespace {

// Lower-case letters are creatures without health.
Ref<TamlingsPlayer> team(const std::string& names, const char* inventory = "[]") {
    // Ids count from 1 in the order of the names, whatever the letters are; the queue test relies
    // on "A" being 1, "B" 2 and so on.
    Value tamlings = Value::list();
    for (size_t i = 0; i < names.size(); ++i)
        tamlings.add(Value()
                         .set("player_tamling_id", int(i) + 1)
                         .set("order", int(i))
                         .set("name", names.substr(i, 1))
                         .set("level", 5)
                         .set("max_health", 10)
                         .set("current_health", names[i] < 'a' ? 10 : 0)
                         .set("dead", names[i] >= 'a'));
    return make<TamlingsPlayer>(Value().set("tamlings", tamlings).set("inventory", json(inventory)));
}

}  // namespace

TEST_CASE("fight: the order of the waiting team") {
    Driver d;
    Game game;
    core::StageProxy::init(d.stage);
    struct Row {
        const char *team, *story, *lineUp;  // story: "-" is a death, a letter enters
    };
    // A death sends the first creature to the end and brings the next one with health to the
    // front. With "-D", A's death gives BCDA; then D enters and B falls behind C, but stays before
    // the dead A: DCBA. In "Abc" nobody is left with health, so the dead b comes first.
    for (const Row& row : {Row{"ABCD", "-", "BCDA"}, Row{"ABCD", "-D", "DCBA"}, Row{"ABCD", "C", "CBDA"},
                           Row{"ABCD", "A", "ABCD"}, Row{"AB", "-B-", "AB"}, Row{"A", "-", "A"},
                           Row{"AbCD", "-", "CbDA"}, Row{"Abc", "-", "bcA"}}) {
        CAPTURE(std::string(row.story));
        const auto side = team(row.team);
        const auto queue = d.stage.add(make<UIFightTamlingsQueue>(*side, FightConfig()));
        for (char c : std::string(row.story)) {
            // The extra Ref keeps the creature alive while its death changes the list it was taken
            // from.
            if (c == '-')
                Ref(queue->lineUp()[0])->killMe();
            else
                queue->switchTamlings(side->tamlingsNew.tamlingByPMID(c - 'A' + 1));
        }
        std::string lineUp;
        for (auto& tamling : queue->lineUp()) lineUp += tamling->name;
        CHECK(lineUp == row.lineUp);
    }
}

TEST_CASE("fight: what the action bar offers and refuses") {
    Driver d;
    Game game;
    core::StageProxy::init(d.stage);
    const auto player =
        team("AB", R"([{"item_id": 1, "name": "Strong Brew", "category": "potion", "level": 9},
        {"item_id": 2, "name": "Berry", "category": "food", "item_count": 2},
        {"item_id": 3, "name": "Hail", "category": "special"}])");
    const auto bar = d.stage.add(make<UIFightActionBar>(player));
    bar->toggle();
    bar->init(player->tamlingsNew.active()[0]);
    bar->enable();
    std::string chosen;
    const auto hear = [&](ItemSelectedEvent& e) { chosen += e.item->name + " "; };
    bar->on(ItemSelectedEvent::ITEM_SELECTED, bar.get(), hear);
    bar->on(ItemSelectedEvent::SPECIAL_ATTACK_SELECTED, bar.get(), hear);
    bar->on(TamlingSelectedEvent::TAMLING_SELECTED, bar.get(),
            [&](TamlingSelectedEvent& e) { chosen += e.tamling->name + " "; });
    // The first click only selects an item, the second uses it.
    const auto press = [&](const char* what) {
        d.click(what);
        d.click(what);
    };
    d.run(0.5);
    d.click("Items");
    press("Berry");
    press("Strong Brew");
    d.click("Magic");
    press("Hail");
    bar->magicUsed = true;
    press("Hail");
    d.click("Tamlings");
    d.click(Point{300, 590});  // it is fighting already
    d.click("B");
    // Strong Brew is missing because it needs level 9 and the creature has 5; Hail appears once
    // because magicUsed bars the second try.
    CHECK(chosen == "Berry Hail B ");
    CHECK(d.shows("Fighting"));

    bar->disable();
    d.run(0.1);
    d.click("Items");  // the tabs still work
    d.run(0.1);
    CHECK(d.shows("Needs level 9"));
}

TEST_CASE("fight: an item is used only if both clicks were for it") {
    Driver d;
    Game game;
    core::StageProxy::init(d.stage);
    const auto player = team("A", R"([{"item_id": 1, "name": "Brew"}, {"item_id": 2, "name": "Berry"},
        {"item_id": 3, "name": "Bread"}, {"item_id": 4, "name": "Elixir"}])");
    const auto bar = d.stage.add(make<UIFightActionBar>(player));
    bar->toggle();
    bar->init(player->tamlingsNew.active()[0]);
    bar->enable();
    std::string chosen;
    bar->on(ItemSelectedEvent::ITEM_SELECTED, bar.get(),
            [&](ItemSelectedEvent& e) { chosen += e.item->name + " "; });
    d.run(0.5);
    d.click("Items");
    d.run(0.1);
    // The place is kept as a point, not found again by name: after scrolling, Elixir lies where
    // Brew was. The click there must select Elixir anew, not complete the earlier click on Brew.
    const Point place = Driver::middle(*d.find("Brew"));
    d.click(place);
    d.stage.pointerWheel(place, -1);
    d.run(0.1);
    REQUIRE(d.shows("Elixir"));
    d.click(place);
    CHECK(chosen == "");
    d.click(place);
    CHECK(chosen == "Elixir ");
}
