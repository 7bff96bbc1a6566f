// Small motions that many screens share.
#pragma once
#include "tamlings/tamlings.h"

namespace tamlings {

void hop(DisplayObject& part, float height);  // once, for the pointer that has come
void popIn(DisplayObject& part, double delay = 0);
// One by one, when another tab has been chosen: popInAll(grid->cells);
template <class Cells>
void popInAll(const Cells& cells) {
    double delay = 0;
    for (const auto& cell : cells) {
        if (cell->visible) popIn(*cell, delay);
        delay += 0.02;
    }
}

}  // namespace tamlings
