#include "tamlings/ui/buttons/Stepper.h"
#include <algorithm>
#include "tamlings/ui/buttons/UINavigationButton.h"

namespace tamlings {

Stepper::Stepper(int least, int most) : least_(least), most_(std::max(least, most)), value_(least) {
    frame("ContentBGDarker", 0, 29, 60, 63);
    text([this] { return std::to_string(value_); }, 30, 60, 30, White)->maxWidth = 52;
    const auto arrow = [this](UINavigationButton::Type type, float y, int way) {
        const auto b = put(make<UINavigationButtonLarge>(type), 0, y);
        b->off = [this, way] { return way > 0 ? value_ >= most_ : value_ <= least_; };
        // While the button is held, the steps grow.
        holdToRepeat(*b, this, [this, way](int repeats) { step(way << std::min((repeats - 1) / 30, 20)); });
    };
    arrow(UINavigationButton::UP, 0, 1);
    arrow(UINavigationButton::DOWN, 93, -1);
}
void Stepper::set(int value) { value_ = std::clamp(value, least_, most_); }
void Stepper::step(int by) {
    const int before = value_;
    set(value_ + by);
    if (value_ != before) signalChanged.emit(value_);
}

void holdToRepeat(core::UIBitmapButton& button, Object* owner, Fn<void(int)> f) {
    struct Repeating : Object {
        int timer = 0, repeats = 0;
    };
    const auto r = make<Repeating>();
    button.on(Press, owner, [&button, r, f] {
        cancel(r->timer);
        r->repeats = 0;
        f(0);
        r->timer = every(&button, 0.5, [&button, r = r.get(), f] {
            const bool held = button.stage() && button.contains(button.stage()->pressed());
            if (!held || button.disabled()) return cancel(r->timer);
            f(++r->repeats);
            repeatEvery(r->timer, 0.04);
        });
    });
}

}  // namespace tamlings
