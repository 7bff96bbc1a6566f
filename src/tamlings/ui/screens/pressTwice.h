// Buttons that draw attention, and buttons that should not be pressed by mistake.
#pragma once
#include "core/ui/buttons/UIBitmapButton.h"
#include "tamlings/tamlings.h"

namespace tamlings {

void startFlashing(core::UIBitmapButton& b);  // once a second
void stopFlashing(core::UIBitmapButton& b);

// The first press makes it flash, the second one counts. The first is forgotten when the pointer leaves it.
void pressTwice(core::UIBitmapButton& b, Object* owner, Fn<void()> done);

}  // namespace tamlings
