// The card above a move that tells what it does. The middle of its lower edge is its origin.
#pragma once
#include "tamlings/ui/creatures/UITrainingAbilityButtonNew.h"

namespace tamlings {

class UITrainingAbilityPopup : public core::Panel {
public:
    UITrainingAbilityPopup(const TamlingAbility& ability, UITrainingAbilityButtonNew::Type type);
};

}  // namespace tamlings
