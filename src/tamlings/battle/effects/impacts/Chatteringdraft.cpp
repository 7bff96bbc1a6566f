/*
 * The cloud's move carries it to the target and reports the hit, and play() takes over from there:
 * it pushes both along, sends the target home and plays the cloud out.
 */
#include "tamlings/battle/effects/impacts/Jolt.h"

namespace tamlings::battle {

// A chattering cloud flies at the target and knocks it back.
struct EffectImpactChatteringdraft : Effect {
    static constexpr Kind Cloud =
        Kind("ChatteringdraftSheet", 554, 380).frames("0-6", 0).moves([](Particle& p) {  // done: it is there
            // It stops at picture 3, leaving the later ones to play().
            if (p.frame < 3 && p.age % 3 == 0) ++p.frame;
            if (p.done) return;
            p.done = p.hit = p.fly(30);
        });
    Tint tint{0xFFFFFF, 0.05};

    Script play() override {
        Particle& cloud = put(Cloud, stage.front, caster.middle()).stopAt(target.middle());
        co_await hit(cloud);
        tint.alpha = 1;
        tween(cloud, 0.1, {.x = cloud.x + 100 * way});
        co_await tween(target, 0.1, {.x = target.x + 100 * way});
        tween(target, 0.5, {.x = target.homeX});
        // The loop leaves the picture at 6, which the wait after it shows before the cloud goes.
        for (cloud.frame = 3; cloud.frame < 6; ++cloud.frame) co_await frames(3);
        co_await frames(3);
        remove(cloud);
    }
};

static const Moves here{{"Chatteringdraft", cast<EffectImpactChatteringdraft>, {.onSelf = cast<LongJolt>}}};

}  // namespace tamlings::battle
