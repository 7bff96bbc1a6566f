#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Leaves sway down onto the target, and burst.
struct EffectImpactLazyleaves : Effect {
    static constexpr Kind Leaf = Kind("LazyleavesLeafSheet", 78, 78)
                                     .frames("0-7", 3)
                                     .loops()
                                     .fadesIn(0.2)
                                     .hits()
                                     .moves([](Particle& p) {
                                         p.x += float(5 * std::sin(0.2 * (p.age - 1)));
                                         p.y += 8;
                                         p.rotation += p.spin;
                                         p.dead = p.y > p.phase;
                                     });
    static constexpr Kind Burst = Kind("LazyleavesExplosionSheet", 152, 148).frames("0-3", 3);
    Tint tint{{0x99CC66, 0x3B4F20}, 0.05};
    Shake shaken{target};
    Spawns leaves{20, 2};

    void frame() override {
        onHit([&](Particle& p) {
            tint.alpha = 1;
            shaken.start(25);
            put(Burst, stage.front, p.at());
        });
        if (leaves.due()) {
            Particle& leaf = put(Leaf, stage.front, target.x + real(-150, 150), target.y - 400);
            leaf.scale(real(0.5, 1)).rotation = whole(0, 359);
            leaf.spin = whole(3, 9) * sign();
            leaf.phase = target.spot().y;
        }
    }
};

static const Moves here{{"Lazyleaves", cast<EffectImpactLazyleaves>}};

}  // namespace tamlings::battle
