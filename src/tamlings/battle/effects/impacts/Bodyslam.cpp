/*
 * Plays the whole move as one script: grab, lift, slam, squash, recovery. Arms and target share
 * target.container, so turning the container tips them together, while tweens on target move its
 * place. Awaited tweens set the pace; the others run beside them.
 */
#include "tamlings/battle/effects/impacts/Jolt.h"

namespace tamlings::battle {

// Two arms grab the target, carry it over the caster and slam it down on its head.
struct EffectImpactBodyslam : Effect {
    static constexpr Kind Arm =
        Kind("BodyslamArmSheet", 380, 210).frames("0-2", 3).holds().leftEnd().scenery();
    static constexpr Kind Explosion = Kind("BodyslamExplosionSheet", 878, 470).frames("0-2", 5);
    Shake screen{{-5, 5}, {-3, 3}};

    Script play() override {
        Particle& front = put(Arm, target.container, 0, 25).mirror(way > 0);
        Particle& back = put(Arm, target.container, -25 * way, -25).mirror(way > 0);
        // Place 0 puts this arm behind the target's picture, while the front arm stays before it.
        target.container.addAt(Ref(&back), 0);
        co_await until([&] { return back.done; });
        tween(target.container, 0.25, {.rotation = -90 * way});
        co_await tween(target, 0.25, {.x = caster.x, .y = caster.y - caster.height - 100});

        tween(target.container, 0.1, {.rotation = 0});
        // The flip goes with y 0: a picture 120 high spans -120 to 0 upright from y -120, and the
        // same span upside down from y 0. The last tween turns it back.
        target.picture.scaleY = -1;
        target.picture.y = 0;
        co_await tween(target, 0.1, {.x = target.homeX, .y = target.homeY});

        screen.start(30);
        put(Explosion, stage.front, target.x, target.y);
        tween(front, 0.25, {.alpha = 0});
        tween(back, 0.25, {.alpha = 0});
        co_await tween(target, 0.05, {.scaleY = 0.2f * target.restY});
        springBack(0.75, 1);
        co_await tween(target.picture, 0.2, {.y = -target.height, .scaleY = 1}, {.delay = 0.75});
        over = true;
    }
};

static const Moves here{{"Bodyslam", cast<EffectImpactBodyslam>, {.onSelf = cast<Jolt>}}};

}  // namespace tamlings::battle
