// An answer for the player to choose in a speech bubble.
#pragma once
#include "tamlings/tamlings.h"

namespace tamlings {

class Choice : public Container {
public:
    Choice(std::string responseName, std::string text, float width);
    const std::string responseName;  // its name for the server or for the dispatcher of actions
    void enable(bool yes) { pointer = yes; }
};

}  // namespace tamlings
