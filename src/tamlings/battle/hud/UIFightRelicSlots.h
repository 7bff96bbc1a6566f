// The relics of the fighting creature, beside it on the stage.
#pragma once
#include "tamlings/data/Tamling.h"
#include "tamlings/ui/creatures/UITrainingRelicSlot.h"

namespace tamlings::battle {

class UIFightRelicSlots : public core::Panel {
public:
    UIFightRelicSlots();
    void init(const Ref<Tamling>& creature);

private:
    std::vector<Ref<UITrainingRelicSlot>> slots_;
};

}  // namespace tamlings::battle
