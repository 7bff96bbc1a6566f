// Icons for a creature's present state: raised and lowered stats, poison, sleep.
#pragma once
#include "core/display/Panel.h"
#include "tamlings/data/Tamling.h"

namespace tamlings::battle {

class StatusIconHolder : public core::Panel {
public:
    // Up to maxFit icons stand at this distance; more of them move closer together.
    explicit StatusIconHolder(float spacing = 33, int maxFit = 4);
    ~StatusIconHolder() override;
    void init(const Ref<Tamling>& creature);  // shows no icons until update()
    void update();

private:
    struct Icon;
    void layOut();
    const float spacing_;
    const int maxFit_;
    Ref<Tamling> tamling_;
    std::vector<Ref<Icon>> icons_;  // in order of appearance
};

}  // namespace tamlings::battle
