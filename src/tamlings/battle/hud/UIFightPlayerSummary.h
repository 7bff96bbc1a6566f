// The player of a side: picture, first name and rank. The time left to choose slides out below.
#pragma once
#include "core/display/Panel.h"
#include "tamlings/data/TamlingsPlayer.h"

namespace tamlings::battle {

class UIFightPlayerTimer : public core::Panel {
public:
    UIFightPlayerTimer();
    void startTimer(int seconds);
    void resetTimer() { cancel(ticking_); }

private:
    void show(int seconds);
    Ref<core::Text> words_;
    int64_t until_ = 0;  // by wallTime(): the server's turn goes on while the machine sleeps
    int shown_ = -1, ticking_ = 0;
};

class UIFightPlayerSummary : public core::Panel {
public:
    explicit UIFightPlayerSummary(const TamlingsPlayer& side);
    void startTimer(int seconds) { timer_->startTimer(seconds); }  // runs even while it is hidden
    void showTimer(), hideTimer();

private:
    const Ref<UIFightPlayerTimer> timer_;
};

}  // namespace tamlings::battle
