/*
 * Hangs two hammers up beside the target, swings them in and lets it spring back from the blow.
 * play() keeps the order by waiting, and the hammers' own moves turn their pictures once play()
 * has set their phase.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Two whammies swing down on the target from both sides.
struct EffectImpactWhammy : Effect {
    static constexpr Kind Whammy =
        Kind("WhammySheet", 76, 165).frames("0-7", 0).unseen().moves([](Particle& p) {
            // Until play() sets the phase, the picture stays at 2.
            if (p.phase == 0) return;  // phase: its age when it began to move
            // One picture in three frames at first, then one in each: moved 7 gives 2 steps, 8
            // gives 3, 9 gives 4.
            const int moved = p.age - int(p.phase), steps = moved < 8 ? moved / 3 : moved - 5;
            // 802 % 8 is 2, the starting picture, and the large number keeps the sum positive when
            // spin is -1: after 3 steps, 799 % 8 is 7.
            p.frame = (802 + int(p.spin) * steps) % 8;
        });
    static constexpr Kind Ground = Kind("GroundEffectSheet", 272, 57).frames("0-3", 2).corner(-136, 0);
    Tint tint{0xFFFFFF, 0.1};
    Shake shaken{target, {-4, 4}, {-4, 4}};

    Script play() override {
        const Point aim{0, -target.height / 4};
        Particle* both[2];
        for (int i = 0; i < 2; ++i) {
            const int side = i ? 1 : -1;
            Particle& p = put(Whammy, target.outerFront, 150 * side, -0.37 * stage.height);
            p.frame = 2;
            // The angle from the vertical towards the aim; 150 across and 150 down would give 45
            // degrees.
            p.rotation = side * std::atan2(150, std::abs(p.y - aim.y)) * 180 / float(M_PI);
            p.spin = side * -way;
            both[i] = &p;
            tween(p, 0.3, {.alpha = 0.7});
        }
        co_await seconds(0.3);
        for (Particle* p : both) {
            p->phase = p->age;
            // They meet at x 30 and -30, not in the middle.
            tween(*p, 0.7, {.x = p->x / 5, .y = aim.y, .alpha = 1}, {.ease = Ease::ExpoIn});
        }
        co_await seconds(0.7);
        for (Particle* p : both) remove(*p);
        tint.alpha = 0.8;
        shaken.start(10);
        put(Ground, target.outerFront);
        target.scaleX -= 0.2f;
        co_await tween(target, 0.3, {.scaleX = target.restX}, {.ease = Ease::Linear});
    }
};

static const Moves here{{"Whammy", cast<EffectImpactWhammy>}};

}  // namespace tamlings::battle
