#include "core/display/StageProxy.h"

namespace core {

void StageProxy::init(Stage& stage) {
    auto follow = [&stage] {
        resize(float(stage.width()), float(stage.height()));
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
        Stage* const s = stage();
        s->add(Ref(this));
        s->off(Added, this);
        s->on(Added, this, [this, s] {
            if (parent() == s && s->at(s->count() - 1) != this) s->add(Ref(this));
        });
    });
}

}  // namespace core
