// Makes things draggable:
//   draggable(*tile, *this, this, [this, t] { hover(t); }, [this, t] { drop(t); });
#pragma once
#include "tamlings/tamlings.h"

namespace tamlings {

// While pressed, the thing follows the pointer above everything in `above`, and `moved` is called. On release
// it returns to its parent, but stays where it is, and `dropped` is called. If it leaves the stage, the drag
// just ends.
void draggable(DisplayObject& thing, Container& above, Object* owner, Fn<void()> moved, Fn<void()> dropped);

}  // namespace tamlings
