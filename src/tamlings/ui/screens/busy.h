// Shows that the game waits:
//   waiting_ = busy(list);   // until waiting_ = nullptr
// The part takes no clicks meanwhile. After a moment the signs of the elements go round over it. ask() does
// this for the part that it locks.
#pragma once
#include "core/ui/Holds.h"
#include "tamlings/tamlings.h"

namespace tamlings {

[[nodiscard]] core::Hold busy(Container* part);

// Puts a sign over the middle of the visible part, scaled down to fit if the part is smaller than width x
// height.
void putOver(Container& part, const Ref<Container>& sign, float width, float height);

}  // namespace tamlings
