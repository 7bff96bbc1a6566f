// The developer's marks on the world: the cell and the thing under the pointer, and blocked cells.
#pragma once
#include "core/core.h"

namespace core::engine {

class Viewport;

class ViewportMarks : public Container {
public:
    explicit ViewportMarks(const Viewport& of);
    void update();

private:
    const Viewport& of_;
    const Ref<Container> obstructions_;
    const Ref<Bitmap> blocked_ = make<Bitmap>(76, 38);
    const Ref<Shape> cell_, frame_;
    const Ref<Box> back_;
    const Ref<Label> thing_, place_, regions_;
};

}  // namespace core::engine
