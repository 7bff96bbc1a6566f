/*
 * Splits the work between a coroutine, which moves the drill, and frame(), which puffs smoke from
 * wherever the drill is. They share the puffs counter: play() opens and closes it, and frame()
 * smokes and blinks only while it is open.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A drill goes down through the target, and smokes.
struct EffectImpactDrill : Effect {
    static constexpr Kind Drill = Kind("DrillSheet", 159, 180).frames("0,2,1", 2).loops().foot();
    static constexpr Kind Smoke = Kind("DrillSmokeSheet", 90, 90).fadesOut(0.05, 0).moves([](Particle& p) {
        p.fall();
        // Sideways speed loses a tenth a step, so 6 becomes 5.4 and then 4.86, while the puff
        // keeps growing.
        p.vx *= 0.9f;
        p.scale(p.scaleX + 0.1);
    });
    Tint tint{0xFFFFFF};
    Spawns puffs{0, 2};
    Ref<Particle> drill;

    Script play() override {
        tint.blinks(0.6);
        drill = &put(Drill, target.outerFront, 0, -2 * target.height);
        drill->alpha = 0;
        // Not awaited, so the drill fades in while it is already coming down.
        tween(*drill, 0.2, {.alpha = 1}, {.ease = Ease::Linear});
        co_await tween(*drill, 0.4, {.y = -target.height / 2}, {.ease = Ease::SineIn});
        // A count of -1 sets no end to the smoke; the line that sets left to 0 does. By now drill
        // is set, which frame() relies on.
        puffs.start(-1);
        co_await tween(*drill, 2, {.y = 0}, {.ease = Ease::Linear});
        // Must come before the drill is removed, since frame() reads its height for new puffs.
        puffs.left = 0;
        co_await tween(*drill, 0.5, {.alpha = 0});
        remove(*drill);
    }
    void frame() override {
        if (puffs.left) tint.blink();
        if (puffs.due())
            for (int i = 0; i < 2; ++i) {
                Particle& p = put(Smoke, target.outerFront, 0, drill->y).scale(real(0.3, 0.6));
                p.vx = real(-6, 6);
                p.vy = -3;
                p.spin = whole(-20, 20);
                p.alpha = 0.8;
                if (coin()) p.under();
            }
    }
};

static const Moves here{{"Drill", cast<EffectImpactDrill>, {.soundFrom = 150}}};

}  // namespace tamlings::battle
