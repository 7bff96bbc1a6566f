/*
 * Sends stars and puffs of smoke out from the upper part of the target, and keeps it trembling and
 * blinking red while they last. The particles drive the rest: frame() clears out the dead ones
 * first, then renews the shake if one is left, and the blinking follows the shake.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Stars and smoke come out of the target's head while it trembles, red with rage.
struct EffectImpactFreakout : Effect {
    static constexpr Kind Star = Kind("FreakoutStarSheet", 58, 58).lives(30);
    static constexpr Kind Smoke =
        Kind("FreakoutSmokeSheet", 67, 67).frames("0-9", 3).loops().fadesOut(0.1, 20).moves([](Particle& p) {
            // The jitter is measured from home, not from the last position, so the smoke trembles
            // without wandering off.
            p.x = p.home.x + real(-10, 10);
            p.y = p.home.y + real(-10, 10);
        });
    Tint tint{0xFF0000};
    Shake shaken{target, {-3, 1}, {-3, 2}};
    Spawns stars{10, 3}, puffs{15, 2};

    void begin() override { tint.blinks(0.8); }
    void frame() override {
        sweep();
        if (stars.due()) {
            Particle& star = put(Star, target.outerFront, whole(-50, 50), -0.75 * target.height);
            tween(star, 1,
                  {.x = star.x + whole(-100, 100),
                   .y = star.y - whole(50, 200),
                   .scale = 3,
                   .rotation = float(whole(-50, 50)),
                   .alpha = 0});
        }
        if (puffs.due())
            put(Smoke, target.outerFront, whole(-50, 50), whole(-50, 50) - target.height / 2).scale(1.5);
        // The shake is renewed before it is read below, so the blinking runs on for a little after
        // the last particle has gone.
        if (!particles.empty()) shaken.startNow(10);
        if (shaken.left) tint.blink();
    }
};

static const Moves here{{"Freakout", cast<EffectImpactFreakout>}};

}  // namespace tamlings::battle
