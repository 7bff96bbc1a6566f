// Small animations that many screens share.
#pragma once
#include "tamlings/tamlings.h"

namespace tamlings {

void popIn(DisplayObject& part, double delay = 0);
// Shows the parts one by one, after a change of tabs: popInAll(grid->cells);
template <class Cells>
void popInAll(const Cells& cells) {
    double delay = 0;
    for (const auto& cell : cells) {
        if (cell->visible) popIn(*cell, delay);
        delay += 0.02;
    }
}

}  // namespace tamlings
