/*
 * Each time pairs comes due, two particles sprout and the tint is lit and blinks. A leaf is flung
 * straight up, while a seed is thrown to a random side and follows its own moves.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Leaves spring up round the target's feet and fly away; a seed among them hops, and bounces once.
struct EffectImpactHarvest : Effect {
    static constexpr Kind Leaf = Kind("HarvestLeafSheet", 75, 74).oneOf("0-1").falls().fadesOut(0.2, 19);
    // The first landing sets done and turns the speed over at half strength, so 12 becomes -6.
    // After that the seed falls and fades without testing for land again.
    static constexpr Kind Seed = Kind("HarvestSeedSheet", 19, 32).moves([](Particle& p) {
        if (p.done) {
            p.fall();
            p.fade(0.1);
        } else if (p.land()) {
            p.done = true;
            p.vy = -p.vy / 2;
        }
    });
    Tint tint{0xFFFFFF, 0.1};
    Spawns pairs{26, 1};

    void sprout() {
        const double angle = real(0, 2 * M_PI), y = std::sin(angle) * real(0, 10) - 20;
        const bool seed = !whole(0, 5);
        // Adding the 20 back keeps the lift from swaying what around is given.
        Particle& p = put(seed ? Seed : Leaf, target.around(y + 20), std::cos(angle) * real(0, 80), y);
        p.goal.y = y;
        if (seed)
            p.scale(real(0.4, 0.7)).fling(real(-3, 3), real(-14, -8), 0.9, whole(10, 19) * sign());
        else
            p.scale(real(0.3, 0.6)).fling(0, -4, -0.9, whole(-10, 10));
    }
    void frame() override {
        if (pairs.due()) {
            sprout();
            sprout();
            tint.alpha = 0.6;
            tint.blink();
        }
    }
};

static const Moves here{{"Harvest", cast<EffectImpactHarvest>}};

}  // namespace tamlings::battle
