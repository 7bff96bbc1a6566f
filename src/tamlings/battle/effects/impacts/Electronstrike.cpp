/*
 * Puts one whip at the target's near side, and on its hit strikes, raises a cloud at the feet and
 * throws out five atoms. Everything after begin() hangs on that hit.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// An electric whip lashes the target, and knocks atoms out of it.
struct EffectImpactElectronstrike : Effect {
    static constexpr Kind Whip = Kind("ElectronstrikeWhipSheet", 303, 487).frames("0-4", 2).hits(3);
    static constexpr Kind Cloud = Kind("ElectronstrikeCloudSheet", 527, 282).frames("0-2", 4);
    static constexpr Kind Atom = Kind("ElectronstrikeAtomSheet", 75, 75).frames("0-3", 2).loops().sinks(0.1);
    Hurt hurt{0x000066, 0.5};

    void begin() override {
        // For a target 200 wide, x is -100 when way is 1, and 100 and mirrored when it is -1.
        put(Whip, target.front, -way * target.width / 2, -target.height / 2).mirror(way < 0);
    }
    void frame() override {
        onHit([&] {
            hurt.strike();
            put(Cloud, stage.front, target.feet()).scale(0.75);
            // Negative vertical speeds send the atoms up first, and 0.8 then pulls them back down.
            for (int i = 0; i < 5; ++i)
                put(Atom, stage.front, target.middle())
                    .fling(real(-5, 5), real(-15, -10), 0.8, whole(-49, 0));
        });
    }
};

static const Moves here{{"Electronstrike", cast<EffectImpactElectronstrike>}};

}  // namespace tamlings::battle
