#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Six bolts drop from the sky, each onto another part of the target.
struct EffectImpactBrainybolts : Effect {
    static constexpr Kind Bolt =
        Kind("BrainyboltsBoltSheet", 93, 106).frames("0-3", 3).loops().fadesIn(0.1).moves([](Particle& p) {
            p.fall();  // phase: where it lands
            p.hit = p.dead = p.y >= p.phase;
            if (p.dead) p.y = float(p.phase);
        });
    static constexpr Kind Explosion = Kind("BrainyboltsExplosionSheet", 333, 287).frames("0-4", 3);
    Blow blow{0x6B26DF};
    Spawns bolts{6, 11};

    void frame() override {
        onHit([&](Particle& p) {
            blow.strike();
            put(Explosion, stage.front, p.at());
        });
        if (bolts.due()) {
            const Point to = target.spot();
            put(Bolt, stage.front, to.x, 106 - stage.top.height()).fling(0, 5, 0.9).phase = std::trunc(to.y);
        }
    }
};

static const Moves here{{"Brainybolts", cast<EffectImpactBrainybolts>}};

}  // namespace tamlings::battle
