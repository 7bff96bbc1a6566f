#include "tamlings/battle/display/FightLayer.h"
#include <algorithm>
#include <cmath>
#include "core/display/StageProxy.h"

namespace tamlings::battle {

using core::StageProxy;

FightLayer::FightLayer() {
    const auto ground = add(make<Container>());
    ground->add(background_);
    background_->clipped = true;
    for (auto& layer : {backEffectLayer, under_, tamlingLayer, over_, frontEffectLayer}) add(layer);
    StageProxy::resized.add(this, [this] { layOut(); });
    layOut();
}
void FightLayer::backgroundRetrieved(Ref<const Bitmap> picture) {
    picture_ = std::move(picture);
    layOut();
}
// The background picture, enlarged once for a larger screen, and not in every frame.
Ref<const Bitmap> FightLayer::covering(float width, float height) const {
    if (!picture_) return nullptr;
    const float w = float(picture_->width()), h = float(picture_->height());
    const float scale = std::max(width / w, height / h);
    if (scale <= 1) return picture_;
    const auto large = make<Bitmap>(int(std::ceil(w * scale)), int(std::ceil(h * scale)));
    // Scaled to whole pixels: a half-covered row would show as a dark line along the edge of the screen.
    large->draw(*picture_, {.matrix = Matrix::scale(float(large->width()) / w, float(large->height()) / h)});
    return large;
}
void FightLayer::layOut() {
    const float w = StageProxy::width(), h = StageProxy::height();
    constexpr float margin = 15, above = margin + 35;  // beyond the screen, for when the stage shakes
    x = std::floor(w / 2);
    y = h;
    background_->x = -std::floor(w / 2) - margin;
    background_->y = -h - above;
    background_->bitmap = covering(w + 2 * margin, h + above);
    if (const Bitmap* b = background_->bitmap.get())
        background_->scroll = {std::floor(float(b->width()) / 2) + background_->x,
                               float(b->height()) - h - above, w + 2 * margin, h + above};
}
Ref<BattleSprite> FightLayer::addFighter(Ref<BattleSprite> fighter) {
    under_->addAt(fighter->shadow, 0);
    under_->add(fighter->outerBackEffectLayer);
    over_->add(fighter->outerFrontEffectLayer);
    return tamlingLayer->add(fighter);
}
bool FightLayer::mayBrighten() {
    const double now = gameTime();
    if (brightened_ != now && !reached(brightened_ + 1. / 3)) return false;  // in one frame they count as one
    brightened_ = now;
    return true;
}
void FightLayer::offsetLayers(float x, float y) {
    for (int i = 0; i < 6; ++i) {
        at(i)->x = x;
        at(i)->y = y;
    }
}

}  // namespace tamlings::battle
