// The player and their team, as long as the game has no world to walk in.
#pragma once
#include "core/display/Panel.h"
#include "tamlings/tamlings.h"

namespace tamlings {

class FirstView : public core::Panel {
public:
    FirstView();
};

}  // namespace tamlings
