// One of the sheets that a zone's picture is made of.
#pragma once
#include "core/engine/Parallax.h"

namespace core::engine {

struct Layer : Object {
    std::string name;
    int depth = 0;     // the greatest lies at the bottom
    size_t place = 0;  // among its zone's layers
    bool visible = true;
    bool sortBeforeRender = false;     // draws its things even if it has a parallax
    Ref<ParallaxLayerGroup> parallax;  // drawn instead of its things; those tell only where it is seen
};

}  // namespace core::engine
