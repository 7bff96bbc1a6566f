// The gains of the six stats, 485 x 179. They count up one after another.
#pragma once
#include <map>
#include "core/display/Panel.h"
#include "tamlings/data/Tamling.h"

namespace tamlings {

class LevelUpStatsPanel : public core::Panel {
public:
    LevelUpStatsPanel(const Tamling& before, const Value& gains);  // by stat key
    void countUp();
    // Lets a light go round, which stops at each stat that gets a bonus.
    void showBonus(const Value& points);  // by stat key
    void complete();                      // ends all animations at once
    Signal<> signalBonusDone;

private:
    struct Row;
    Script count(), cycle();
    void reveal(int stat), finish();
    std::vector<Ref<Row>> rows_;
    double most_;  // the larger a gain is beside this, the longer it counts up
    Script counting_, cycling_;
    std::vector<int> left_;  // stats whose bonus is not shown yet, the last one first
    std::map<int, int32_t> points_;
};

}  // namespace tamlings
