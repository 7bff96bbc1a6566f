/*
 * Puts one looping tail at the caster, and lights the tint and shakes the stage whenever it hits.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A huge tail of fire lashes at the target again and again.
struct EffectImpactFiretail : Effect {
    // The loop brings the hit at step 2 round again, so a single tail can strike many times before
    // it fades out.
    static constexpr Kind Tail = Kind("FiretailSheet", 577, 452)
                                     .frames("0-2", 3)
                                     .loops()
                                     .hits(2)
                                     .leftEnd()
                                     .fadesIn(0.1)
                                     .fadesOut(0.1, 71);
    Tint tint{0xFF0000, 0.02};
    Shake screen;

    void begin() override {
        // For a caster 200 high, the tail sits 160 above the caster's own point.
        put(Tail, stage.front, caster.x, caster.y - 0.8 * caster.height).scale(0.8).mirror(way < 0);
    }
    void frame() override {
        onHit([&] {
            tint.alpha = 0.8;
            screen.start(15);
        });
    }
};

static const Moves here{{"Firetail", cast<EffectImpactFiretail>}};

}  // namespace tamlings::battle
