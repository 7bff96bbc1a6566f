// A creature's experience in this level. What it has just won fills up, and the numbers count with it:
//   bar->signalNewBarFull.once(this, [this] { next(); });
//   bar->addNewXP(240);
#pragma once
#include <cmath>
#include "tamlings/data/Tamling.h"
#include "tamlings/ui/screens/ProgressBar.h"

namespace tamlings {

class UIFightResultsTamlingXPBar : public core::Panel {
public:
    explicit UIFightResultsTamlingXPBar(float width = 146, int uiScale = 1);
    void init(const Ref<Tamling>& creature);  // null: an empty bar

    // Adds new experience, but not more than this level still needs. It is dropped once the record itself has
    // more.
    void addNewXP(int32_t amount);  // fills up slowly
    void setNewXP(int32_t amount);  // at once; also ends a slow filling
    int32_t newXP() const { return int32_t(std::lround(won_)); }
    Signal<> signalNewBarFull;  // the new experience is filled in

protected:
    void paint(Recorder& recorder) override;

private:
    void rememberRecord();
    int32_t untilTraining(int32_t amount) const;  // how much the creature can use
    void completed();
    const float length_;  // of the bar
    Ref<ProgressBar> bar_;
    Ref<core::Text> words_;
    Ref<Tamling> tamling_;
    float won_ = 0;
    int32_t level_ = 0, xp_ = 0;  // of the record when the experience was added
    bool full_ = false;
    Ref<Tween> filling_;
};

}  // namespace tamlings
