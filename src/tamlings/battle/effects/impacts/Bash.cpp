/*
 * Sends five strikes in a fan at the target's feet and then a larger one from straight above.
 * play() times them, and frame() answers their hits, with the shake kept for the last.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Five strikes fan in on the target's feet, and a larger one comes straight down.
struct EffectImpactBash : Effect {
    static constexpr Kind Strike =
        Kind("BashStrikeSheet", 267, 130).rightEnd().fadesIn(0.2).hits().moves([](Particle& p) {
            const double heading = p.rotation * M_PI / 180;
            // The step grows with age: 20 pixels at age 5, 40 at age 10.
            p.x += 4 * p.age * std::cos(heading);
            p.y += 4 * p.age * std::sin(heading);
            p.dead = p.y >= 0;
        });
    static constexpr Kind Print = Kind("BashImpactSheet", 209, 33).foot().fadesOut(0.2, 0);
    Tint tint{0xFFFFFF, 0.1};
    Shake shaken{target, {-5, 5}, {0, 2}};
    bool last = false;

    void strike(double from, double far, double size) {
        const double angle = from * M_PI / 180;
        // Turned by half a circle to head back at the feet: from 270 it starts 300 above and heads
        // at 90, straight down.
        put(Strike, target.outerFront, far * std::cos(angle), far * std::sin(angle)).scale(size).rotation =
            from - 180;
    }
    Script play() override {
        for (int i = 0; i < 5; ++i) {
            strike(235 + 17.5 * i, 250, 0.5);
            // The fifth needs about eleven steps for its 250 pixels, so sixteen frames let it land
            // before last is set.
            co_await frames(i < 4 ? 5 : 16);
        }
        last = true;
        strike(270, 300, 0.8);
    }
    void frame() override {
        onHit([&] {
            put(Print, target.outerFront).under().alpha = 0.8;
            tint.alpha = 0.8;
            if (last) shaken.startNow(21);
        });
    }
};

static const Moves here{{"Bash", cast<EffectImpactBash>, {.soundFrom = 150}}};

}  // namespace tamlings::battle
