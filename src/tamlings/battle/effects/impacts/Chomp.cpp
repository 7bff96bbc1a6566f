/*
 * One jaw, put beside the target and turned by the side it bites from, sets the pace. Its hit
 * shakes both the stage and the target, lights two tints and adds a burst, so the moment of impact
 * is changed in the Jaw kind and not in frame().
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A huge jaw closes on the target.
struct EffectImpactChomp : Effect {
    static constexpr Kind Jaw =
        Kind("ChompSheet", 346, 453).frames("0-5", 5).hits(3).leftEnd().fadesOut(0.2, 30);
    static constexpr Kind Burst = Kind("ChompExplosionSheet", 150, 150).grows(0.1).fadesOut(0.05, 0);
    Tint tint{0xFFFFFF, 0.05}, flash{stage.front, {0x6699CC, 0x37447A}, 0.3};
    Shake screen{{-5, 5}, {0, 5}}, shaken{target, {-3, 1}, {-3, 2}};

    void begin() override { put(Jaw, target.front, 100 * way, -target.height / 2).mirror(way > 0); }
    void frame() override {
        onHit([&] {
            screen.startNow(15);
            shaken.startNow(30);
            tint.alpha = flash.alpha = 0.8;
            // The burst starts at a fifth of its size because its kind grows.
            put(Burst, target.front, 0, -target.height / 2).scale(0.2);
        });
    }
};

static const Moves here{{"Chomp", cast<EffectImpactChomp>}};

}  // namespace tamlings::battle
