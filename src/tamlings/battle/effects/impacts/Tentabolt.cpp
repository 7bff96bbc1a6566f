/*
 * Plays a lashing tentacle at the caster. Each of its hits fires a bolt, and each bolt's end sets
 * off the explosion, the tint, the flash and the shake, so frame has to tell the sprites apart.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A tentacle lashes out four times, and sends a bolt each time.
struct EffectImpactTentabolt : Effect {
    // The hits are places in the sequence, not sheet frames: 5, 15, 25 and 35 all show sheet frame
    // 5.
    static constexpr Kind Tentacle = Kind("TentaboltTentacleSheet", 367, 492)
                                         .frames("0-5,4-1,1,1-5,4-1,1,1-5,4-1,1,1-5,4-1", 2)
                                         .hits("5,15,25,35");
    static constexpr Kind Bolt =
        Kind("TentaboltProjectileSheet", 99, 94).frames("0-5", 3).loops().leftEnd().fadesIn(0.3).flies(40);
    static constexpr Kind Explosion = Kind("TentaboltExplosionSheet", 333, 287).frames("0-4", 3);
    Tint tint{0x0099FF, 0.2}, flash{stage.front, 0xFFFFFF, 0.4};
    Shake shaken{target, {-3, 1}, {-3, 2}};

    void begin() override {
        put(Tentacle, stage.front, caster.x, caster.y - caster.height / 2).mirror(way < 0);
    }
    void frame() override {
        // The tint flickers while the target shakes. This comes before the sweep, or it would
        // overwrite the full alpha of a new hit.
        if (shaken.left) tint.alpha = real(0, 0.8);
        sweep([&](Particle& p) {
            if (p.hit && p.is(Tentacle)) {
                put(Bolt, stage.front, p.at()).aim(target.spot()).rotation += 180;
            }
            if (p.dead && p.is(Bolt)) {
                put(Explosion, stage.front, p.at());
                shaken.start(20);
                tint.alpha = 1;
                flash.alpha = 0.8;
            }
        });
    }
};

static const Moves here{{"Tentabolt", cast<EffectImpactTentabolt>}};

}  // namespace tamlings::battle
