/*
 * Moves a simulated pointer over a box and checks when a tooltip appears, what it says and where
 * it lies. Resting owns the driver and the box; its rest() brings the pointer in from outside and
 * lets time pass, and its tip() tells what is visible. The tests set a tooltip through
 * TooltipManager, rest on the box and then read the stage. Time passes only through the driver, so
 * the delays are exact.
 */
#include "tamlings/ui/tooltip/TooltipManager.h"
#include "core/display/StageProxy.h"
#include "driver.h"
#include "game.h"
#include "tamlings/ui/tooltip/TooltipCurrencyBalance.h"

namespace {

// The order of the members matters: the box is added to the stage of d, so d must be declared
// first.
struct Resting {
    Driver d;
    Resting() { core::StageProxy::init(d.stage); }
    Ref<Box> object = d.stage.add(make<Box>(40.f, 40.f, Color(0xff808080)));
    void rest(Point p, double seconds = 0.5) {
        // The pointer leaves the object first. Otherwise a second rest at the same point would not
        // count as a new arrival.
        d.move({600, 620});
        d.move(p);
        d.run(seconds);
    }
    Rect tip() {  // its bounds; empty if it is hidden
        auto* t = d.find("tooltip");
        // A tooltip that is still fading counts as hidden.
        return t && t->alpha == 1 ? t->stageBounds() : Rect{};
    }
};

}  // namespace

TEST_CASE("tooltip: appears over a resting pointer, and goes with the pointer or the object") {
    Resting s;
    Driver& d = s.d;
    TooltipManager::addTooltip(s.object.get(), "Open Inventory");
    s.rest({20, 20}, 0.15);
    CHECK(s.tip().empty());
    // Leaving before the delay is over must cancel the tooltip, not just postpone it.
    d.move({200, 200});
    d.run(0.5);
    CHECK(!d.shows("Open Inventory"));

    s.rest({20, 20});
    CHECK(!s.tip().empty());
    TooltipManager::addTooltip(s.object.get(), "Full");  // changes while it is visible
    CHECK(d.shows("Full"));
    CHECK(!d.shows("Open Inventory"));
    // An empty text hides the tooltip at once and also removes it, so resting there again shows
    // nothing.
    TooltipManager::addTooltip(s.object.get(), "");
    CHECK(!d.shows("Full"));
    s.rest({20, 20});
    CHECK(s.tip().empty());

    std::string words = "Speed +1";
    // A function is asked again while its tooltip is visible, so the new words appear without
    // another move of the pointer.
    TooltipManager::addTooltip(s.object.get(), [&] { return words; });
    s.rest({20, 20});
    words = "Again";  // the record under the pointer has changed
    d.run(0.1);
    CHECK(d.shows("Again"));
    s.object->removeFromParent();
    CHECK(!d.shows("Again"));

    // An object on top of another has its own tooltip.
    auto strip = d.stage.add(make<Container>());
    strip->add(make<Box>(200.f, 40.f, Color(0xff404040)));
    strip->add(s.object);
    TooltipManager::addTooltip(strip.get(), "Gold");
    s.rest({20, 20});
    CHECK(d.shows("Again"));
    CHECK(!d.shows("Gold"));
}

TEST_CASE("tooltip: stays on the screen, wherever its object is") {
    Resting s;
    const Rect stage{0, 0, 1136, 640};
    for (auto place : {TooltipManager::AtPointer, TooltipManager::Above, TooltipManager::Below})
        for (Point at : {Point{0, 0}, {1096, 0}, {0, 600}, {1096, 600}, {500, 300}}) {
            CAPTURE(int(place));
            CAPTURE(at.x);
            CAPTURE(at.y);
            s.object->x = at.x;
            s.object->y = at.y;
            TooltipManager::addTooltip(s.object.get(),
                                       "Don't take chances in the arena. Get the best relics for your team.",
                                       place, 150);
            s.rest({at.x + 20, at.y + 20});
            const Rect r = s.tip();
            CHECK(r.h > 40);  // several lines
            CHECK(r.w < 180);
            // The part inside the stage is as large as the whole only if nothing sticks out.
            CHECK(r.intersect(stage).w == r.w);
            CHECK(r.intersect(stage).h == r.h);
        }
}

TEST_CASE("tooltip: shows a price and the present balance") {
    Resting s;
    Game game;
    G::player->setBalance(Currency::Platinum, 1365);
    TooltipManager::addTooltip(s.object.get(), "plain");
    // The special tooltip takes precedence over the plain one on the same object. It comes from a
    // function, so the next rest shows the new balance: 1,365 - 5 = 1,360.
    TooltipManager::addSpecialTooltip(s.object.get(), [] {
        return make<TooltipCurrencyBalance>(Currency::Platinum, 5, "Instant Heal for:");
    });
    s.rest({20, 20}, 0.25);  // a special tooltip appears sooner
    CHECK(!s.tip().empty());
    CHECK(s.d.shows("Instant Heal for:"));
    CHECK(s.d.shows("1,365"));
    CHECK(!s.d.shows("plain"));
    G::player->change(Currency::Platinum, -5);
    s.rest({20, 20});
    CHECK(s.d.shows("1,360"));
}
