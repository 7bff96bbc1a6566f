// The daily spin: a light hops from prize to prize, and stops where the server says. The first spin is free,
// each further one costs platinum.
#pragma once
#include "core/ui/Holds.h"
#include "tamlings/data/TamlingsReward.h"
#include "tamlings/ui/screens/ScreenWindow.h"

namespace tamlings {

class UIDailySpinRewardPanel : public core::Panel {
public:
    explicit UIDailySpinRewardPanel(const TamlingsReward& reward);
    void highlight(bool yes);

private:
    const Ref<core::Panel> normal_, lit_;
};

class UIDailySpin : public ScreenWindow {
public:
    UIDailySpin();

private:
    Rect whole() const override { return {0, 0, 464, 568}; }  // with the button below
    void onAdded() override;
    void spin(bool free);
    Script hop(int from);
    void land(const Value& answer, int32_t price);
    void fail(const Value& answer, int32_t price);
    void light(int which);  // only this one; -1: none

    std::vector<TamlingsReward> rewards_;
    std::vector<Ref<UIDailySpinRewardPanel>> panels_;
    int lit_ = -1;
    int prize_ = -1;     // drawn by the server
    Ref<Object> worth_;  // keeps the prize out of the visible balances until the light has stopped
    Script hopping_;
    core::Hold quiet_;  // holds back the news: the prize may complete quests
    core::Hold still_;  // from the first spin until "I'm Done"
};

// Shows the prize, and asks whether to spin again.
class UIDailySpinReward : public core::PopupWindow {
public:
    explicit UIDailySpinReward(const TamlingsReward& reward);
    Signal<bool> signalSpinAgain;  // after closing

private:
    void onClosed() override;
    Rect whole() const override { return {0, 0, 460, 276}; }  // without the light and the confetti around it
    bool spinAgain_ = false;
};

}  // namespace tamlings
