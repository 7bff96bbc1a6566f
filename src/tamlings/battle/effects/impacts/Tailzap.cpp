/*
 * Launches seven zaps at intervals from the caster's middle to the target, and strikes it as each
 * arrives.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Seven zaps flicker from the caster to the target.
struct EffectImpactTailzap : Effect {
    static constexpr Kind Zap =
        Kind("TailzapSheet", 211, 90).frames("0-3,1-4", 2).loops().fadesIn(0.2).flies(35);
    Hurt hurt{0xFFFF99, 0.3};
    Spawns zaps{7, 5};

    void frame() override {
        onHit([&] { hurt.strike(0.8, 15); });
        if (zaps.due()) {
            Particle& zap = put(Zap, stage.front, caster.middle()).stopAt(target.spot());
            // With a way of -1 the sprite is flipped top to bottom and keeps its size.
            zap.scaleY = way;
        }
    }
};

static const Moves here{{"Tailzap", cast<EffectImpactTailzap>}};

}  // namespace tamlings::battle
