/*
 * Drives a group of move buttons with clicks and pointer moves and checks which events come out.
 * MoveButtons puts the group on a stage and writes the events it hears into one string, which the
 * tests compare or clear between tries. A choice takes two clicks: the first opens a card with the
 * description, the second sends the event, and moving away in between starts over.
 */
#include "popup.h"
#include "tamlings/ui/creatures/UITrainingAbilityButtons.h"

using Button = UITrainingAbilityButtonNew;

namespace {

// Makes a creature with moves in slots 0 to n - 1. Slot 1 has a maximum of 3 charges but none
// left, and slot 2 is enchanted already; the tests rely on both. Elements run from 1 to 6 and
// repeat, so slot 6 would get 1 again.
Ref<Tamling> withMoves(int n) {
    Value moves = Value::list();
    for (int i = 0; i < n; ++i)
        moves.add(Value::object({{"slot", i},
                                 {"ability_id", 100 + i},
                                 {"name", "Move " + std::to_string(i)},
                                 {"element_id", 1 + i % 6},
                                 {"desc_short", "What it does."},
                                 {"base_dmg", 20},
                                 {"accuracy", 0.9},
                                 {"max_charges", i == 1 ? 3 : 0},
                                 {"enchanted", i == 2},
                                 {"enchant", Value::object({{"enchantable", true}})}}));
    return make<Tamling>(Value::object({{"abilities", moves}}));
}

struct MoveButtons : Play {
    Ref<UITrainingAbilityButtons> group;
    std::string told;
    MoveButtons(Button::Type type, int n) {
        group = stage.add(make<UITrainingAbilityButtons>(type, true));
        group->x = 100;
        group->y = 400;
        group->init(withMoves(n));
        // Both listeners append, so an event sent twice would show up as "Move 3! Move 3! ".
        group->on(AbilitySelectedEvent::ABILITY_SELECTED, app.get(),
                  [this](AbilitySelectedEvent& e) { told += e.ability->name + "! "; });
        group->on(EnchantEvent::ENCHANT, app.get(),
                  [this](EnchantEvent& e) { told += "Enchant " + e.ability->name + " "; });
        run(0.1);
    }
    // The listeners write to told through this, so the buttons leave the stage while the members
    // still exist.
    ~MoveButtons() { stage.removeAll(); }
};

}  // namespace

TEST_CASE("moves: the second click counts, unless the pointer has left") {
    MoveButtons play(Button::TYPE_FIGHT, 4);
    play.click("MOVE 3");
    CHECK(play.told == "");
    CHECK(play.shows("What it does."));
    play.shot("move-card");
    play.move({10, 10});
    CHECK_FALSE(play.shows("What it does."));
    play.click("MOVE 3");
    CHECK(play.told == "");
    play.click("MOVE 3");
    CHECK(play.told == "Move 3! ");
    CHECK_FALSE(play.shows("What it does."));
}

TEST_CASE("moves: which can be chosen") {
    MoveButtons play(Button::TYPE_FIGHT, 6);
    // Clicks twice on one point, measured before the first click, and tells whether any event
    // came. The pointer then leaves, so that a single counted click cannot carry over into the
    // next call.
    const auto chosen = [&](const char* name) {
        play.told.clear();
        const DisplayObject* label = play.find(name);
        REQUIRE(label);
        const Point at{label->stageBounds().x + 2, label->stageBounds().y + 4};
        for (int i = 0; i < 2; ++i) play.click(at);
        play.move({10, 10});
        return !play.told.empty();
    };
    CHECK(chosen("MOVE 5"));
    CHECK(chosen("MOVE 2"));  // enchanted or not
    play.group->disable();
    play.run(0.1);
    CHECK_FALSE(chosen("MOVE 5"));
    // Called while the whole group is disabled, this frees slot 4 alone; slot 5 stays shut until
    // enable().
    play.group->enableOnlyOneButtonBySlot(4);
    play.run(0.1);
    CHECK(chosen("MOVE 4"));
    CHECK_FALSE(chosen("MOVE 5"));
    play.group->enable();
    play.run(0.1);
    CHECK(chosen("MOVE 5"));

    // The group stands at (100, 400), so this is the point (696, 25) within it. The highest slots
    // come first, which leaves moves 0 and 1 for the second page.
    play.click(Point{100 + 676 + 20, 400 + 25});  // the next page
    play.run(0.1);
    CHECK_FALSE(play.shows("MOVE 5"));
    CHECK(chosen("MOVE 0"));
    CHECK_FALSE(chosen("MOVE 1"));  // no charges left
    const Rect spent = play.find("MOVE 1")->stageBounds();
    play.move({spent.x + 2, spent.y + 4});
    CHECK(play.shows("What it does."));  // with the number of charges
    CHECK_FALSE(play.stage.hand());
    // A second init replaces the moves and returns to the first page. Three moves fit on it, so
    // there is no arrow.
    play.group->init(withMoves(3));
    play.run(0.1);
    CHECK(play.shows("MOVE 2"));
    CHECK_FALSE(play.group->next->visible);
}

TEST_CASE("moves: an enchantable one asks for its enchantment") {
    MoveButtons play(Button::TYPE_ENCHANTABLE, 4);
    play.click("MOVE 3");
    play.click("MOVE 3");
    CHECK(play.told == "Enchant Move 3 ");
    play.click("MOVE 2");  // enchanted already
    play.click("MOVE 2");
    // Still the old text: the enchanted move added nothing.
    CHECK(play.told == "Enchant Move 3 ");
    CHECK_FALSE(play.stage.hand());
}
