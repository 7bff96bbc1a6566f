#include "tamlings/battle/effects/impacts/Flame.h"

namespace tamlings::battle {

// Waves of flames spring up round the target's feet, each larger than the one before.
struct EffectImpactConsume : Effect {
    static constexpr Kind Flame = flickering<14>("ConsumeFlamesSheet", 200, 238);
    Tint tint{0xFF0000}, flash{stage.front, 0xFFFFFF, 0.4};
    Shake screen, shaken{target, {-3, 1}, {-3, 2}};
    Spawns waves{15, 3}, flashes{-1, 20};
    double size = 0.1;

    void begin() override { tint.blinks(0.6, 1); }
    void frame() override {
        if (!particles.empty() && flashes.due()) {
            flash.alpha = 1;
            screen.startNow(20);
        }
        sweep();
        if (!waves.due()) return;
        shaken.start(15);
        for (int i = 0; i < 3; ++i) atFeet(Flame, 100, 25, 10).scale(size);
        size += 0.05;
    }
};

static const Moves here{{"Consume", cast<EffectImpactConsume>}};

}  // namespace tamlings::battle
