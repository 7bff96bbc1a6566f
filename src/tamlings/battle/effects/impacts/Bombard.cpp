/*
 * Bursts bombs round the middle of the target, each at its own size and turn, with a fresh shake
 * and flash. The tint blinks from the start.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Twenty bombs burst on the target, while the whole stage shakes.
struct EffectImpactBombard : Effect {
    static constexpr Kind Bomb = Kind("BombardSheet", 146, 151).frames("0-2", 2);
    Tint tint{0xFF0000}, flash{stage.front, 0xFFFFFF, 0.5};
    Shake screen{{-5, 5}, {0, 5}};
    Spawns bombs{20, 3};

    void begin() override { tint.blinks(0.6); }
    void frame() override {
        // Draws white or red anew for each particle swept, so with bombs overlapping the last draw
        // of the sweep holds.
        sweep([&](Particle&) {
            tint.color(coin() ? 0xFFFFFF : 0xFF0000);
            tint.blink();
        });
        if (bombs.due()) {
            screen.startNow(15);
            flash.alpha = 0.8;
            put(Bomb, target.front, real(-25, 25), real(-25, 25) - target.height / 2)
                .scale(real(1, 3))
                .rotation = real(0, 360);
        }
    }
};

static const Moves here{{"Bombard", cast<EffectImpactBombard>}};

}  // namespace tamlings::battle
