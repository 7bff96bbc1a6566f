#include "tamlings/battle/effects/impacts/Flame.h"

namespace tamlings::battle {

// Flames and puffs of smoke spring up round the target.
struct EffectImpactScorcher : Effect {
    static constexpr Kind Flame = flickering<20>("ScorcherFlamesSheet", 50, 30);
    static constexpr Kind Smoke =
        Kind("ScorcherSmokeSheet", 141, 120).frames("0-7", 2).falls().fadesOut(0.05, 0);
    Tint tint{0xFF0000};
    Shake shaken{target, {-3, 1}, {-3, 2}};
    Spawns fires{25, 2};

    void begin() override { tint.blinks(0.6); }
    void frame() override {
        if (!particles.empty()) tint.blink();
        if (fires.due()) {
            shaken.startNow(15);
            for (int i = 0; i < 2; ++i) {
                const double x = real(-100, 100), y = real(-25, 25);
                Container& layer = target.around(y + 10);
                put(Flame, layer, x, y);
                put(Smoke, layer, x, y - 30).scale(real(0.6, 1)).vy = -real(3, 6);
            }
        }
    }
};

static const Moves here{{"Scorcher", cast<EffectImpactScorcher>}};

}  // namespace tamlings::battle
