// The menu under the dojo's options button: lets a friend train the creature.
#pragma once
#include "core/display/Panel.h"
#include "tamlings/data/Tamling.h"

namespace tamlings {

class UITrainingOptionsMenu : public core::Panel {
public:
    explicit UITrainingOptionsMenu(const Ref<Tamling>& creature);
};

}  // namespace tamlings
