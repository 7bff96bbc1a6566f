/*
 * Spawns stones from frame until play stops them after 1.2 seconds; those still in the air go on
 * falling. A stone's hit calls land, which turns it into dust and 18 chips.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Stalactites drop round the target, and break into dust and stones.
struct EffectImpactStalactite : Effect {
    static constexpr Kind Stone =
        Kind("StalactiteSheet", 131, 45).frames("0-2", 2, 1).loops().rightEnd().drops();
    static constexpr Kind Dust = Kind("ExplosionSheet", 175, 120).frames("0-6", 2, 3).foot();
    static constexpr Kind Chip = Kind("RockSheet", 17, 16).oneOf("0-3").falls().lives(26);
    Tint tint{0xFFFFFF, 0.1};
    // A count of -1 does not run out; play sets left to 0 to end it.
    Spawns stones{-1, 3, 2};

    void land(const Particle& p) {
        tint.alpha = 0.6;
        put(Dust, target.outerFront, p.x).scale(p.scaleX);
        for (int i = 0; i < 18; ++i) {
            // Angles around -90 point upwards: -90 gives vx 0 and vy -10, and -45 about 7 and -7.
            const double angle = real(-135, -45) * M_PI / 180;
            // i % 3 * 5 - 5 is -5, 0 or 5, so six chips start from each of three points.
            Particle& chip = put(Chip, target.outerFront, p.x + i % 3 * 5 - 5).scale(real(0.5, 1));
            chip.rotation = angle * 180 / M_PI;
            chip.vx = 10 * std::cos(angle);
            chip.vy = 10 * std::sin(angle);
            chip.gravity = 0.6;
        }
    }
    Script play() override {
        co_await seconds(1.2);
        stones.left = 0;
    }
    void frame() override {
        if (stones.due()) {
            Particle& p = put(Stone, target.outerFront, whole(-60, 60), -300).scale(real(0.5, 1));
            p.frame = whole(0, 2);
            p.rotation = 90;
            p.vy = 10;
            p.gravity = 0.9;
        }
        onHit([&](Particle& p) { land(p); });
    }
};

static const Moves here{{"Stalactite", cast<EffectImpactStalactite>}};

}  // namespace tamlings::battle
