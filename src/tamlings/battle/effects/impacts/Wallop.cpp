/*
 * The spawner gives the small blows; the last of them starts the countdown that releases the large
 * one.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Twenty small blows, and after a pause a large one.
struct EffectImpactWallop : Effect {
    static constexpr Kind Small =
        Kind("WallopSheet", 145, 151).frames("0-2", 2).loops().grows(0.2).fadesOut(0.1, 0);
    static constexpr Kind Large =
        Kind("WallopSheet", 145, 151).frames("0-2", 2).loops().grows(0.1).fadesOut(0.05, 0);
    Tint tint{0xFFFFFF, 0.1};
    Spawns blows{20, 2};
    Countdown pause;

    void frame() override {
        // Stepped before the blows are spawned, so a pause started below is first counted in the
        // next frame.
        if (pause.step()) {
            put(Large, target.outerFront, 0, -target.height / 2);
            tint.alpha = 1;
        }
        if (blows.due()) {
            // Keeps to the middle half of the target's width and height, so the blows fall on its
            // body.
            put(Small, target.outerFront, real(-0.25, 0.25) * target.width,
                real(-0.75, -0.25) * target.height)
                .scale(real(0.5, 0.8))
                .rotation = whole(0, 359);
            tint.alpha = 0.6;
            // left is 0 only at the twentieth blow, so the pause starts once.
            if (!blows.left) pause.start(20);
        }
    }
};

static const Moves here{{"Wallop", cast<EffectImpactWallop>}};

}  // namespace tamlings::battle
