#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Five whips as long as the stage crack at the target, and jolt the caster.
struct EffectImpactWindywhip : Effect {
    static constexpr Kind Whip =
        Kind("WindyWhipSheet", 834, 189).frames("0-7", 3).hits(5).foot().fadesIn(0.1);
    Hurt hurt{0x64B4BD};
    Shake recoil{caster, {-10, 9}, {0, 0}};
    Spawns whips{5, 16};

    void frame() override {
        onHit([&] { hurt.strike(1, 20); });
        if (whips.due()) {
            put(Whip, stage.front, caster.homeX + 50 * way + real(-125, 126), caster.homeY).mirror(way < 0);
            recoil.start(15);
        }
    }
};

static const Moves here{{"Windywhip", cast<EffectImpactWindywhip>}};

}  // namespace tamlings::battle
