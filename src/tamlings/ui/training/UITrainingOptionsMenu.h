// What else can be done for the creature in the dojo: a friend trains it. Opens under the options button.
#pragma once
#include "core/display/Panel.h"
#include "tamlings/data/Tamling.h"

namespace tamlings {

class UITrainingOptionsMenu : public core::Panel {
public:
    explicit UITrainingOptionsMenu(const Ref<Tamling>& creature);
};

}  // namespace tamlings
