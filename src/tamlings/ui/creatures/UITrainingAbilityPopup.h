// The card with details above a move. The origin is the middle of its lower edge.
#pragma once
#include "tamlings/ui/creatures/UITrainingAbilityButtonNew.h"

namespace tamlings {

class UITrainingAbilityPopup : public core::Panel {
public:
    UITrainingAbilityPopup(const TamlingAbility& ability, UITrainingAbilityButtonNew::Type type);
};

}  // namespace tamlings
