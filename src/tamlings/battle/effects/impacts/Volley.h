// Base for moves in which things fly straight across the stage, one after another, each to another point of
// the target. The last one lights up the screen.
#pragma once
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

struct Volley : Effect {
    Tint tint, flash{stage.front, 0xFFFFFF};
    Shake screen, shaken{target};
    Countdown held;  // how long the flash stays before it fades
    Spawns shots;
    int coming;

    Volley(Shade colour, int count, int every) : tint(colour, 0.05), shots(count, every), coming(count) {}
    virtual void launch() = 0;  // puts something that crosses()
    virtual void burst(Point) {}
    void frame() override {
        if (!held.left || held.step()) flash.fade(0.2);
        onHit([&](Particle& p) {
            --coming;
            if (coming == 0) {
                flash.alpha = 1;
                held.start(5);
                screen.start(35);
            }
            tint.alpha = 0.6;
            shaken.start(15);
            burst({p.x, p.y});
        });
        if (shots.due()) launch();
    }
};

}  // namespace tamlings::battle
