/*
 * Handles the leaves that have hit, with a hurt and a burst where each one is, and then tosses up
 * a leaf from a random sheet when the spawner is due.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Leaves are tossed up over the target, sway, and burst.
struct EffectImpactFallingleaves : Effect {
    static constexpr auto leaf = [](const char* sheet) {
        return Kind(sheet, 53, 52).frames("0-3", 3).loops().falls().fadesOut(0.1, 20).hits();
    };
    static constexpr Kind Leaves[] = {leaf("FallingleavesSheet1"), leaf("FallingleavesSheet2"),
                                      leaf("FallingleavesSheet3"), leaf("FallingleavesSheet4")};
    static constexpr Kind Burst = Kind("FallingleavesExplosionSheet", 303, 261).frames("0-3", 3);
    Hurt hurt{0xCC3300};
    Spawns leaves{20, 2};

    void frame() override {
        onHit([&](Particle& p) {
            hurt.strike();
            put(Burst, stage.front, p.at());
        });
        // whole(0, 3) must match the four entries of Leaves. Up is negative, so the speed of -15
        // to -10 throws the leaf higher before it falls.
        if (leaves.due())
            put(Leaves[whole(0, 3)], stage.front, target.x + real(-150, 150),
                target.middle().y - real(0, 100))
                .fling(0, real(-15, -10), 0.8, real(-5, 5))
                .wave = real(-10, 10);
    }
};

static const Moves here{{"Fallingleaves", cast<EffectImpactFallingleaves>}};

}  // namespace tamlings::battle
