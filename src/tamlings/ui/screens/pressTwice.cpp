#include "tamlings/ui/screens/pressTwice.h"

namespace tamlings {

static Ref<Tween> light(DisplayObject& o, double seconds, int repeat) {
    const ColorTransform before = o.color;
    const auto t = tweenFrom(&o, seconds, {.brightness = 1.75f}, {.repeat = repeat, .alongside = true});
    t->ended.once(&o, [&o, before] { o.color = before; });  // another tween may end it halfway
    return t;
}
void flash(DisplayObject& o) { light(o, 0.4, 0); }
core::Hold flashing(DisplayObject& o) {
    struct Flashing : Object {
        const Ref<Tween> tween;
        explicit Flashing(Ref<Tween> t) : tween(std::move(t)) {}
        ~Flashing() override { tween->stop(); }
    };
    return make<Flashing>(light(o, 1, -1));
}

// Nothing else moves a button's body, so it can be stopped without looking.
void startFlashing(core::UIBitmapButton& b) {
    if (!tweening(b.body)) tweenFrom(b.body, 1, {.brightness = 1.75f}, {.repeat = -1});
}
void stopFlashing(core::UIBitmapButton& b) {
    stopTweens(b.body);
    b.body->color = {};
}

void pressTwice(core::UIBitmapButton& b, Object* owner, Fn<void()> done) {
    struct Presses : Object {
        int n = 0;
    };
    const auto presses = make<Presses>();
    b.on(Click, owner, [&b, presses, done] {
        if (++presses->n == 1) return startFlashing(b);
        presses->n = 0;
        stopFlashing(b);
        done();
    });
    const auto forget = [&b, presses] {
        if (std::exchange(presses->n, 0)) stopFlashing(b);
    };
    b.on(Out, owner, forget);
    b.on(RemovedFromStage, owner, forget);
}

}  // namespace tamlings
