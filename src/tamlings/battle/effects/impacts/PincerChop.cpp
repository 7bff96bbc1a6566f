/*
 * Overlapping tweens lift and swing the pincer, then bring it down while the target is squashed.
 * The target stays flat for 40 frames of the shake, and springs back as the pincer fades.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A large pincer swings back, and chops the target flat.
struct EffectImpactPincerChop : Effect {
    static constexpr Kind Pincer = Kind("PincerChopSheet", 294, 155).corner(-269, -77).unseen();
    static constexpr TweenHow swing{.ease = Ease::SineInOut}, down{.ease = Ease::StrongIn};
    Tint tint{0xFFFFFF, 0.05}, flash{stage.front, 0xFFFFFF, 0.05};
    Shake screen{{-10, 10}, {0, 10}};

    Script play() override {
        Particle& pincer = put(Pincer, target.outerFront, -170 * way, -83).mirror(way > 0);
        tween(pincer, 0.25, {.alpha = 1}, {.ease = Ease::Linear});
        tween(pincer, 0.3, {.rotation = 30 * way}, swing);
        co_await tween(pincer, 0.3, {.y = -216}, {.ease = Ease::SineIn});
        // Runs on past the awaited rise, from 0.3 to 0.9 seconds.
        tween(pincer, 0.6, {.rotation = -70 * way}, swing);
        co_await tween(pincer, 0.3, {.y = -350}, {.ease = Ease::SineOut});
        tween(pincer, 0.5, {.y = -120}, down);
        // Lets that swing finish at 0.9 before the next rotation starts; otherwise two tweens
        // would drive one value.
        co_await seconds(0.3);
        // The delay makes the squash run from 1.05 to 1.1 seconds, so it ends just as the pincer's
        // fall and turn do.
        tween(target, 0.05, {.scaleY = 0.4f * target.restY}, {.ease = Ease::Linear, .delay = 0.15});
        co_await tween(pincer, 0.2, {.rotation = 15 * way}, down);
        tint.alpha = flash.alpha = 0.8;
        screen.start(41);
        co_await frames(40);
        tween(pincer, 0.25, {.alpha = 0}, {.ease = Ease::Linear});
        co_await springBack(1, 0.25);
        remove(pincer);
    }
};

static const Moves here{{"PincerChop", cast<EffectImpactPincerChop>}};

}  // namespace tamlings::battle
