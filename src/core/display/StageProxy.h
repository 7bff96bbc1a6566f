// The stage as screens see it: in the game's own units, whatever the device's screen is like.
//   StageProxy::resized.add(this, [this] { x = StageProxy::width() - 40; });
#pragma once
#include "core/core.h"

namespace core {

class StageProxy {
public:
    static void init(Stage& stage);  // as large as the window, until resize() says otherwise
    static float width() { return width_; }
    static float height() { return height_; }
    static float scale() { return scale_; }  // of everything that is laid out in these units
    static void resize(float width, float height, float scale = 1);
    static inline Signal<> resized;

private:
    static inline float width_ = 0, height_ = 0, scale_ = 1;
    static inline bool follows_ = false;
};

// Stays above everything that is ever added to the stage: for what the developer wants to see at all times.
class AlwaysOnTopLayer : public Container {
public:
    AlwaysOnTopLayer();
};

}  // namespace core
