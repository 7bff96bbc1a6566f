// What texts share that a reader can mark.
#pragma once
#include "platform/draw/stage.h"

namespace platform {

constexpr Color markedColor = 0xff3a6ea5;

// Hears where the pointer goes, anywhere on the stage, until it is let go.
inline void followDrag(DisplayObject* who, Fn<void(PointerEvent&)> moved) {
    Stage* stage = who->stage();
    if (!stage) return;  // somebody took it away when it got the focus
    auto stop = [who](DisplayObject* stage) {
        stage->off(Move, who);
        stage->off(Release, who);
    };
    stop(stage);
    stage->on(Move, who, [moved](PointerEvent& e) { moved(e); });
    stage->on(Release, who, [stop](PointerEvent& e) { stop(e.current); });
}

}  // namespace platform
