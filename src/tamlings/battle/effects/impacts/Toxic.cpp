/*
 * Fumes spawn in pairs at the target's feet, each in a colour drawn by chance, while the tint
 * blinks and the target shakes.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Poison rises round the target in three colours.
struct EffectImpactToxic : Effect {
    static constexpr Kind Fume =
        Kind("ToxicSheet1", 141, 120).frames("0-7", 2).lives(11).moves([](Particle& p) {
            // vy is negative, so the fume rises. Losing 0.1 a step, an alpha of 1 is used up after
            // ten steps, within the eleven it lives.
            p.y += p.vy;
            p.alpha = exact(p.alpha - 0.1);
        });
    static constexpr Kind Fumes[] = {Fume, Kind(Fume).of("ToxicSheet2"), Kind(Fume).of("ToxicSheet3")};
    Tint tint{0x1F7729};
    Shake shaken{target, {-3, 1}, {-3, 2}};
    Spawns pairs{25, 2};

    void begin() override {
        tint.blinks(0.6, 1);
        shaken.start(30);
    }
    Script play() override {
        // The 25 pairs, two frames apart, need 48 frames from first to last, so the tint changes
        // about when they end.
        co_await frames(49);
        tint.shines(0.1);
    }
    void frame() override {
        if (pairs.due())
            for (int i = 0; i < 2; ++i)
                atFeet(Fumes[whole(0, 2)], 100, 25, 10).scale(real(1, 1.5)).vy = real(-10, -6);
    }
};

static const Moves here{{"Toxic", cast<EffectImpactToxic>}};

}  // namespace tamlings::battle
