#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// The caster's tail reaches over to the target, spikes first.
struct EffectImpactTailspikes : Effect {
    static constexpr Kind Tail = Kind("TailspikesSheet", 641, 312).frames("0-7", 3).hits(6);
    Hurt hurt{0xFF0000};

    Script play() override {
        co_await frames(1);
        put(Tail, caster.front, 200 * way, -150).mirror(way > 0);
    }
    void frame() override {
        onHit([&] { hurt.strike(); });
    }
};

static const Moves here{{"Tailspikes", cast<EffectImpactTailspikes>}};

}  // namespace tamlings::battle
