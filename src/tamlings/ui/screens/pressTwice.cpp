/*
 * Lights objects up by animating their colour, and uses the endless form to mark a button that
 * waits for its second click. The running flash is also the memory of the first click: while the
 * hold exists, the next click counts.
 */
#include "tamlings/ui/screens/pressTwice.h"
#include "core/ui/interfaceSound.h"

namespace tamlings {

static Ref<Tween> light(DisplayObject& object, double seconds, int repeat, float brightness = 1.75f) {
    // Not from its present brightness: it may be lit already, and by one that ends just now.
    const auto shine = [&object](float light) { object.color = {light, light, light}; };
    return tween(&object, seconds, brightness, 1, shine, {.repeat = repeat, .alongside = true});
}
void flash(DisplayObject& object) { light(object, 0.4, 0); }
core::Hold flashing(const core::UIBitmapButton& button, float brightness) {
    struct Flashing : Object {
        const Ref<Container> body;
        const Ref<Tween> tween;
        Flashing(const Ref<Container>& body, float brightness)
            : body(body), tween(light(*body, 1, -1, brightness)) {}
        ~Flashing() override {
            // Stopped before the colour is reset, or the next step would light the body again.
            tween->stop();
            body->color = {};
        }
    };
    return make<Flashing>(button.body, brightness);
}

void pressTwice(core::UIBitmapButton& button, Object* owner, Fn<void()> done, Fn<int32_t()> price) {
    struct Pressed : Object {
        core::Hold once;
        int32_t price = 0;
    };
    const auto pressed = make<Pressed>();
    button.on(Click, owner, [&button, pressed, done, price] {
        const int32_t now = price ? price() : 0;
        // Stores the new price and compares it with the last one. If it rises from 100 to 120
        // after the first click, the second click only flashes again and the third one counts.
        const bool changed = std::exchange(pressed->price, now) != now;
        const bool first = !pressed->once || changed;
        // On the second click the flash ends before done() runs, so the click after that is a
        // first one again.
        pressed->once = first ? flashing(button) : nullptr;
        if (!first) return done();
        if (!button.sounds) core::playInterfaceSound("button_click");
    });
    const auto forget = [pressed] { pressed->once = nullptr; };
    button.on(Out, owner, forget);
    button.on(RemovedFromStage, owner, forget);
}

}  // namespace tamlings
