/*
 * Two spawners run side by side in frame(): one lobs bombs, the other sets off fireworks. A bomb
 * that lands lights tint and flash, shakes the target and leaves a burst where it came down.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Eight spinning bombs, and fireworks over the caster's head.
struct EffectImpactThebigfinale : Effect {
    static constexpr Kind Bomb =
        Kind("ThebigfinaleProjectileSheet", 133, 155).frames("0-2", 3, 2).loops().fadesIn(0.2).falls();
    static constexpr Kind Works[] = {Kind("ThebigfinaleFireworksSheet", 116, 118).frames("0,3,6,9,12", 3),
                                     Kind("ThebigfinaleFireworksSheet", 116, 118).frames("1,4,7,10,13", 3),
                                     Kind("ThebigfinaleFireworksSheet", 116, 118).frames("2,5,8,11,14", 3)};
    static constexpr Kind Burst = Kind("ThebigfinaleExplosionSheet", 179, 264).frames("0-6", 3);
    Tint tint{0xBEED8D, 0.02}, flash{stage.front, 0xFFFFCC, 0.04};
    Shake shaken{target};
    Spawns bombs{8, 5}, works{6, 7, 16};

    void frame() override {
        sweep([&](Particle& p) {
            // The sweep meets fireworks and bursts too; testing the kind first keeps lands() from
            // being asked about them.
            if (!p.is(Bomb) || !lands(p)) return;
            tint.alpha = 0.6;
            flash.alpha = 0.8;
            shaken.start(15);
            put(Burst, stage.front, p.at());
        });
        if (works.due()) {
            // Read from the end, since left counts down from 5 to 0. An entry picks both frames
            // and place: 0 stands at caster.x - 75, 1 at caster.x, 2 at caster.x + 75. More than
            // six fireworks would need a longer list.
            static constexpr int places[] = {0, 2, 1, 2, 0, 1};
            const int i = places[works.left];
            put(Works[i], stage.front, caster.x + 75 * (i - 1), caster.y - caster.height - real(-40, 60));
        }
        if (bombs.due()) lob(Bomb).frame = whole(0, 2);
    }
};

static const Moves here{{"Thebigfinale", cast<EffectImpactThebigfinale>}};

}  // namespace tamlings::battle
