/*
 * Spawns scratches and colours the target at their hits. The explosion has no timer: it is set off
 * by the death of the last scratch, found in the sweep.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Eight scratches all over the target; then it bursts at its feet.
struct EffectImpactSparkscratch : Effect {
    static constexpr Kind Scratch = Kind("SparkscratchSlashSheet", 166, 189).frames("0-4", 3).hits(2);
    static constexpr Kind Explosion = Kind("SparkscratchExplosionSheet", 356, 257).frames("0-3", 3).foot();
    Tint flash{stage.front, 0xFFFFFF, 0.3}, tint{{0xFF0000, 0x46C4E7}, 0.3};
    Shake screen;
    Spawns scratches{8, 3};

    void frame() override {
        sweep([&](Particle& p) {
            if (p.hit) tint.alpha = 0.8;
            // Only a dying scratch that is alone in the list gets past. New ones come every 3
            // ticks and live about 15, so that is the last one. Without the check for Explosion,
            // its own death would set off another.
            if (!p.dead || particles.size() > 1 || p.is(Explosion)) return;
            tint.fades = 0.1;
            flash.alpha = tint.alpha = 1;
            screen.start(25);
            put(Explosion, stage.front, target.x, target.y + 20);
        });
        if (scratches.due())
            put(Scratch, stage.front, target.x + real(-0.7, 0.7) * target.width,
                target.y - real(0, 1.4) * target.height)
                .mirror(coin())
                .rotation = real(-15, 15);
    }
};

static const Moves here{{"Sparkscratch", cast<EffectImpactSparkscratch>}};

}  // namespace tamlings::battle
