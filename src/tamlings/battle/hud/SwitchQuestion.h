// Asks whether the player really wants to switch creatures.
#pragma once
#include "tamlings/data/Tamling.h"
#include "tamlings/ui/screens/ScreenWindow.h"

namespace tamlings::battle {

class SwitchQuestion : public ScreenWindow {
public:
    SwitchQuestion(const Ref<Tamling>& leaves, const Ref<Tamling>& comes);
    Signal<> confirmed;  // "Yes" was pressed
};

}  // namespace tamlings::battle
