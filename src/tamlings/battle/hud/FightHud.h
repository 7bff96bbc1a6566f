// Everything around the stage of a fight. It slides in when the fight begins, and out when it has ended.
#pragma once
#include "tamlings/battle/display/FightLayer.h"
#include "tamlings/battle/hud/UIFightActionBar.h"
#include "tamlings/battle/hud/UIFightButtons.h"
#include "tamlings/battle/hud/UIFightPlayerSummary.h"
#include "tamlings/battle/hud/UIFightRelicSlots.h"
#include "tamlings/battle/hud/UIFightTamlingsQueue.h"
#include "tamlings/ui/world/options/UIWorldOptionsNew.h"

namespace tamlings::battle {

class FightHud : public Container {
public:
    FightHud(const Ref<TamlingsPlayer>& player, const Ref<TamlingsPlayer>& enemy, const FightConfig& config,
             FightLayer& stage);
    void slideIn(), slideOut();

    // The controls for the player's turn; off as soon as something is chosen.
    void enable(), disable();
    bool enabled() const { return actionBar->enabled(); }
    void letFlee(bool yes);  // also outside the player's turn, and in any fight

    struct Side {
        Ref<UIFightTamlingsQueue> queue;
        Ref<UIFightRelicSlots> relics;
        Ref<UIFightPlayerSummary> summary;  // null in most fights
        void startTimer(int seconds) {
            if (summary) summary->startTimer(seconds);
        }
        void showTimer() {
            if (summary) summary->showTimer();
        }
        void hideTimer() {
            if (summary) summary->hideTimer();
        }
    };
    Side player, enemy;
    const Ref<UIFightActionBar> actionBar;
    const Ref<UIWorldTamlipedia> tamlipedia;
    const Ref<UIFightCaptureButton> captureButton;  // not in the display tree if nothing can be caught
    const Ref<UIFightFleeButton> fleeButton;        // likewise
    const Ref<UIWorldOptionsNew> options;

private:
    Side makeSide(const TamlingsPlayer& who, const FightConfig& config, FightLayer& stage, Point relics);
    void layOut();
    const bool mayFlee_;
    const float playerX_, enemyX_;  // of the teams, from the middle
};

}  // namespace tamlings::battle
