// One of the two fighters: the place on the stage where a side's creatures enter and leave.
#pragma once
#include "tamlings/display/BattleTamlingSprite.h"

namespace tamlings::battle {

class BattleSprite : public Container {
public:
    // The player's fighter stands on the left. Effects on a boss are drawn at half their size.
    BattleSprite(float homeX, float homeY, bool isPlayer = false, bool isBoss = false, float scale = 1);
    void init(const Ref<Tamling>& creature);  // shows it instead of the last one
    const Ref<Tamling>& tamling() const { return tamlingSprite->tamling(); }
    Signal<> tamlingFlee;

    float homeX, homeY;
    const bool isPlayer;
    void shake(float x, float y);  // moves it away from home, wherever it was
    void resetShake() { shake(0, 0); }
    int offsetX = 0, offsetY = 0;  // of this creature's picture: towards the other side, and down
    void rest();                   // resets all that effects have changed, but not its breathing
    // Resets it at the end of an effect, but if the creature has not sprung back yet, it glides home within a
    // third of a second. Call arrive() before you move a gliding creature.
    void comeToRest();
    void arrive();
    // A random point of the creature that is not transparent, or its middle. Relative to this fighter,
    // without the creature's own scale.
    Point getOpaquePoint() const;

    // The creature's feet are at 0, 0 plus its offsets. The container turns about its middle; the picture in
    // it grows from the feet.
    const Ref<BattleTamlingSprite> tamlingSprite = make<BattleTamlingSprite>();
    const Ref<Container> tamlingContainer = make<Container>();
    const Ref<Container> backEffectLayer, frontEffectLayer;  // move with the fighter
    // Behind and in front of everything else at the fighter's place. They stay when the fighter is shaken.
    const Ref<Container> outerBackEffectLayer = make<Container>(), outerFrontEffectLayer = make<Container>();
    const Ref<DisplayObject> shadow;  // stays on the ground when the creature jumps

private:
    void leave();
    void layOut();
    const bool isBoss_;
    Ref<Tween> return_;
    bool left_ = false;
};

}  // namespace tamlings::battle
