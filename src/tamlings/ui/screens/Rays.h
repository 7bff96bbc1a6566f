// Turning rays behind something special: a prize, something new. The origin is the middle. They add nothing
// to their parent's size, and ignore the pointer.
//   put(make<Rays>(200), 255, 170);
#pragma once
#include "tamlings/tamlings.h"

namespace tamlings {

class Rays : public Container {
public:
    explicit Rays(float radius, float strength = 0.7f, const ColorTransform& tint = {1, 0.85f, 0.4f});
    Rect localBounds() const override { return {}; }
    bool turning = true;

protected:
    void paint(Recorder& recorder) override;

private:
    double seen_ = gameTime();
};

}  // namespace tamlings
