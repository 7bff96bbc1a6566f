#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Poison rises round the target in three colours.
struct EffectImpactToxic : Effect {
    static constexpr Kind Fume =
        Kind("ToxicSheet1", 141, 120).frames("0-7", 2).lives(11).moves([](Particle& p) {
            p.y += p.vy;
            p.alpha = exact(p.alpha - 0.1);
        });
    static constexpr Kind Fumes[] = {Fume, Kind(Fume).of("ToxicSheet2"), Kind(Fume).of("ToxicSheet3")};
    Tint tint{0x1F7729};
    Shake shaken{target, {-3, 1}, {-3, 2}};
    Spawns pairs{25, 2};
    Countdown rising;

    void begin() override {
        tint.blinks(0.6);
        rising.start(50);
        shaken.start(30);
    }
    void frame() override {
        if (rising.left) tint.blink();
        if (rising.step()) tint.visible = true;
        if (!rising.left) tint.fade(0.1);
        if (pairs.due())
            for (int i = 0; i < 2; ++i) {
                const double y = real(-25, 25);
                put(Fumes[whole(0, 2)], target.around(y + 10), real(-100, 100), y).scale(real(1, 1.5)).vy =
                    real(-10, -6);
            }
    }
};

static const Moves here{{"Toxic", cast<EffectImpactToxic>}};

}  // namespace tamlings::battle
