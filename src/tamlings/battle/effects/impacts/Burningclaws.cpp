/*
 * Claws are put out at intervals beside the target, and every hit strikes the blow and leaves a
 * slightly turned scratch on the target's masked layer, which fades slowly.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Three burning claws slash from one side and the other, and leave scratches.
struct EffectImpactBurningclaws : Effect {
    static constexpr Kind Claw = Kind("BurningclawsSheet", 252, 315).frames("0-4", 3).hits(2);
    static constexpr Kind Scratch = Kind("BurningclawsScratchSheet", 66, 160).fadesOut(0.02, 0);
    Blow blow{0xFF0000};
    Spawns claws{3, 16};

    void frame() override {
        onHit([&] {
            blow.strike();
            put(Scratch, target.masked, real(-50, 51), -target.height / 2).rotation = real(-10, 11);
        });
        if (claws.due()) {
            // The count is 1 for just one of the three claws, so that one comes mirrored from the
            // right and the other two from the left.
            const bool right = claws.left == 1;
            put(Claw, stage.front, target.x + (right ? 100 : -100), target.y - 0.75 * target.height)
                .mirror(right);
        }
    }
};

static const Moves here{{"Burningclaws", cast<EffectImpactBurningclaws>}};

}  // namespace tamlings::battle
