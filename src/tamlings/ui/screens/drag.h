// Things that can be taken and put elsewhere:
//   draggable(*tile, *this, this, [this, t] { hover(t); }, [this, t] { drop(t); });
#pragma once
#include "tamlings/tamlings.h"

namespace tamlings {

// While it is pressed it lies above all that `above` holds, and follows the pointer: `moved`. Let go, it is
// back with its own parent, at the place where it was let go: `dropped`. If it leaves the stage the drag just
// ends.
void draggable(DisplayObject& thing, Container& above, Object* owner, Fn<void()> moved, Fn<void()> dropped);

}  // namespace tamlings
