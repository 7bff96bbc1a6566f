/*
 * Spawns ten punches at random angles on opaque points of the target; the hurt strikes at a
 * punch's hit, a little after it appears.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Ten punches, all over the target.
struct EffectImpactSock : Effect {
    static constexpr Kind Punch = Kind("SockSheet", 81, 77).frames("0-4", 2).hits(2);
    Hurt hurt{0x86D0C8, 0.3};
    Spawns punches{10, 3};

    void frame() override {
        onHit([&] { hurt.strike(0.8, 20); });
        if (punches.due()) put(Punch, target.front, target.opaque()).rotation = real(0, 360);
    }
};

static const Moves here{{"Sock", cast<EffectImpactSock>}};

}  // namespace tamlings::battle
