// Finds faults that people see at once, but other tests do not.
#pragma once
#include <set>
#include "test.h"

// Text that is cut, covered, or outside its background, and buttons that cannot be clicked, with their
// places.
std::set<std::string> oddWords(DisplayObject& on);
