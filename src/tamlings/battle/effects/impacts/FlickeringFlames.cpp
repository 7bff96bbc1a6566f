/*
 * Lays a glow under the target's feet and scatters flames in front of and behind it, with a blow
 * on each hit. Each flame carries its own peak brightness in phase, which the Kind's move function
 * reads on every step.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Ten flames rise round the target, over a glow on the ground.
struct EffectImpactFlickeringFlames : Effect {
    static constexpr Kind Glow = Kind("FlickeringFlamesBottomSheet", 291, 109).fadesIn(0.2).fadesOut(0.2, 74);
    static constexpr Kind Flame = Kind("FlickeringFlamesFireSheet", 208, 325)
                                      .frames("0-4*2", 3)
                                      .hits("3,8")
                                      .foot()
                                      .moves([](Particle& p) {  // phase: how bright it gets
                                          // Alpha climbs by 0.2 a step up to phase and falls by
                                          // 0.2 a step after age 24. With phase 0.4 it peaks at
                                          // age 2 and is back at 0 by age 26.
                                          const double fading = 0.2 * std::max(p.age - 24, 0);
                                          p.alpha = std::max(std::min(0.2 * p.age, p.phase) - fading, 0.);
                                      });
    Blow blow{0x61D7EB};
    Spawns flames{10, 2};

    void begin() override { put(Glow, stage.back, target.feet()); }
    void frame() override {
        onHit([&] { blow.strike({.colour = 0.8, .light = 0.8, .screen = 0}); });
        if (flames.due()) {
            Particle& flame = put(Flame, coin() ? stage.front : stage.back, target.x + real(-150, 151),
                                  target.y + real(10, 60));
            // Alpha starts at 0 so that the flame is not seen at full strength before its first
            // move.
            flame.scale(real(0.4, 1.1)).mirror(coin()).alpha = 0;
            flame.phase = real(0.4, 1.1);
        }
    }
};

static const Moves here{{"FlickeringFlames", cast<EffectImpactFlickeringFlames>}};

}  // namespace tamlings::battle
