// Asks whether one creature should really take the other's place.
#pragma once
#include "tamlings/data/Tamling.h"
#include "tamlings/ui/screens/ScreenWindow.h"

namespace tamlings::battle {

class SwitchQuestion : public ScreenWindow {
public:
    SwitchQuestion(const Ref<Tamling>& leaves, const Ref<Tamling>& comes);
    Signal<> confirmed;  // as soon as "Yes" is pressed
};

}  // namespace tamlings::battle
