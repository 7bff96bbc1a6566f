// The six stats with what they have gained, 485 x 179. The gains count up one after the other.
#pragma once
#include <map>
#include "core/display/Panel.h"
#include "tamlings/data/Tamling.h"

namespace tamlings {

class LevelUpStatsPanel : public core::Panel {
public:
    LevelUpStatsPanel(const Tamling& before, const Value& gains);  // by stat key
    void countUp();
    // A light goes round and stops at each stat that has won something.
    void showBonus(const Value& points);  // by stat key
    void complete();                      // whatever is under way comes to its end at once
    Signal<> signalBonusDone;

private:
    struct Row;
    Script count(), cycle();
    void reveal(int stat), finish();
    std::vector<Ref<Row>> rows_;
    Script counting_, cycling_;
    std::vector<int> left_;  // stats whose bonus has yet to be shown; the last one comes first
    std::map<int, int32_t> points_;
};

}  // namespace tamlings
