/*
 * Seeds are spawned in front of the target and fall to a goal just above its feet. A seed's hit
 * puts earth where it landed and a turning burst up to 149 higher.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Fifteen seeds drop round the target; earth flies up, and something bursts above it.
struct EffectImpactSow : Effect {
    static constexpr Kind Seed = Kind("SowSprites", 30, 50).cut(120, 0).foot().plunges();
    static constexpr Kind Earth = Kind("SowSprites", 60, 30).cut(150, 30).frames("1,0", 2, 3).foot();
    static constexpr Kind Burst = Kind("SowSprites", 120, 120).cut(0, 0).lives(31).moves([](Particle& p) {
        p.rotation += 8;
        // Alpha is 1 at age 1 and 0 at age 31, so the 31 here must match lives.
        p.alpha = (31 - p.age) / 30.f;
    });
    Tint tint{0x009900, 0.15};
    Spawns seeds{15, 4};

    void frame() override {
        if (seeds.due()) {
            Particle& seed = put(Seed, target.outerFront, whole(-75, 80), whole(-300, -226)).under();
            seed.fling(0, 1, 1).goal.y = whole(-11, -6);
            seed.rotation = whole(0, 359);
        }
        onHit([&](Particle& p) {
            // whole(0, 2) is 0 one time in three, so about a third of the seeds renew the tint.
            if (!whole(0, 2)) tint.alpha = 0.5;
            put(Earth, target.outerFront, p.at()).under().update();
            put(Burst, target.outerFront, p.x, p.y - whole(0, 149)).under().update();
        });
    }
};

static const Moves here{{"Sow", cast<EffectImpactSow>}};

}  // namespace tamlings::battle
