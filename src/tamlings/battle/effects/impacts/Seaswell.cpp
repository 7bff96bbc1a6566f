#include "tamlings/battle/effects/impacts/Jolt.h"

namespace tamlings::battle {

// A wave rolls over the target.
struct EffectImpactSeaswell : Effect {
    static constexpr Kind Wave =
        Kind("SeaswellSheet", 552, 277).frames("0-10", 3).foot().moves([](Particle& p) { p.x += p.vx; });
    static constexpr Kind Splash = Kind("SeaswellExplosionSheet", 340, 340).frames("0-4", 3).falls();
    Tint tint{0x0000FF, 0.1}, flash{stage.front, 0xFFFFFF, 0.1};
    Shake shaken{target, {-3, 1}, {-3, 2}};
    bool splashed = false;

    void begin() override {
        put(Wave, stage.front, caster.x - 25 * way, caster.y).mirror(way < 0).vx = 15 * way;
    }
    void frame() override {
        sweep([&](Particle& p) {
            if (!p.is(Wave) || std::abs(p.x - target.homeX) >= 100) return;
            tint.alpha = 0.8;
            shaken.startNow(15);
            if (std::exchange(splashed, true)) return;
            flash.alpha = 0.8;
            for (int i = 0; i < 5; ++i)
                put(Splash, stage.front, target.x + real(-50, 50), target.middle().y)
                    .fling(real(-25, 25), real(-25, 25), 0);
        });
    }
};

static const Moves here{{"Seaswell", cast<EffectImpactSeaswell>, {.onSelf = cast<Jolt>}}};

}  // namespace tamlings::battle
