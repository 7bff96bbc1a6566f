// A new level: how far it is to the next shape, and what each stat has gained. For platinum there is more.
#pragma once
#include "core/ui/buttons/UIBitmapButton.h"
#include "core/ui/popups/PopupWindow.h"
#include "tamlings/data/TrainingResultsNew.h"
#include "tamlings/ui/screens/ProgressBar.h"
#include "tamlings/ui/training/LevelUpStatsPanel.h"

namespace tamlings {

class TamlingScene;
class UITrainingTamlingProgressBar;

class LevelUp : public core::PopupWindow {
public:
    // The creature as it was before; its record has the new level from here on.
    LevelUp(const Ref<Tamling>& creature, const TrainingResultsNew& results);

private:
    void onEnter() override;
    void build(const TrainingResultsNew& results);
    void buyBonus();
    void bought(const Value& points);
    Script teach();
    void letGo();
    const Ref<Tamling> tamling_;
    const int32_t levels_, cost_;  // the levels gained, and the price of the bonus for them
    Ref<core::UIBitmapButton> bonus_, continue_;
    Ref<TamlingScene> scene_;
    Ref<UITrainingTamlingProgressBar> way_;
    Ref<LevelUpStatsPanel> stats_;
    core::Hold lesson_;  // a newcomer buys the bonus first, unless that fails
    Script teaching_;
};

// The way from one shape to the next, ten levels: green is behind the creature, yellow is new.
class UITrainingTamlingProgressBar : public core::Panel {
public:
    UITrainingTamlingProgressBar(const Ref<Tamling>& creature, int32_t newLevel, float width = 438);
    void grow();  // shows what is new

private:
    const float gained_;  // of the whole way
    const Ref<ProgressBar> bar_;
};

}  // namespace tamlings
