// What draws attention, and buttons that should not be pressed by mistake.
#pragma once
#include "core/ui/Holds.h"
#include "core/ui/buttons/UIBitmapButton.h"
#include "tamlings/tamlings.h"

namespace tamlings {

void flash(DisplayObject& object);                                      // lights up once
[[nodiscard]] core::Hold flashing(const core::UIBitmapButton& button);  // once a second, until the Hold ends

// The first press makes it flash, the second one counts. The first is forgotten when the pointer leaves it.
void pressTwice(core::UIBitmapButton& button, Object* owner, Fn<void()> done);

}  // namespace tamlings
