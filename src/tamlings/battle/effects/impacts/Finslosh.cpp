/*
 * Runs a dance of small whips beside a stream of bubbles, and ends with one big whip. A small
 * whip's hit and a bubble's end both light the tint, and the finale waits for it to go out, so
 * bubbles can hold it back. Whips are put before the sweep, so that it counts the newest one too.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Small whips of water dance round the target while bubbles burst on it; then a big one rises.
struct EffectImpactFinslosh : Effect {
    static constexpr Kind Whip = Kind("FinsloshWhipSheet", 307, 312).frames("0-7", 2).hits(5).foot();
    // Equal to Whip in its values but a constant of its own, as is() has to tell the finale from
    // the dance.
    static constexpr Kind BigWhip = Whip;
    static constexpr Kind Bubble = Kind("FinsloshBubbleSheet", 82, 82).fadesIn(0.2).rises();
    static constexpr Kind Splash = Kind("FinsloshSplashSheet", 135, 113).frames("0-2", 3);
    Tint tint{0x33CC66, 0.2}, flash{stage.front, 0xFFFFFF, 0.05};
    Spawns whips{21, 2}, bubbles{20, 3};
    bool dancing = true;

    void frame() override {
        if (whips.due()) {
            // There are eight places round an ellipse: when left is 10, 10 % 8 is 2, a quarter
            // turn, so x is 0 and y is 10.
            const double angle = whips.left % 8 * M_PI / 4, y = 15 * std::sin(angle) - 5;
            put(Whip, target.around(y), 90 * std::cos(angle), y).scale(0.5);
        }
        bool small = false;
        sweep([&](Particle& p) {
            small = small || (p.is(Whip) && !p.dead);
            if (p.hit && p.is(Whip)) tint.alpha = 0.5;
            if (p.hit && p.is(BigWhip)) flash.alpha = 0.9;
            if (!p.dead || !p.is(Bubble)) return;
            tint.alpha = 0.6;
            put(Splash, target.front, p.at()).scale(1.25);
        });
        if (bubbles.due()) {
            Particle& p = put(Bubble, target.front, real(-100, 100)).scale(real(0.5, 1));
            p.fling(0, -real(6, 8), 0).wave = 3 * sign();
            p.goal.y = whole(-199, -50);
        }
        // The other conditions can hold again later, so dancing makes sure that the big whip comes
        // once.
        if (dancing && !whips.left && !small && tint.alpha <= 0) {
            dancing = false;
            tint.fades = 0.1;
            put(BigWhip, target.outerFront, 0, 10);
        }
    }
};

static const Moves here{{"Finslosh", cast<EffectImpactFinslosh>, {.soundFrom = 100}}};

}  // namespace tamlings::battle
