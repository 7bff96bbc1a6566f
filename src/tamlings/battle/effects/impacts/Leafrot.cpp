#include "tamlings/battle/effects/impacts/Leaf.h"

namespace tamlings::battle {

// Rotten leaves are shot at the target, and whirl up where they land.
struct EffectImpactLeafrot : Effect {
    static constexpr Kind Shot = Kind("LeafrotProjectileSheet", 121, 49).frames("0-3", 2).loops().flies(50);
    static constexpr Kind Leaf =  // falls to the ground under the fighters
        Kind("LeafrotLeafSheet", 78, 78).frames("0-7", 3).loops().fadesIn(0.2).falls(-224);
    Hurt hurt{0xE38514};
    Spawns shots{3, 3};

    void frame() override {
        onHit([&](Particle& p) {
            hurt.strike();
            for (int i = 0; i < 3; ++i)
                toss(put(Leaf, stage.front, p.x + real(-40, 40), p.y + real(-40, 40))).scale(real(0.5, 1));
        });
        if (shots.due()) put(Shot, stage.front, caster.middle()).aim(target.spot()).scaleY = way;
    }
};

static const Moves here{{"Leafrot", cast<EffectImpactLeafrot>}};

}  // namespace tamlings::battle
