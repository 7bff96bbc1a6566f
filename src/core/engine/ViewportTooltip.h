// The small sign beside the pointer that names what is under it.
#pragma once
#include "core/core.h"

namespace core::engine {

class ViewportTooltip : public Container {
public:
    std::string message;                                  // "" hides it
    void update(Point mouse, float width, float height);  // keeps it inside that area

private:
    std::string shown_;
    Point size_;
};

}  // namespace core::engine
