#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// It swoops down on the target, and explodes.
struct EffectImpactRuffrush : Effect {
    static constexpr Kind Rush =
        Kind("RuffrushAttackSheet", 450, 263).frames("0-2", 3).loops().leftEnd().flies(45);
    static constexpr Kind Explosion = Kind("RuffrushExplosionSheet", 328, 417).frames("0-2", 3);
    Blow blow{0xE38514};

    void begin() override {
        put(Rush, stage.front, caster.x, -stage.top.height() / 2)
            .mirror(way > 0)
            .aim(target.middle())
            .rotation = 0;
    }
    void frame() override {
        onHit([&] {
            blow.strike({.light = 0.8, .screen = 0});
            put(Explosion, stage.front, target.middle());
        });
    }
};

static const Moves here{{"Ruffrush", cast<EffectImpactRuffrush>}};

}  // namespace tamlings::battle
