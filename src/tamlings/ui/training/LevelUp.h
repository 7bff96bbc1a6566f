// Announces a new level: the way to the next evolution, and the gain of each stat. Platinum buys a bonus.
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
    // `creature` is still as it was before. Its record changes to the new level here.
    LevelUp(const Ref<Tamling>& creature, const TrainingResultsNew& results);

private:
    void onEnter() override;
    void build(const TrainingResultsNew& results);
    void buyBonus();
    void bought(const Value& points);
    Script teach();
    void letGo();
    const Ref<Tamling> tamling_;
    const int32_t levels_, cost_;  // levels gained, and the price of the bonus for them
    Ref<core::UIBitmapButton> bonus_, continue_;
    Ref<TamlingScene> scene_;
    Ref<UITrainingTamlingProgressBar> way_;
    Ref<LevelUpStatsPanel> stats_;
    core::Hold lesson_;  // in the tutorial the player must buy the bonus first, unless that fails
    Script teaching_;
};

// The ten levels from one evolution to the next: green for those reached before, yellow for new ones.
class UITrainingTamlingProgressBar : public core::Panel {
public:
    UITrainingTamlingProgressBar(const Ref<Tamling>& creature, int32_t newLevel, float width = 438);
    void grow();  // fills in the new levels

private:
    const float gained_;  // share of the whole way
    const Ref<ProgressBar> bar_;
};

}  // namespace tamlings
