// Flashes that draw attention, and buttons that are hard to press by mistake.
#pragma once
#include "core/ui/Holds.h"
#include "core/ui/buttons/UIBitmapButton.h"
#include "tamlings/tamlings.h"

namespace tamlings {

void flash(DisplayObject& object);                                     // lights up once
[[nodiscard]] core::Hold flashing(const core::UIBitmapButton& button,  // once a second, while held
                                  float brightness = 1.75f);

// The first click makes the button flash, the second one counts, however soon it follows. The first is
// forgotten when the pointer leaves, or when the price has changed.
void pressTwice(core::UIBitmapButton& button, Object* owner, Fn<void()> done, Fn<int32_t()> price = nullptr);

}  // namespace tamlings
