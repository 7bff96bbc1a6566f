// The player's progress towards this week's rewards: a bar of wins with a chest for each reward, and the best
// one at its end. 442 x 128.
#pragma once
#include "core/ui/buttons/UIBitmapButton.h"
#include "core/utils/Countdown.h"
#include "tamlings/data/TamlingsReward.h"
#include "tamlings/display/ContentPicture.h"

namespace tamlings {

class UIBattleArenaRewardPanel : public core::Panel {
public:
    UIBattleArenaRewardPanel();
    void init(BattleArenaInfo info);  // replaces the last one

protected:
    void paint(Recorder& recorder) override;

private:
    std::string timeLeft() const;
    BattleArenaInfo info_;
    core::Countdown week_;
    struct Chest {
        int wins;
        Ref<core::UIBitmapButton> box;
        Ref<Picture> tick;
    };
    std::vector<Chest> chests_;
    const Ref<Shape> bar_;
    const Ref<core::Panel> marks_, prize_;
    Ref<ContentPicture> picture_;
    Ref<Picture> won_;
    float filled_ = -1;
};

}  // namespace tamlings
