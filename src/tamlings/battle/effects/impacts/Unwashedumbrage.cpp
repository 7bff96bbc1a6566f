/*
 * Boulders enter at one edge of the stage and leave at the other. Their move function marks the
 * hit as they pass the target, and the sweep answers it with light, a shake and stones, and
 * removes boulders that are out of sight.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Six boulders fly through the target and off the stage; stones break off where they hit it.
struct EffectImpactUnwashedumbrage : Effect {
    static constexpr Kind Boulder =
        Kind("UnwashedumbrageRockSheet", 220, 211).fadesIn(0.2).moves([](Particle& p) {
            p.hit = p.pass();
            p.bob(3);
            p.rotation += p.spin;
        });
    static constexpr Kind Stone = Kind("UnwashedumbrageExplosionSheet", 220, 211).falls(0).fadesOut(0.02, 0);
    Tint tint{0x666666, 0.1};
    Shake screen{{-5, 5}, {0, 5}}, shaken{target, {-20, 19}};
    Spawns boulders{6, 2};
    // Stage coordinates have 0 in the middle, so boulders start at -edge * way and end beyond edge
    // * way.
    const float edge = std::trunc(stage.top.width() / 2);

    void frame() override {
        sweep([&](Particle& p) {
            // Multiplying by way makes one test serve both directions: with edge 400 and way -1,
            // an x of -410 gives 410 and is out.
            if (p.is(Boulder) && p.x * way > edge) p.dead = true;
            if (!p.hit) return;
            tint.alpha = 0.8;
            shaken.startNow(25);
            for (int i = 0; i < 3; ++i)
                put(Stone, stage.front, target.middle() + Point(whole(-20, 20), whole(-20, 20)))
                    .scale(real(0.3, 1))
                    .scatter();
        });
        // Renewed for two frames at a time, so the rumble lasts as long as there are particles.
        if (!particles.empty()) screen.startNow(2);
        if (boulders.due()) {
            Particle& boulder = put(Boulder, stage.front, -edge * way, target.y - real(40, 60))
                                    .scale(real(0.2, 1.1))
                                    .stopAt(target.feet())
                                    .fling(whole(20, 27) * way, 0, 0, whole(15, 24) * way);
            boulder.phase = real(3, 6);
            boulder.rotation = real(0, 360);
        }
    }
};

static const Moves here{{"Unwashedumbrage", cast<EffectImpactUnwashedumbrage>}};

}  // namespace tamlings::battle
