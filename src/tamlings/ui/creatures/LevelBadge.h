// The level of a creature, or the level that an item needs, for the lower right corner of a tile.
#pragma once
#include "core/display/Panel.h"
#include "tamlings/tamlings.h"

namespace tamlings {

class LevelBadge : public core::Panel {
public:
    int32_t level = 0;
    LevelBadge();

protected:
    void paint(Recorder& recorder) override;

private:
    Ref<core::Text> number_;
};

}  // namespace tamlings
