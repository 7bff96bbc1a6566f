// The player has got a new rank.
#pragma once
#include "tamlings/data/TamlingsReward.h"
#include "tamlings/ui/screens/ScreenWindow.h"

namespace tamlings {

class RankUp : public ScreenWindow {
public:
    explicit RankUp(const TamlingsPlayerRankUp& notice);  // rank and platinum are theirs from now on
    void close() override;

private:
    void onEnter() override;
    const float okay_;  // from the middle down to its button
};

}  // namespace tamlings
