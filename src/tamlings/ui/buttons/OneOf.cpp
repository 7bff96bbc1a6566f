/*
 * Gives each button a click handler that passes its index to choose(), which updates all buttons,
 * and then signals the player's choice.
 */
#include "tamlings/ui/buttons/OneOf.h"

namespace tamlings {

void OneOf::add(core::UIBitmapButton& button) {
    const int which = int(buttons_.size());
    buttons_.emplace_back(&button);
    // The handler's strong reference keeps this object alive; the weak ones in buttons_ avoid a
    // cycle.
    button.on(Click, &button, [all = Ref(this), which] {
        if (which == all->chosen_) return;
        all->choose(which);
        all->signalChosen.emit(which);
    });
}
void OneOf::choose(int which) {
    chosen_ = which;
    for (int i = 0; i < int(buttons_.size()); ++i)
        if (core::UIBitmapButton* const b = buttons_[size_t(i)].get()) {
            b->chosen = i == which;
            b->sounds = !b->chosen;
        }
}

}  // namespace tamlings
