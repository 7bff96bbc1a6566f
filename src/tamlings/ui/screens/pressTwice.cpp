#include "tamlings/ui/screens/pressTwice.h"

namespace tamlings {

static Ref<Tween> light(DisplayObject& object, double seconds, int repeat) {
    const ColorTransform before = object.color;
    const auto tween =
        tweenFrom(&object, seconds, {.brightness = 1.75f}, {.repeat = repeat, .alongside = true});
    // Another tween may end it halfway.
    tween->ended.once(&object, [&object, before] { object.color = before; });
    return tween;
}
void flash(DisplayObject& object) { light(object, 0.4, 0); }
core::Hold flashing(DisplayObject& object) {
    struct Flashing : Object {
        const Ref<Tween> tween;
        explicit Flashing(Ref<Tween> glow) : tween(std::move(glow)) {}
        ~Flashing() override { tween->stop(); }
    };
    return make<Flashing>(light(object, 1, -1));
}

// Nothing else moves a button's body, so it can be stopped without looking.
void startFlashing(core::UIBitmapButton& button) {
    if (!tweening(button.body)) tweenFrom(button.body, 1, {.brightness = 1.75f}, {.repeat = -1});
}
void stopFlashing(core::UIBitmapButton& button) {
    stopTweens(button.body);
    button.body->color = {};
}

void pressTwice(core::UIBitmapButton& button, Object* owner, Fn<void()> done) {
    struct Presses : Object {
        int count = 0;
    };
    const auto presses = make<Presses>();
    button.on(Click, owner, [&button, presses, done] {
        ++presses->count;
        if (presses->count == 1) return startFlashing(button);
        presses->count = 0;
        stopFlashing(button);
        done();
    });
    const auto forget = [&button, presses] {
        if (presses->count) stopFlashing(button);
        presses->count = 0;
    };
    button.on(Out, owner, forget);
    button.on(RemovedFromStage, owner, forget);
}

}  // namespace tamlings
