/*
 * Checks the bars for experience and health and the loading bar of a fight by what the player
 * would see: texts on the stage, pixels of the rendered picture and the signal of a full bar. The
 * tests of experience share a small fixture with stage, globals, bar and counter; the others set
 * up a driver of their own. A bar gets its record through init, then its changes, and time passes
 * in the runs between them. Pixels are read after a render, since they show the picture last
 * drawn.
 */
#include "driver.h"
#include "game.h"
#include "tamlings/battle/hud/BattleArenaLoadScreen.h"
#include "tamlings/ui/creatures/UIFightResultsTamlingHealthBar.h"
#include "tamlings/ui/creatures/UIFightResultsTamlingXPBar.h"

namespace {

// Compares blue, green and red and leaves out alpha. Each may differ by up to 9, so 0x5e passes
// for 0x58, but not for 0x50.
bool near(Color a, Color b) {
    // Converted to int, because the difference of two channels may be negative before abs takes
    // it.
    const auto channel = [](Color c, int shift) { return int(c.argb >> shift & 0xff); };
    for (const int shift : {0, 8, 16})
        if (std::abs(channel(a, shift) - channel(b, shift)) > 9) return false;
    return true;
}
Ref<Tamling> creature(int xp, int needed, int level = 5) {
    return make<Tamling>(
        Value::object({{"level", level}, {"xp", Value::object({{"xp", xp}, {"xp_needed", needed}})}}));
}
// The order of the members matters, as they are made from top to bottom: the globals before the
// bar, and the bar before the counter that listens to it.
struct Bar : Driver {
    G globals;
    Ref<UIFightResultsTamlingXPBar> bar = stage.add(make<UIFightResultsTamlingXPBar>());
    Count full{bar->signalNewBarFull};
    bool says(const char* text) {
        stage.render();
        return shows(text);
    }
    // Whether something new follows half a level.
    bool showsNew() {
        stage.render();
        return near(stage.screen().pixel(83, 10), 0xff5effdd);
    }
};

}  // namespace

TEST_CASE("bars: texts for experience") {
    Bar b;
    struct Row {
        int xp, needed, level;
        const char* says;
    };
    // A full bar wins over the highest level: 100/100 at level 35 is still ready to train. A need
    // of 0 does not count as full, though 0 of 0 is reached.
    for (const Row& r :
         {Row{50, 100, 5, "50/100"}, Row{100, 100, 5, "READY TO TRAIN"}, Row{50, 100, 35, "MAX LEVEL"},
          Row{100, 100, 35, "READY TO TRAIN"}, Row{0, 0, 5, "0/0"}, Row{0, 0, 35, "MAX LEVEL"}}) {
        b.bar->init(creature(r.xp, r.needed, r.level));
        CHECK(b.says(r.says));
        b.bar->addNewXP(10);  // must not divide by zero
        b.run(0.1);
        b.bar->setNewXP(0);
    }
}

TEST_CASE("bars: new experience fills up and is counted") {
    Bar b;
    b.bar->init(creature(50, 100));
    CHECK_FALSE(b.showsNew());
    b.bar->addNewXP(25);
    b.run(0.5);
    // After half a second 15 of the 31 pixels are filled, which is about 12 of the 25 points.
    CHECK(b.bar->newXP() > 8);
    CHECK(b.bar->newXP() < 16);
    CHECK(b.full.n == 0);
    b.run(0.6);  // 31 pixels, at 30 a second
    // The signal tells that the animation has reached its goal, not that the level is full: it
    // comes at 75/100, too.
    CHECK(b.full.n == 1);
    CHECK(b.says("75/100"));
    CHECK(b.showsNew());

    b.bar->addNewXP(1000);  // more than the level needs
    b.run(0.2);
    b.bar->setNewXP(40);  // the player skips the animation
    CHECK(b.full.n == 2);
    // The 40 replace what was added before, so the sum is 50 + 40, whatever the animation had
    // reached.
    CHECK(b.says("90/100"));
    b.bar->addNewXP(1000);
    b.run(1);
    CHECK(b.full.n == 3);
    CHECK(b.says("READY TO TRAIN"));
    b.run(2);
    // Nothing of the glow may stay behind once the bar is at rest.
    CHECK(b.bar->filters.empty());
    CHECK(b.bar->color == ColorTransform{});
    b.bar->addNewXP(0);
    b.run(3);
    CHECK(b.full.n == 3);  // a smaller value emits nothing
}

TEST_CASE("bars: experience that the record has already is not counted twice") {
    Bar b;
    auto t = creature(50, 100);
    b.bar->init(t);
    b.bar->setNewXP(50);
    CHECK(b.says("READY TO TRAIN"));
    // The record is changed without a new init. The bar must show its 20 points alone, not 20 and
    // the 50 that were new before.
    t->xp = 20;  // after a training
    ++t->level;
    CHECK(b.says("20/100"));
}

TEST_CASE("bars: three colours for health") {
    Driver d;
    auto bar = d.stage.add(make<UIFightResultsTamlingHealthBar>(100.f, true));
    struct Row {
        int now, full;
        Color color;
        int wide;
        const char* says;
    };
    constexpr Color well = 0xffadd41e, hurt = 0xffffce00, badly = 0xffff5906;  // at the right end
    // The widths are the share of 81 pixels, rounded: 950 of 1,200 gives 64.1 and so 64, 34 of 100
    // gives 27.5 and so 28. The rows with 34 and 33 lie on both sides of the border between two
    // colours.
    for (const Row& r : {Row{100, 100, well, 81, "100/100"}, Row{950, 1200, well, 64, "950/1,200"},
                         Row{66, 100, hurt, 53, "66/100"}, Row{34, 100, hurt, 28, "34/100"},
                         Row{33, 100, badly, 27, "33/100"}, Row{0, 0, badly, 0, "0/0"}}) {
        CAPTURE(r.says);
        bar->init(make<Tamling>(Value::object({{"max_health", r.full}, {"current_health", r.now}})));
        bar->showText = true;
        d.stage.render();
        CHECK(d.shows(r.says));
        // The text is hidden before the pixels are read, as its letters could lie over them.
        bar->showText = false;
        d.stage.render();
        const auto ends = [&](int wide) { return near(d.stage.screen().pixel(16 + wide, 9), r.color); };
        // The colour must reach the expected end and be gone two pixels further. An empty bar must
        // not even show its first pixel.
        CHECK(ends(r.wide) == (r.wide > 0));
        CHECK_FALSE(ends(r.wide + 2));
    }
}

TEST_CASE("bars: loading never goes back") {
    Driver d;
    G globals;
    const auto screen = d.stage.add(make<battle::BattleArenaLoadScreen>(*G::player, *G::player, true));
    screen->update(0.3f);
    d.run(0.05);  // the bar is still on its way
    screen->update(0.2f);
    d.run(0.5);
    // The smaller value comes while the bar is still moving, and must change neither its goal nor
    // its direction.
    CHECK(first<ProgressBar>(*screen)->part == 0.3f);
}
