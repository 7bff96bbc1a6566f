#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A puddle spreads under the target, and bubbles rise from it and pop.
struct EffectImpactBubbletrouble : Effect {
    static constexpr Kind Puddle = Kind("BubbletroublePuddleSheet", 241, 120).frames("0-16", 4);
    static constexpr Kind Bubble =
        Kind("BubbletroubleBubbleSheet", 40, 40).fadesIn(0.2).moves([](Particle& p) {  // vx: where it pops
            p.y += p.vy;
            p.sway(p.wave);
            p.dead = p.y < p.vx;
        });
    static constexpr Kind Splash = Kind("BubbletroubleSplashSheet", 77, 78).frames("0-1", 3);
    Tint tint{0x00CCFF, 0x003366}, flash{stage.front, 0xFFFFFF};
    Shake screen;
    Spawns bubbles{15, 2, 6};

    Script play() override {
        put(Puddle, target.outerFront, 0, 10);
        return {};
    }
    void frame() override {
        tint.fade(0.1);
        flash.fade(0.5);
        screen.step();
        sweep([&](Particle& p) {
            if (!p.dead || !p.is(Bubble)) return;
            put(Splash, target.front, std::trunc(p.x), std::trunc(p.y)).scale(1.25);
            flash.alpha = 1;
            tint.alpha = 0.6;
            screen.start(20);
        });
        if (bubbles.due())
            put(Bubble, target.front, real(-100, 100))
                .scale(real(0.5, 1))
                .fling(whole(-199, -50), -real(10, 13))
                .wave = 3 * sign();
    }
};

static const Moves here{
    {"Bubbletrouble", cast<EffectImpactBubbletrouble>},
    {"Darkbubbletrouble", cast<EffectImpactBubbletrouble>},
};

}  // namespace tamlings::battle
