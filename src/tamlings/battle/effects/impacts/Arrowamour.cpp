/*
 * Sends one arrow from the stage edge on the caster's side to the target's middle. Its hit tints
 * and shakes the target, puts a burst and releases thirty hearts, which from then on are driven by
 * their own mover alone.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// An arrow flies in from the edge of the stage and bursts into thirty hearts.
struct EffectImpactArrowamour : Effect {
    static constexpr Kind Arrow =
        Kind("ArrowamourProjectileSheet", 320, 90).frames("0-2", 2).loops().rightEnd().flies(70);
    static constexpr Kind Burst = Kind("ArrowamourExplosionSheet", 250, 250).frames("0-4", 3);
    // They hardly scatter before they fall, and blink all the while.
    static constexpr Kind Heart = Kind("ArrowamourHeartSheet", 35, 30).oneOf("0-3").moves([](Particle& p) {
        // Hearts move only on even ages, so a tick is two steps of age.
        if (p.age % 2) return;
        const int tick = p.age / 2;
        p.color = ColorTransform::tint(0xFFFFFFFF, tick % 2 ? 0.6f : 0);
        if (tick == 10) {
            p.gravity = 1.5;
            p.spin = std::trunc(dice().real(-10, 10));
        }
        if (tick > 10) p.fade(0.05);
        // The push halves each tick: 5, 2.5, 1.25 and so on, close to nothing by tick 9. From tick
        // 10 it is 1, so the gravity and spin set above take over, and fading starts one tick
        // later.
        const float speed = tick < 10 ? 5 * std::pow(0.5f, tick) : 1;
        p.x += p.vx * speed;
        p.y += p.vy * speed;
        p.vy += p.gravity;
        p.rotation += p.spin;
    });
    Hurt hurt{0xFF0000, 0.2};

    void begin() override {
        put(Arrow, stage.front, -way * stage.width / 2, caster.y - 400).aim(target.middle());
    }
    void frame() override {
        onHit([&] {
            hurt.strike(0.8, 25);
            put(Burst, stage.front, target.middle());
            for (int i = 0; i < 30; ++i) {
                Particle& heart = put(Heart, stage.front, target.middle());
                heart.rotation = real(0, 360);
                heart.vx = real(-5, 5);
                heart.vy = real(-5, 5);
            }
        });
    }
};

static const Moves here{{"Arrowamour", cast<EffectImpactArrowamour>}};

}  // namespace tamlings::battle
