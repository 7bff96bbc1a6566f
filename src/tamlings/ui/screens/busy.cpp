#include "tamlings/ui/screens/busy.h"
#include <algorithm>
#include "core/display/StageProxy.h"
#include "tamlings/ui/screens/ElementsCarousel.h"

namespace tamlings {
namespace {

constexpr double patience = 0.5;  // what comes sooner needs no sign; and by then a screen has slid in

struct Busy : Object {
    const core::Hold still;
    const Weak<Container> part;
    Ref<Container> sign;

    explicit Busy(Container* p) : still(core::holdClicks(p)), part(p) {
        after(this, patience, [this] { show(); });
    }
    ~Busy() override {
        if (sign) sign->removeFromParent();
    }
    void show() {
        const Ref<Container> over = part.lock();
        Stage* const stage = over ? over->stage() : nullptr;
        if (!stage) return;
        const Rect screen{0, 0, float(stage->width()), float(stage->height())};
        const Rect seen = over.get() == stage ? screen : over->stageBounds().intersect(screen);
        const Point middle = over->toLocal({seen.x + seen.w / 2, seen.y + seen.h / 2});
        const float unit = over.get() == stage ? 1 : over->worldMatrix().d;  // pixels of the screen

        sign = make<Container>();
        sign->pointer = sign->pointerChildren = false;
        auto shade = sign->add(make<Shape>());
        shade->fill(Gradient::around({0, 0}, 100, {{0, 0xb00b2536}, {0.5f, 0x800b2536}, {1, 0x000b2536}}))
            .circle(0, 0, 100);
        shade->scaleX = 2.7f;
        sign->add(make<ElementsCarousel>(140.f, 40.f));
        const float fits = std::min(seen.w / 440, seen.h / 200);
        sign->scaleX = sign->scaleY = std::min(core::StageProxy::scale(), fits) / unit;
        sign->x = middle.x;
        sign->y = middle.y;
        over->add(sign);
        tweenFrom(sign, 0.3, {.alpha = 0});
    }
};

}  // namespace

core::Hold busy(Container* part) { return make<Busy>(part); }

}  // namespace tamlings
