// A place on the stage that keeps its distance from an edge or the middle, whatever the stage's size.
#pragma once
#include <cmath>
#include "core/display/StageProxy.h"
#include "tamlings/tamlings.h"

namespace tamlings {

struct StagePlace {
    Point anchor{0.5f, 0.5f};  // of the screen: {0, 0} is its upper left corner, {0.5f, 1} its lower middle
    Point offset{};            // from there, in the screens' units

    // For an object that lies on the stage itself, and not in a part that is scaled already.
    void apply(DisplayObject& object) const {
        using core::StageProxy;
        object.x = std::trunc(StageProxy::width() * anchor.x + offset.x) * StageProxy::scale();
        object.y = std::trunc(StageProxy::height() * anchor.y + offset.y) * StageProxy::scale();
    }
};

}  // namespace tamlings
