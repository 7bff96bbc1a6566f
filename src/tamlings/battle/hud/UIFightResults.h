// The result of a fight: both teams, the experience of the player's creatures, and the rewards.
#pragma once
#include "core/ui/popups/PopupWindow.h"
#include "tamlings/battle/FightRecords.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/ui/creatures/UIFightResultsTamlingXPBar.h"

namespace tamlings::battle {

// A creature of either side.
class UIFightResultsTamling : public core::Panel {
public:
    enum Kind : uint8_t { Ours, Theirs, TheirsWithLevel };
    UIFightResultsTamling(const Ref<Tamling>& creature, Kind kind, int xpGained = 0);
    const int xpGained;
    void applyXP();       // "+84xp" appears, and the bar fills
    void skip();          // shows the final state at once
    Signal<> signalDone;  // its bar is filled

private:
    Script count();
    const bool full_;  // it needs no more experience for this level
    Ref<UIFightResultsTamlingXPBar> xp_;
    Ref<core::Panel> gained_;
    Script counting_;
};

class UIFightResults : public core::PopupWindow {
public:
    UIFightResults(const TamlingsPlayer& player, const TamlingsPlayer& enemy, bool victory,
                   const FightResult& result, const FightConfig& config);

private:
    void onEnter() override;
    void onClosed() override;
    Script present();
    void skip();
    void quiet();
    void startTutorial();
    const bool victory_, tutorial_;
    Ref<core::Panel> banner_;
    std::vector<Ref<UIFightResultsTamling>> ours_;
    int counting_ = 0;
    Script presenting_;
};

class UIDuelResults : public core::PopupWindow {
public:
    UIDuelResults(const TamlingsPlayer& player, const TamlingsPlayer& enemy, bool winner);
    bool rematch = false;  // the player's choice
};

}  // namespace tamlings::battle
