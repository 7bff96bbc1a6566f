// What draws attention, and buttons that should not be pressed by mistake.
#pragma once
#include "core/ui/Holds.h"
#include "core/ui/buttons/UIBitmapButton.h"
#include "tamlings/tamlings.h"

namespace tamlings {

void flash(DisplayObject& o);                         // lights up once
[[nodiscard]] core::Hold flashing(DisplayObject& o);  // once a second, until the Hold ends
void startFlashing(core::UIBitmapButton& b);          // the same for buttons, without anything to keep
void stopFlashing(core::UIBitmapButton& b);

// The first press makes it flash, the second one counts. The first is forgotten when the pointer leaves it.
void pressTwice(core::UIBitmapButton& b, Object* owner, Fn<void()> done);

}  // namespace tamlings
