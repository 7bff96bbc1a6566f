/*
 * A rocket is tweened to the target's middle and removed, and then the strike lands and five stars
 * fly up.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A rocket hits the target, which sees stars.
struct EffectImpactOnblast : Effect {
    static constexpr Kind Rocket = Kind("OnblastSheet", 236, 90).whole().leftEnd();
    static constexpr Kind Star = Kind("OnblastStarSheet", 58, 58).falls(0).moves([](Particle& p) {
        p.fall();
        // Flung with a vy of -9 to -5, a star keeps its full alpha while it climbs, and fades from
        // the top of its arc.
        if (p.vy >= 0) p.fade(0.05);
    });
    Hurt hurt{0xFF0000};

    Script play() override {
        // The start lies one caster width behind the caster, against the flight.
        Particle& rocket = put(Rocket, stage.front, caster.x - caster.width * way, target.middle().y);
        co_await tween(rocket.mirror(way > 0), 0.5, {.x = target.x}, {.ease = Ease::SineIn});
        remove(rocket);
        hurt.strike(1, 20);
        for (int i = 0; i < 5; ++i)
            put(Star, stage.front, target.spot())
                .scale(real(0.3, 1.1))
                .fling(whole(-5, 5), whole(-9, -5), 1, whole(-5, 5));
    }
};

static const Moves here{{"Onblast", cast<EffectImpactOnblast>}};

}  // namespace tamlings::battle
