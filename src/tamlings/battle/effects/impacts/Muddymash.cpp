/*
 * A single wave starts at the caster and rolls on by 15 an update, and its distance from the
 * target decides everything else. While it is near, the tint and the shaking are kept up. The
 * flash and the bursts come once, when it first gets there.
 */
#include "tamlings/battle/effects/impacts/Jolt.h"

namespace tamlings::battle {

// A wave of mud rolls at the target, and bursts.
struct EffectImpactMuddymash : Effect {
    static constexpr Kind Wave = Kind("MuddymashSheet", 552, 277).frames("0-10", 3).foot().falls();
    static constexpr Kind Burst = Kind("MuddymashExplosionSheet", 340, 340).frames("0-4", 3).falls();
    Tint tint{0xD39E65, 0.1}, flash{stage.front, 0xFFFFFF, 0.1};
    Shake shaken{target, {-3, 1}, {-3, 2}};
    bool near = false;

    void begin() override {
        put(Wave, stage.front, caster.x - 25 * way, caster.y).mirror(target.isPlayer).vx = 15 * way;
    }
    void frame() override {
        sweep([&](Particle& p) {
            // Near means less than 100 to either side, which the wave crosses in about thirteen
            // updates. The bursts are swept too, and are left out by their kind.
            if (!p.is(Wave) || std::abs(p.x - target.x) >= 100) return;
            tint.alpha = 0.8;
            shaken.startNow(15);
            // exchange() gives the old value and sets the new one, so only the first near update
            // goes on.
            if (std::exchange(near, true)) return;
            flash.alpha = 0.8;
            for (int i = 0; i < 5; ++i)
                put(Burst, stage.front, target.x + real(-50, 50), target.middle().y)
                    .fling(real(-25, 25), real(-25, 25), 0);
        });
    }
};

static const Moves here{{"Muddymash", cast<EffectImpactMuddymash>, {.onSelf = cast<Jolt>}}};

}  // namespace tamlings::battle
