/*
 * Runs a timeline in play(): the dark falls and the ball swells for 0.8 seconds, the target shakes
 * for 90 frames, and then both fade away. Meanwhile frame() takes its cue from shaken.left, and
 * lets bolts fall and the caster hop while it is not zero.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A ball of lightning swells over the target in the dark, and strikes it while the caster hops about.
struct EffectImpactBallLightning : Effect {
    static constexpr Kind Ball = Kind("BalllightningSheet", 200, 200);
    static constexpr Kind Spark =
        Kind("BalllightningSheet", 200, 200).frames("1-6", 1).loops().hits("1,4").moves([](Particle& p) {
            if (p.age % 6 == 0) p.rotation = real(0, 360);
        });
    static constexpr Kind Strike = Kind("BalllightningStrikeSheet", 102, 538).frames("0-2", 2).foot();
    Tint tint{0xFFFFFF, 0.1}, flash{stage.front, 0xFFFFFF, 0.1}, night{stage.back, 0x000000};
    Shake screen{{-4, 4}, {0, 4}}, shaken{target, {-4, 4}, {-4, 4}};
    Spawns strikes{-1, 1};
    // Speed of the hop in pixels a frame; below zero the caster rises.
    float hop = 0;

    Script play() override {
        Particle& ball = put(Ball, target.outerFront, 0, -target.height / 2).scale(0);
        ball.alpha = 0.9;
        tween(night, 0.8, {.alpha = 0.7}, {.ease = Ease::Linear});
        co_await tween(ball, 0.8, {.scale = 1}, {.ease = Ease::StrongIn});
        Particle& spark = put(Spark, target.outerFront, ball.x, ball.y).under(1);
        screen.start(90);
        shaken.start(90);
        co_await frames(90);
        remove(spark);
        tween(night, 0.8, {.alpha = 0});
        co_await tween(ball, 0.8, {.scale = 0}, {.ease = Ease::StrongOut});
        remove(ball);
    }
    void frame() override {
        // Take-off lifts the caster by 10, then steps of -8.8, -7.6 and so on to -0.4 bring it
        // about 47 pixels above home after eight frames. From there it falls, and min() keeps it
        // from sinking below homeY. This branch comes first, so a hop is finished even when the
        // shake has ended.
        if (caster.y < caster.homeY)
            caster.y = std::min(caster.y + std::exchange(hop, hop + 1.2f), caster.homeY);
        else if (shaken.left) {
            caster.y -= 10;
            hop = -8.8;
        }
        if (shaken.left && strikes.due()) {
            // A new wait is drawn after each bolt, which makes the gaps uneven.
            strikes.wait = whole(2, 4);
            Particle& strike = put(Strike, target.outerFront, 0, -target.height / 2);
            strike.scaleY = real(1.5, 2);
            strike.rotation = whole(-40, 40);
            flash.alpha = 0.5;
        }
        onHit([&] { tint.alpha = 0.6; });
    }
};

static const Moves here{{"BallLightning", cast<EffectImpactBallLightning>, {.soundFrom = 200}}};

}  // namespace tamlings::battle
