/*
 * Each time the timer is due, one hoof starts above the stage, and its hit hurts the target and
 * leaves a burst.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Burning hooves drop round the target.
struct EffectImpactRedhot : Effect {
    static constexpr Kind Hoof = Kind("RedhotHoofSheet", 55, 116).frames("0-3", 3).loops().foot().drops();
    static constexpr Kind Burst = Kind("RedhotExplosionSheet", 118, 57).frames("0-4", 3);
    Hurt hurt{{0xFF0000, 0x9B85CB}, 0.04};
    Spawns hooves{10, 3};

    void frame() override {
        onHit([&](Particle& p) {
            hurt.strike(0.8, 25);
            // The burst joins the hoof's own layer, so one that fell behind the target also bursts
            // behind it.
            put(Burst, *p.parent(), p.at());
        });
        // Of 0, 1 and 2 only 0 means behind, so two hooves in three fall in front.
        if (hooves.due())
            put(Hoof, whole(0, 2) ? stage.front : stage.back, target.spot().x, -stage.top.height())
                .fling(0, 5)
                .goal.y = target.y + whole(-50, 50);
    }
};

static const Moves here{{"Redhot", cast<EffectImpactRedhot>}};

}  // namespace tamlings::battle
