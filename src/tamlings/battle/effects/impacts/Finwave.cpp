#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Three waves crash over the target.
struct EffectImpactFinwave : Effect {
    static constexpr Kind Wave =
        Kind("FinwaveWaterSheet", 417, 358).frames("0-6", 2).hits(4).corner(-367, -179);
    static constexpr Kind Splashes[] = {Kind("FinwaveExplosionSheet", 185, 185).frames("0-4", 2, 1),
                                        Kind("FinwaveExplosionSheet", 185, 185).frames("0-4", 2, 3)};
    Tint tint{0x0000FF, 0.05};
    Shake screen;
    Spawns waves{3, 26};

    void frame() override {
        onHit([&] {
            tint.alpha = 1;
            screen.start(20);
            for (const Kind& splash : Splashes) put(splash, stage.front, target.spot());
        });
        // So high that it stands on the ground.
        if (waves.due()) put(Wave, target.front, 0, -170).mirror(target.isPlayer);
    }
};

static const Moves here{{"Finwave", cast<EffectImpactFinwave>}};

}  // namespace tamlings::battle
