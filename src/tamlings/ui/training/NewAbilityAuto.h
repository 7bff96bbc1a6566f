// Shows the moves that a creature has just learned. They can be enchanted at once.
#pragma once
#include "core/ui/popups/PopupWindow.h"
#include "tamlings/data/Tamling.h"
#include "tamlings/data/TrainingResultsNew.h"
#include "tamlings/display/AnimatedTamlingSprite.h"
#include "tamlings/ui/creatures/UITrainingAbilityButtonNew.h"

namespace tamlings {

class NewAbilityAuto : public core::PopupWindow {
public:
    NewAbilityAuto(const Ref<Tamling>& creature, const TrainingResultsNew& results);

private:
    void onAdded() override;
    void update(const Value& abilities);
    Ref<AnimatedTamlingSprite> watching_;
    std::vector<Ref<UITrainingAbilityButtonNew>> buttons_;
    std::vector<Ref<TamlingAbility>> learned_;  // copies: the creature's own records change later
};

}  // namespace tamlings
