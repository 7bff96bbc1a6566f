/*
 * begin() sends one attacker down, and its hit brings the blow and an explosion at the target's
 * middle.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Something swoops down on the target, and explodes.
struct EffectImpactRuffrush : Effect {
    static constexpr Kind Rush =
        Kind("RuffrushAttackSheet", 450, 263).frames("0-2", 3).loops().leftEnd().flies(45);
    static constexpr Kind Explosion = Kind("RuffrushExplosionSheet", 328, 417).frames("0-2", 3);
    Blow blow{0xE38514};

    // The picture is set up with leftEnd(), so it is mirrored when way is positive.
    void begin() override { swoop(Rush).mirror(way > 0); }
    void frame() override {
        onHit([&] {
            blow.strike({.light = 0.8, .screen = 0});
            put(Explosion, stage.front, target.middle());
        });
    }
};

static const Moves here{{"Ruffrush", cast<EffectImpactRuffrush>}};

}  // namespace tamlings::battle
