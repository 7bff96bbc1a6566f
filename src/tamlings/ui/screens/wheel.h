// Makes the wheel do what the arrows of a list do: `by` is -1 for the previous item, 1 for the next.
//   turnByWheel(*cards, back, on, [this](int by) { slide(by); });
#pragma once
#include "core/ui/buttons/UIBitmapButton.h"
#include "tamlings/tamlings.h"

namespace tamlings {

void turnByWheel(Container& list, const Ref<core::UIBitmapButton>& previous,
                 const Ref<core::UIBitmapButton>& next, Fn<void(int by)> turn);

}  // namespace tamlings
