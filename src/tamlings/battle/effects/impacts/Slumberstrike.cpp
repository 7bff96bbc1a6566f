/*
 * Plays ten strokes one at a time, front and back sheets in turn, each begun only when the one
 * before is gone.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Strokes climb the target, and every second one shakes it.
struct EffectImpactSlumberstrike : Effect {
    static constexpr Kind Front = Kind("SlumberstrikeFrontSheet", 247, 91).frames("0-4", 2);
    static constexpr Kind Back = Kind("SlumberstrikeBackSheet", 247, 91).frames("0-3", 2).foot();
    Hurt hurt{0x6699FF};

    Script play() override {
        co_await frames(1);
        // high takes 0, 50, 100, 150 and 200; it is negated because y grows downwards.
        for (int high = 0; high < 250; high += 50) {
            co_await gone(put(Front, target.front, 0, -high));
            hurt.strike(0.8, 25);
            co_await gone(put(Back, target.front, 0, -high));
        }
    }
};

static const Moves here{{"Slumberstrike", cast<EffectImpactSlumberstrike>}};

}  // namespace tamlings::battle
