// What eyes find at once, and programs do not.
#pragma once
#include <set>
#include "test.h"

// Words that are cut, lie over others, or run out of the ground on which they stand, and those of buttons
// that nobody can press; and where.
std::set<std::string> oddWords(DisplayObject& on);
