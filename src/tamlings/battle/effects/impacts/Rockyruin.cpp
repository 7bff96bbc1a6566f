/*
 * The script follows the rock's height to time the squash, while frame() waits for the landing to
 * start the tremble and throw up stones. Both work on the same rock, which the script marks dead
 * at the end.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A great rock drops on the target and squashes it flat.
struct EffectImpactRockyruin : Effect {
    static constexpr Kind Rock = Kind("RockyruinlargeSheet", 148, 129).foot().moves([](Particle& p) {
        if (p.done) return;
        // The check comes before the fall, so the rock may sink past its goal for a frame before
        // it is set back on it.
        p.hit = p.done = p.y >= p.goal.y;
        if (p.done)
            p.y = p.goal.y;
        else
            p.fall();
    });
    static constexpr Kind Stone = Kind("RockyruinsmallSheet", 61, 45).oneOf("0-1").falls(0);
    Tint tint{0xFF0000, 0.02};
    Countdown trembles;

    Script play() override {
        Particle& rock = drop(Rock, target.feet()).fling(0, 25, 2);
        // The squash starts when the rock reaches the top of the target, not the ground.
        co_await until([&] { return rock.y >= target.y - target.height; });
        tint.alpha = 1;
        co_await tween(target, 0.25, {.scaleY = 0.1});
        tween(rock, 0.25, {.alpha = 0}, {.delay = 0.5});
        co_await springBack(0.5, 0.75);
        rock.dead = true;
    }
    void frame() override {
        trembles.step();
        sweep([&](Particle& p) {
            if (p.is(Rock) && trembles.left) {
                // Offsets are taken from the goal, not the last place, so the rock cannot wander
                // off.
                p.x = p.goal.x + whole(-8, 7);
                p.y = p.goal.y + whole(-5, 4);
            }
            if (!p.hit) return;
            trembles.start(10);
            for (int i = 0; i < 3; ++i)
                put(Stone, stage.front, target.x + real(-100, 100), target.y)
                    .fling(real(-4, 4), real(-10, -5), 1, std::trunc(real(-10, 10)))
                    .rotation = real(0, 360);
        });
    }
};

static const Moves here{{"Rockyruin", cast<EffectImpactRockyruin>}};

}  // namespace tamlings::battle
