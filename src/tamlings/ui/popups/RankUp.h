// Announces the player's new rank.
#pragma once
#include "tamlings/data/TamlingsReward.h"
#include "tamlings/ui/screens/ScreenWindow.h"

namespace tamlings {

class RankUp : public ScreenWindow {
public:
    explicit RankUp(const TamlingsPlayerRankUp& notice);  // its rewards are the player's from now on
    void close() override;

private:
    void onEnter() override;
    const float okay_;  // distance from the middle down to the button
};

}  // namespace tamlings
