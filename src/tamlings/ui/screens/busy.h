// Shows that the game waits:
//   waiting_ = busy(list);   // until waiting_ = nullptr, or whoever holds it ends
// The part takes no clicks meanwhile. After a moment the signs of the elements go round over it. ask() does
// it for what it locks.
#pragma once
#include "core/ui/Holds.h"
#include "tamlings/tamlings.h"

namespace tamlings {

[[nodiscard]] core::Hold busy(Container* part);

// Puts a sign over the middle of what can be seen of a part, and makes it fit: it needs so much room.
void putOver(Container& part, const Ref<Container>& sign, float width, float height);

}  // namespace tamlings
