/*
 * Lets clouds fall over the target in threes while the stage darkens and the target shakes, then
 * brings the light back once the last cloud is gone.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Clouds tumble down over the target's body while it gets dark.
struct EffectImpactFlutterclouds : Effect {
    static constexpr Kind Cloud = Kind("FluttercloudsSheet", 90, 90).falls().fadesOut(0.02, 0);
    Tint tint{0x000000};
    Shake shaken{target};
    Spawns clouds{20, 2};

    void frame() override {
        // The tint deepens by 0.1 a frame, so from 0 it takes six frames to reach its limit of
        // 0.6.
        if (clouds.left || !particles.empty())
            tint.alpha = std::min(exact(tint.alpha + 0.1), 0.6f);
        else
            tint.fade(0.2);
        sweep();
        if (clouds.due())
            for (int i = 0; i < 3; ++i)
                put(Cloud, target.masked, real(-0.5, 0.5) * target.width, -target.height)
                    .scale(real(0.4, 1))
                    .fling(whole(-2, 1), whole(2, 5), 0.8, whole(5, 9) * sign());
        // The shake is asked for again on each frame that still has a cloud.
        if (!particles.empty()) shaken.start(5);
    }
};

static const Moves here{{"Flutterclouds", cast<EffectImpactFlutterclouds>}};

}  // namespace tamlings::battle
