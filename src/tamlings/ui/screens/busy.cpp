/*
 * Holds the clicks on a part for as long as the returned object lives, and lays a sign over it if
 * that takes longer than a moment. putOver() does the placing: it finds the visible area, allows
 * for a window that is still sliding in, and sizes the sign in pixels of the screen.
 */
#include "tamlings/ui/screens/busy.h"
#include <algorithm>
#include "core/display/StageProxy.h"
#include "core/ui/popups/PopupWindow.h"
#include "tamlings/ui/screens/ElementsCarousel.h"

namespace tamlings {
namespace {

constexpr double patience = 0.5;  // seconds without a sign; a screen takes as long to slide in

struct Busy : Object {
    const core::Hold still;
    const Weak<Container> part;
    Ref<Container> sign;

    // Clicks stop at once, but the sign comes only after the delay, so a short wait does not
    // flicker.
    explicit Busy(Container* part) : still(core::holdClicks(part)), part(part) {
        after(this, patience, [this] { show(); });
    }
    ~Busy() override {
        if (sign) sign->removeFromParent();
    }
    void show() {
        const Ref<Container> over = part.lock();
        // The part is held weakly and may be gone or off the stage by now.
        if (!over || !over->stage()) return;
        sign = make<Container>();
        sign->pointer = sign->pointerChildren = false;
        auto shade = sign->add(make<Shape>());
        shade->fill(Gradient::around({0, 0}, 100, {{0, 0xb00b2536}, {0.5f, 0x800b2536}, {1, 0x000b2536}}))
            .circle(0, 0, 100);
        // Makes an ellipse of 540 x 200 from the circle of radius 100.
        shade->scaleX = 2.7f;
        sign->add(make<ElementsCarousel>(140.f, 40.f));
        putOver(*over, sign, 440, 200);
        tweenFrom(sign, 0.3, {.alpha = 0});
    }
};

}  // namespace

core::Hold busy(Container* part) { return make<Busy>(part); }

// How far a part has yet to slide with its window, in pixels of the stage.
static float ahead(const Container& part) {
    for (const Container* c = &part; c; c = c->parent())
        if (const auto* window = dynamic_cast<const core::PopupWindow*>(c))
            return window->ahead() * window->parent()->worldMatrix().a;
    return 0;
}
static Rect seenOf(const Container& part) {
    const Stage& stage = *part.stage();
    const Rect screen{0, 0, float(stage.width()), float(stage.height())};
    if (&part == &stage) return screen;
    // Measured where the part will be when its window has arrived.
    Rect all = part.stageBounds();
    all.x += ahead(part);
    const Rect seen = all.intersect(screen);
    return seen.w > 0 ? seen : seenOf(*part.parent());  // an empty part has no size: use its parent
}
void putOver(Container& part, const Ref<Container>& sign, float width, float height) {
    const Rect seen = seenOf(part);
    // The slide is taken off again, because toLocal() works with the present position.
    const Point middle = part.toLocal({seen.x + seen.w / 2 - ahead(part), seen.y + seen.h / 2});
    const float unit = &part == part.stage() ? 1 : part.worldMatrix().d;  // size of a screen pixel
    // If 220 x 200 pixels are visible, a sign of 440 x 200 gets 0.5 at most.
    const float fits = std::min(seen.w / width, seen.h / height);
    // Divided by the scale of the part, which the sign inherits as its child.
    sign->scaleX = sign->scaleY = std::min(core::StageProxy::scale(), fits) / unit;
    sign->x = middle.x;
    sign->y = middle.y;
    part.add(sign);
}

}  // namespace tamlings
