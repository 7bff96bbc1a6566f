/*
 * Shows a torch, strikes the target, and blows fire from the torch. It is one script: the torch
 * stays up until the blast is gone, then fades and is removed.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A torch over the caster sends one long blast of fire.
struct EffectImpactWickedtorch : Effect {
    static constexpr Kind Torch = Kind("WickedtorchSheet", 324, 233).fadesIn(0.1).scenery();
    static constexpr Kind Blast = Kind("WickedtorchExplosionSheet", 801, 245).frames("0-3*4", 2).leftEnd();
    Hurt hurt{0xFF0000, 0.1};

    Script play() override {
        Particle& torch = put(Torch, stage.front, caster.x, target.y - 150).mirror(way < 0);
        co_await frames(6);
        hurt.strike(1, 30);
        // Placed from the torch, so it moves along if the torch is put elsewhere.
        co_await gone(put(Blast, stage.front, torch.x + 15 * way, torch.y + 10).mirror(way < 0));
        co_await frames(1);
        co_await fade(torch.alpha, -0.3);
        remove(torch);
    }
};

static const Moves here{{"Wickedtorch", cast<EffectImpactWickedtorch>}};

}  // namespace tamlings::battle
