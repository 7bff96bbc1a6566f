// A place on the stage that keeps its distance from an edge or the middle, whatever the stage's size.
#pragma once
#include <cmath>
#include "core/display/StageProxy.h"
#include "tamlings/tamlings.h"

namespace tamlings {

enum class Across : uint8_t { Left, Center, Right };
enum class Down : uint8_t { Top, Center, Bottom };

struct StagePlace {
    Across across = Across::Center;
    Down down = Down::Center;
    float x = 0, y = 0;  // from there, in the screens' units

    // For an object that lies on the stage itself, and not in a part that is scaled already.
    void apply(DisplayObject& o) const {
        using core::StageProxy;
        const auto place = [](int edge, float size, float offset) {
            return std::trunc(size * float(edge) / 2 + offset) * StageProxy::scale();
        };
        o.x = place(int(across), StageProxy::width(), x);
        o.y = place(int(down), StageProxy::height(), y);
    }
};

}  // namespace tamlings
