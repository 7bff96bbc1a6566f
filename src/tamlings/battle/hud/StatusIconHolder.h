// Icons for a creature's present state: raised and lowered stats, poison, sleep.
#pragma once
#include "core/display/Panel.h"
#include "tamlings/data/Tamling.h"

namespace tamlings::battle {

class StatusIconHolder : public core::Panel {
public:
    // So many fit side by side at this distance; with more they move closer.
    explicit StatusIconHolder(float spacing = 33, int maxFit = 4);
    ~StatusIconHolder() override;
    void init(const Ref<Tamling>& creature);  // another one begins without icons, until update()
    void update();

private:
    struct Icon;
    void layOut();
    const float spacing_;
    const int maxFit_;
    Ref<Tamling> tamling_;
    std::vector<Ref<Icon>> icons_;  // in the order in which they came
};

}  // namespace tamlings::battle
