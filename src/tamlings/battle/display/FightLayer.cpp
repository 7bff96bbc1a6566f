#include "tamlings/battle/display/FightLayer.h"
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
    background_->bitmap = std::move(picture);
    layOut();
}
void FightLayer::layOut() {
    const float w = StageProxy::width(), h = StageProxy::height();
    constexpr float margin = 15, above = margin + 35;  // what a shaken stage can uncover
    x = std::floor(w / 2);
    y = h;
    background_->x = -std::floor(w / 2) - margin;
    background_->y = -h - above;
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
void FightLayer::offsetLayers(float x, float y) {
    for (int i = 0; i < 6; ++i) {
        at(i)->x = x;
        at(i)->y = y;
    }
}

}  // namespace tamlings::battle
