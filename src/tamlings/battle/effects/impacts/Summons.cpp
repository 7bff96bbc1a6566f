/*
 * Runs wholly in play: a column of light stands for 45 frames while the caster blinks, then column
 * and tint fade together and the column is removed.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A column of light stands over the caster, which trembles and shines.
struct EffectImpactSummons : Effect {
    static constexpr Kind Column = Kind("SummonsSheet", 246, 681).frames("0-10", 2).loops(8).foot();
    Tint tint{caster, 0xF4D33F};
    Shake shaken{caster, {-3, 1}, {-3, 2}};

    Script play() override {
        tint.blinks(0.5);
        co_await frames(1);
        Particle& column = put(Column, caster.outerFront, 0, 100);
        shaken.start(45);
        for (int i = 0; i < 45; ++i) {
            co_await frames(1);
            tint.blink();
        }
        // The column's alpha alone decides the end; from 1, steps of 0.1 take about ten rounds.
        while (column.alpha > 0) {
            co_await frames(1);
            column.alpha = exact(column.alpha - 0.1);
            tint.alpha = exact(tint.alpha - 0.1);
        }
        remove(column);
    }
};

static const Moves here{{"Summons", cast<EffectImpactSummons>}};

}  // namespace tamlings::battle
