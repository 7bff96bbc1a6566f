/*
 * The puddle's hits drive everything. Its first one brings the claw and the later ones bring
 * bubbles, all through the same handler, which tells the particles apart by kind. A bubble's own
 * hit leaves a splash, and the claw's hit squeezes the target.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A claw rises out of a puddle and squeezes the target.
struct EffectImpactSnappingclaw : Effect {
    static constexpr Kind Puddle = Kind("SnappingclawPuddleSheet", 241, 120)
                                       .frames("0-10,5-10*3,11-16", 3)
                                       .hits("4-10,12-16,18-22,24-28");
    static constexpr Kind Bubble = Kind("SnappingclawBubbleSheet", 40, 40).fadesIn(0.2).rises();
    static constexpr Kind Splash = Kind("SnappingclawSplashSheet", 77, 78).frames("0-1", 3);
    static constexpr Kind Claw = Kind("SnappingclawClampSheet", 259, 187)
                                     .frames("0-3", 4, 15)
                                     .hits(2)
                                     .fadesOut(0.1, 27)
                                     .corner(-119, -177)
                                     .moves([](Particle& p) {
                                         // From 94 it climbs 10 a tick: 84 at age 1, -6 at age 10,
                                         // and at age 11 it stops at -10 instead of -16.
                                         if (p.age < 12) p.slide.y = std::max(94 - 10 * p.age, -10);
                                     });
    Tint flash{stage.front, 0xFFFFFF, 0.5};
    Shake screen;

    void begin() override { put(Puddle, stage.front, target.x, target.y + 10); }
    void frame() override {
        onHit([&](Particle& p) {
            if (p.is(Bubble)) {
                put(Splash, stage.front, p.at()).scale(1.25);
            } else if (p.is(Claw)) {
                flash.alpha = 1;
                screen.start(20);
                target.scaleX = 0.2;
                // The squeeze is instant; the way back to the resting width starts 1.5 seconds
                // later.
                tween(target, 0.5, {.scaleX = target.restX}, {.ease = Ease::ElasticOut, .delay = 1.5});
            } else if (p.frame == 4) {
                // Frame 4 is the puddle's first hit and comes only once, so there is one claw. It
                // goes in at the puddle's index, to lie under it, and starts at 94 to match its
                // kind's movement.
                put(Claw, stage.front, target.x, target.y + 10).under(stage.front.indexOf(&p)).slide.y = 94;
            } else {
                Particle& bubble = put(Bubble, stage.front, target.x + real(-100, 100), target.y);
                bubble.scale(real(0.5, 1.1)).fling(0, -real(10, 13), 0).wave = 3 * sign();
                bubble.goal.y = target.y - real(50, 200);
            }
        });
    }
};

static const Moves here{{"Snappingclaw", cast<EffectImpactSnappingclaw>}};

}  // namespace tamlings::battle
