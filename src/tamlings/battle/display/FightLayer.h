// The stage of a battle. Its origin is the middle of the screen's lower edge, so everything on it has a
// negative y. It follows the size of the screen.
//
//     auto fight = stage->add(make<FightLayer>());
//     auto enemy = fight->addFighter(make<BattleSprite>(214, -224));
#pragma once
#include "tamlings/battle/display/BattleSprite.h"

namespace tamlings::battle {

class FightLayer : public Container {
public:
    FightLayer();
    void backgroundRetrieved(Ref<const Bitmap> picture);  // null: no background
    Ref<BattleSprite> addFighter(Ref<BattleSprite> fighter);
    void offsetLayers(float x, float y);  // a shake: sideways and down, as far as the background reaches
    // Flashes of the whole screen can cause seizures, so it may brighten only three times a second. Ask
    // before each time; a yes counts as one.
    bool mayBrighten();

    // From back to front. What is added to the stage itself lies above them, and is never shaken.
    const Ref<Container> backEffectLayer = make<Container>(), tamlingLayer = make<Container>(),
                         frontEffectLayer = make<Container>();

private:
    void layOut();
    Ref<const Bitmap> covering(float width, float height) const;
    Ref<const Bitmap> picture_;
    const Ref<Picture> background_ = make<Picture>();
    const Ref<Container> under_ = make<Container>(), over_ = make<Container>();  // the fighters' outer layers
    double brightened_ = -1;                                                     // when the screen last did
};

}  // namespace tamlings::battle
