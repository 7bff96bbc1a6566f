/*
 * Debris, blow and shake share one spawner: each time it comes due, the target is struck, the
 * shake starts and one piece is thrown up.
 */
#include "tamlings/battle/effects/impacts/Leaf.h"

namespace tamlings::battle {

// Branches, leaves and rocks burst out of the ground under the target.
struct EffectImpactTerraform : Effect {
    static constexpr Kind Debris[] = {Kind("TerraformLeafSheet", 82, 31).oneOf("0-6").moves(flutter),
                                      Kind("TerraformBranchSheet", 291, 183).oneOf("0-4").moves(fallAway),
                                      Kind("TerraformRockSheet", 63, 92).oneOf("0-5").moves(fallAway)};
    Hurt hurt{0x003300};
    Shake screen;
    Spawns debris{20, 1};

    void frame() override {
        // Stands before the early return, so that it also runs in frames in which no debris is
        // due.
        sweep();
        if (!debris.due()) return;
        hurt.strike(0.7, 25);
        screen.start(15);
        // The countdown picks the kind: 18 left gives a leaf, 17 a rock, 19 a branch. Leaves must
        // stay at index 0 of Debris.
        const bool leaf = debris.left % 3 == 0;
        put(Debris[debris.left % 3], stage.front, target.x + real(-50, 51), target.y + real(-50, 51))
            .fling(real(-5, 6), leaf ? real(-15, -10) : real(-20, -10), leaf ? 0.7 : 1, real(-5, 6))
            .phase = real(0, 3);
    }
};

static const Moves here{{"Terraform", cast<EffectImpactTerraform>}};

}  // namespace tamlings::battle
