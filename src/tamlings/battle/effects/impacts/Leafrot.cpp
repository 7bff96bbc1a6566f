#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Rotten leaves are shot at the target, and whirl up where they land.
struct EffectImpactLeafrot : Effect {
    static constexpr Kind Shot = Kind("LeafrotProjectileSheet", 121, 49).frames("0-3", 2).loops().flies(50);
    static constexpr Kind Leaf =  // down to the ground that fighters stand on
        Kind("LeafrotLeafSheet", 78, 78).frames("0-7", 3).loops().fadesIn(0.2).falls(-224);
    Tint tint{0xE38514, 0.05};
    Shake shaken{target};
    Spawns shots{3, 3};

    void whirl(Point at) {
        Particle& leaf = put(Leaf, stage.front, at.x + real(-40, 40), at.y + real(-40, 40));
        leaf.scale(real(0.5, 1)).fling(0, real(-13, -8), 0.6, whole(3, 9) * sign());
        leaf.rotation = whole(0, 359);
        leaf.phase = real(0, 1);
        leaf.wave = real(2, 6);
    }
    void frame() override {
        onHit([&](Particle& p) {
            tint.alpha = 1;
            shaken.start(25);
            for (int i = 0; i < 3; ++i) whirl(p.at());
        });
        if (shots.due()) {
            const Point to = target.spot();
            put(Shot, stage.front, caster.middle()).aim(to).scaleY = way;
        }
    }
};

static const Moves here{{"Leafrot", cast<EffectImpactLeafrot>}};

}  // namespace tamlings::battle
