// A position relative to an edge or the middle of the stage, for any size of the stage.
#pragma once
#include <cmath>
#include "core/display/StageProxy.h"
#include "tamlings/tamlings.h"

namespace tamlings {

struct StagePlace {
    Point anchor{0.5f, 0.5f};  // of the screen: {0, 0} is its upper left corner, {0.5f, 1} its lower middle
    Point offset{};            // from the anchor, in the screens' units

    // For objects directly on the stage, not for those inside a part that is scaled already.
    void apply(DisplayObject& object) const {
        using core::StageProxy;
        object.x = std::trunc(StageProxy::width() * anchor.x + offset.x) * StageProxy::scale();
        object.y = std::trunc(StageProxy::height() * anchor.y + offset.y) * StageProxy::scale();
    }
};

}  // namespace tamlings
