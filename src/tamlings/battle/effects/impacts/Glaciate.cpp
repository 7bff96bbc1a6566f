/*
 * Due shards fly from the caster to the target, and each hit deepens the tint, shakes the target
 * and puts frost and three chips where the shard struck. When quiet returns true, play clears the
 * tint, lights the flash and shakes the screen.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Shards of ice freeze the target whiter and whiter, until a flash frees it.
struct EffectImpactGlaciate : Effect {
    static constexpr Kind Shard =
        Kind("GlaciateProjectileSheet", 55, 50).frames("0-2", 3, 2).loops().rightEnd().flies(35).spins();
    static constexpr Kind Frost = Kind("GlaciateExplosionSmokeSheet", 185, 185).frames("0-4", 3);
    static constexpr Kind Chip =
        Kind("GlaciateExplosionRockSheet", 41, 40).oneOf("0-1").falls(0).fadesOut(0.02, 0);
    Tint tint{0xFFFFFF}, flash{stage.front, 0xFFFFFF, 0.3};
    Shake screen, shaken{target};
    Spawns shards{10, 7};

    Script play() override {
        co_await until([this] { return quiet(); });
        tint.alpha = 0;
        flash.alpha = 1;
        screen.start(25);
    }
    void frame() override {
        onHit([&](Particle& p) {
            // Adds to the alpha instead of setting it, so ten hits take it from 0 to 1.
            tint.alpha = exact(tint.alpha + 0.1);
            shaken.start(25);
            put(Frost, stage.front, p.at());
            for (int i = 0; i < 3; ++i) put(Chip, stage.front, p.at()).scale(real(0.6, 1)).scatter(15);
        });
        // trunc rounds towards 0, so a draw of 0.7 or -0.7 gives a shard that does not spin.
        if (shards.due())
            put(Shard, stage.front, caster.middle()).aim(target.spot()).spin = std::trunc(real(-10, 10));
    }
};

static const Moves here{{"Glaciate", cast<EffectImpactGlaciate>}};

}  // namespace tamlings::battle
