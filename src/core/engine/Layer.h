// One layer of a zone's picture.
#pragma once
#include "core/engine/Parallax.h"

namespace core::engine {

struct Layer : Object {
    std::string name;
    int depth = 0;     // the greatest lies at the bottom
    size_t place = 0;  // among its zone's layers
    bool visible = true;
    bool sortBeforeRender = false;     // draws its things even if it has a parallax
    Ref<ParallaxLayerGroup> parallax;  // drawn instead of its things, wherever one of them is in view
};

}  // namespace core::engine
