/*
 * Keeps a number within two limits and changes it through two arrows. A press or a repeat from
 * holdToRepeat() calls step(), which goes through set() and signals only a real change.
 */
#include "tamlings/ui/buttons/Stepper.h"
#include <algorithm>
#include "tamlings/ui/buttons/UINavigationButton.h"

namespace tamlings {

// The upper limit is raised to the lower one if need be, because std::clamp() requires them in
// order.
Stepper::Stepper(int least, int most) : least_(least), most_(std::max(least, most)), value_(least) {
    frame("ContentBGDarker", 0, 29, 60, 63);
    text([this] { return std::to_string(value_); }, 30, 60, 22, White)->maxWidth = 52;
    // The shift doubles the step after every 30 repeats: 1 up to the 30th, 2 from the 31st, 4 from
    // the 61st. Its bound of 20 keeps it within an int.
    const auto arrow = [this](UINavigationButton::Type type, float y, int way) {
        const auto button = put(make<UINavigationButtonLarge>(type), 0, y);
        button->offWhile = [this, way] { return way > 0 ? value_ >= most_ : value_ <= least_; };
        // The longer the button is held, the larger the steps.
        holdToRepeat(*button, this,
                     [this, way](int repeats) { step(way << std::min((repeats - 1) / 30, 20)); });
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

void holdToRepeat(core::UIBitmapButton& button, Object* owner, Fn<void(int)> run) {
    struct Repeating : Object {
        int timer = 0, repeats = 0;
    };
    const auto repeating = make<Repeating>();
    button.on(Press, owner, [&button, repeating, run] {
        // Ends the timer of an earlier press, so that two never run at once.
        cancel(repeating->timer);
        repeating->repeats = 0;
        run(0);
        repeating->timer = every(&button, 0.5, [&button, repeating = repeating.get(), run] {
            // Each repeat checks the pointer itself, so releasing it, leaving the button or
            // removing the button from the stage ends the repetition.
            const bool held = button.stage() && button.contains(button.stage()->pressed());
            if (!held || button.disabled()) return cancel(repeating->timer);
            ++repeating->repeats;
            run(repeating->repeats);
            repeatEvery(repeating->timer, 0.04);
        });
    });
}

}  // namespace tamlings
