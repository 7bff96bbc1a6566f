// One of the two fighters: a place on the stage where creatures come and go.
#pragma once
#include "tamlings/display/BattleTamlingSprite.h"

namespace tamlings::battle {

class BattleSprite : public Container {
public:
    // The player's own stands on the left. A boss's effects are drawn at half their size.
    BattleSprite(float homeX, float homeY, bool isPlayer = false, bool isBoss = false, float scale = 1);
    void init(const Ref<Tamling>& creature);  // shows it, in the place of the one before
    const Ref<Tamling>& tamling() const { return tamlingSprite->tamling(); }
    Signal<> tamlingFlee;

    float homeX, homeY;
    const bool isPlayer;
    void shake(float x, float y);  // away from home, wherever it stands now
    void resetShake() { shake(0, 0); }
    int offsetX = 0, offsetY = 0;  // of this creature, towards the other fighter's side and down
    void rest();                   // resets all that effects have changed, but not its breathing
    // The same at the end of an effect, but what has not sprung back by then glides home within a third of a
    // second. Whoever touches the creature before that calls arrive().
    void comeToRest();
    void arrive();
    // A random point of the creature that is not transparent; its middle if there is none. Counted from this
    // fighter, without the creature's own scale.
    Point getOpaquePoint() const;

    // The creature's feet are at 0, 0, moved by its own offsets. The container turns about its middle; the
    // picture in it grows from its feet.
    const Ref<BattleTamlingSprite> tamlingSprite = make<BattleTamlingSprite>();
    const Ref<Container> tamlingContainer = make<Container>();
    const Ref<Container> backEffectLayer, frontEffectLayer;  // move with the fighter
    // Behind and before everything else where fighters stand. They stay when the fighter is shaken.
    const Ref<Container> outerBackEffectLayer = make<Container>(), outerFrontEffectLayer = make<Container>();
    const Ref<DisplayObject> shadow;  // on the ground, also when it jumps

private:
    void leave();
    void layOut();
    const bool isBoss_;
    Ref<Tween> return_;
    bool left_ = false;
};

}  // namespace tamlings::battle
