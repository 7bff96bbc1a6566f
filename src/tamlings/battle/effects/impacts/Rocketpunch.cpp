/*
 * A single script waits for the rocket to arrive, then starts the tint, the shake, the stars and
 * the smack side by side, and ends with the rocket's fade.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A fist shoots at the target like a rocket, and stars fly.
struct EffectImpactRocketpunch : Effect {
    static constexpr Kind Rocket = Kind("RocketPunchSheet", 262, 96).whole().leftEnd();
    static constexpr Kind Smack = Kind("RocketPunchSmackSheet", 199, 153).frames("0-4", 3);
    static constexpr Kind Star = Kind("RocketPunchStarSheet", 58, 58);
    Tint tint{0xFF0000};
    Shake shaken{target, {-15, 14}, {-2, 2}};

    Script play() override {
        const Point middle = target.middle();
        // It starts 393 from the stage's centre line, on the side way points from, and flies
        // level, since only x is tweened.
        Particle& rocket = put(Rocket, stage.front, -393 * way, middle.y).mirror(way > 0);
        co_await tween(rocket, 0.3, {.x = target.x}, {.ease = Ease::SineIn});
        tint.alpha = 0.8;
        // Not awaited, so the stars and the smack come at the moment of the strike.
        tween(tint, 0.5, {.alpha = 0}, {.ease = Ease::SineIn});
        shaken.start(20);
        for (int i = 0; i < 5; ++i)
            flyOff(put(Star, stage.front, target.x + real(-50, 50), middle.y + real(-25, 25)));
        put(Smack, target.front, 0, -0.75 * target.height);
        co_await tween(rocket, 0.5, {.alpha = 0});
        // Alpha 0 only hides the rocket; this ends it.
        rocket.dead = true;
    }
};

static const Moves here{{"Rocketpunch", cast<EffectImpactRocketpunch>}};

}  // namespace tamlings::battle
