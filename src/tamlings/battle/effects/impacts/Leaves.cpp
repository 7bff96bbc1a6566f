/*
 * Leaves start 200 to one side of the target, at random heights, and bob across it, while a second
 * timer lights the tint.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// The wind blows leaves across the target.
struct EffectImpactLeaves : Effect {
    static constexpr Kind Leaf =
        Kind("LeavesSheet", 24, 24).cut(696, 0).frames("0-4", 5).loops().lives(51).moves([](Particle& p) {
            p.phase += p.spin;  // degrees
            p.x += p.vx;
            // This adds at most 1 a frame. At a spin of 6 a full wave takes 60 frames, longer than
            // the leaf lives.
            p.y += float(std::sin(p.phase * M_PI / 180));
        });
    Tint tint{0xFFFFFF, 0.1};
    Spawns leaves{30, 2}, flash{1, 1, 61};

    void frame() override {
        if (leaves.due()) {
            Particle& leaf =
                put(Leaf, coin() ? target.outerFront : target.outerBack, -200, -real(0, target.height));
            leaf.rotation = whole(0, 359);
            leaf.phase = whole(0, 359);
            // The spin drives only the phase: the mover never touches rotation.
            leaf.fling(whole(7, 9), 0, 0, whole(1, 6));
        }
        if (flash.due()) tint.alpha = 0.8;
    }
};

static const Moves here{{"Leaves", cast<EffectImpactLeaves>}};

}  // namespace tamlings::battle
