/*
 * Brings down three bolts, four frames apart; each one's hit strikes the target and puts an
 * explosion at the bolt's foot.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Three huge bolts come down on the target.
struct EffectImpactJumbojolt : Effect {
    static constexpr Kind Bolt = Kind("JumbojoltBoltSheet", 531, 640).frames("0-4", 3).hits(2).foot();
    static constexpr Kind Explosion = Kind("JumbojoltExplosionSheet", 272, 140).frames("0-2", 3).foot();
    Blow blow{0xA2FFFF};
    Spawns bolts{3, 4};

    void frame() override {
        onHit([&](Particle& p) {
            blow.strike();
            put(Explosion, stage.front, p.at());
        });
        // Only x varies: every bolt stands 20 below target.y, so all of them reach the ground.
        if (bolts.due()) put(Bolt, stage.front, target.spot().x, target.y + 20).rotation = real(-5, 6);
    }
};

static const Moves here{{"Jumbojolt", cast<EffectImpactJumbojolt>}};

}  // namespace tamlings::battle
