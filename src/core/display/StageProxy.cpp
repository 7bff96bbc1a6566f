/*
 * Holds the size that screens are laid out in and tells listeners of changes, and keeps one layer
 * above the rest of the stage.
 */
#include "core/display/StageProxy.h"

namespace core {

void StageProxy::init(Stage& stage) {
    auto follow = [&stage] {
        resize(float(stage.width()), float(stage.height()));
        // Must come after resize(), which clears it. A call of resize() from elsewhere leaves it
        // cleared, and the window is no longer followed.
        follows_ = true;
    };
    stage.resized.add(&stage, [follow] {
        if (follows_) follow();
    });
    follow();
}
void StageProxy::resize(float width, float height, float scale) {
    width_ = width;
    height_ = height;
    scale_ = scale;
    follows_ = false;
    resized.emit();
}

AlwaysOnTopLayer::AlwaysOnTopLayer() {
    name = "AlwaysOnTopLayer";
    on(AddedToStage, this, [this] {
        Stage* const here = stage();
        here->add(Ref(this));
        // Coming to the stage again must not leave two listeners.
        here->off(Added, this);
        here->on(Added, this, [this, here] {
            if (parent() == here && here->at(here->count() - 1) != this) here->add(Ref(this));
        });
    });
}

}  // namespace core
