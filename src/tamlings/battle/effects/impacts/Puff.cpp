#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A puff blows at the target, and another bursts on it.
struct EffectImpactPuff : Effect {
    static constexpr Kind First = Kind("PuffstartSheet", 509, 264).frames("0-5", 2).foot();
    static constexpr Kind Second = Kind("PuffendSheet", 393, 288).frames("0-5", 2).foot();
    Hurt hurt{0x00CCFF, 0.02};

    Script play() override {
        co_await gone(put(First, stage.front, target.x - 40 * way, target.y - 40).mirror(way < 0));
        hurt.strike(0.8, 20);
        put(Second, stage.front, target.x, target.y - 10).mirror(way < 0);
    }
};

static const Moves here{{"Puff", cast<EffectImpactPuff>}};

}  // namespace tamlings::battle
