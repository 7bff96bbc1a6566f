// A line in a speech bubble that the player can answer with.
#pragma once
#include "tamlings/tamlings.h"

namespace tamlings {

class Choice : public Container {
public:
    Choice(std::string responseName, std::string text, float width);
    const std::string responseName;  // what the server, or the dispatcher of actions, calls it
    void enable(bool yes) { pointer = yes; }

private:
    void color(Color plate, Color text);
    const Ref<Shape> plate_;
    const Ref<Label> words_;
};

}  // namespace tamlings
