#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Twigs and leaves float down on the target, and burst where they touch it.
struct EffectImpactSlice : Effect {
    static void drift(Particle& p) {  // vx: how wide it sways; gravity: how low
        p.y += p.vy;
        p.sway(p.vx);
        p.rotation += p.spin;
        p.dead = p.y > p.gravity;
    }
    static constexpr Kind Leaf =
        Kind("SliceLeavesSheet", 78, 78).frames("0-7", 3).loops().fadesIn(0.2).hits().moves(drift);
    static constexpr Kind Twig = Kind("SliceTwigSheet", 47, 20).fadesIn(0.2).hits().moves(drift);
    static constexpr Kind Burst = Kind("SliceExplosionSheet", 128, 128).frames("0-5", 2);
    Tint tint{0x99CC66, 0.05};
    Shake shaken{target};
    Spawns things{30, 2};

    void frame() override {
        onHit([&](Particle& p) {
            shaken.start(25);
            tint.alpha = 1;
            put(Burst, stage.front, p.at());
        });
        if (!things.due()) return;
        const bool leaf = things.left % 3 == 0;
        put(leaf ? Leaf : Twig, stage.front, target.x + real(-150, 150), target.y - 400)
            .scale(real(0.5, 1))
            .fling(leaf ? 5 : 2, leaf ? 8 : 10, target.spot().y, whole(3, 9) * sign())
            .rotation = whole(0, 359);
    }
};

static const Moves here{{"Slice", cast<EffectImpactSlice>}};

}  // namespace tamlings::battle
