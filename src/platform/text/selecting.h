// What all texts share in which a reader can mark a part.
#pragma once
#include "platform/draw/stage.h"

namespace platform {

constexpr Color markedColor = 0xff3a6ea5;

// Calls moved() wherever the pointer goes on the stage until its button is released.
inline void followDrag(DisplayObject* object, Fn<void(PointerEvent&)> moved) {
    Stage* stage = object->stage();
    if (!stage) return;  // a listener has removed the object when it got the focus
    auto stop = [object](DisplayObject* stage) {
        stage->off(Move, object);
        stage->off(Release, object);
    };
    stop(stage);
    stage->on(Move, object, [moved](PointerEvent& event) { moved(event); });
    stage->on(Release, object, [stop](PointerEvent& event) { stop(event.current); });
}

}  // namespace platform
