/*
 * Both effects send a head from the caster to the target with the same charge(), which speeds it
 * up on each step. The first waits for the hit, then throws eight stones and ends itself once they
 * and the red are gone. The second ignores hits and reacts while its head is near the target.
 */
#include "tamlings/battle/effects/impacts/Jolt.h"

namespace tamlings::battle {

// A head shoots into the target, ever faster, and breaks stones off it.
struct EffectImpactHeadbash : Effect {
    static void charge(Particle& p) {  // flies ever faster to its goal
        // Reaching the goal is both the hit and the end of the head, so stopAt() has to be called
        // when it is put.
        p.hit = p.dead = p.cross();
        // gravity acts sideways here and so carries the sign of way: with way 1, vx goes 15, 19,
        // 23.
        p.vx += p.gravity;
    }
    static constexpr Kind Head = Kind("HeadbashHeadSheet", 216, 184).moves(charge);
    static constexpr Kind Rock = Kind("HeadbashRockSheet", 42, 38).oneOf("0-4").moves([](Particle& p) {
        p.fall();
        // Stones stay solid while they rise and fade only once they fall.
        if (p.vy > 0) p.fade(0.05);
    });
    Tint tint{{0xFF0000, 0x660000}, 0.2};
    Shake screen{{-5, 5}, {0, 4}}, shaken{target};

    void begin() override {
        put(Head, stage.front, caster.x, target.middle().y)
            .mirror(way < 0)
            .stopAt(target.feet())
            .fling(15 * way, 0, 4 * way);
    }
    void frame() override {
        onHit([&] {
            tint.alpha = 1;
            if (!dark) screen.start(101);
            shaken.start(20);
            for (int i = 0; i < 8; ++i)
                put(Rock, stage.front, target.x + real(-50, 50), target.middle().y)
                    .fling(real(-5, 6), real(-9, -5), 0.8, 5 * sign())
                    .rotation = real(0, 360);
        });
        // The head from begin() keeps this false during the flight; afterwards both stones and
        // tint must be gone.
        over = particles.empty() && tint.alpha <= 0;
    }
};

// The caster's head flies right through the target.
struct EffectImpactHotheaded : Effect {
    static constexpr Kind Head =
        Kind("HotheadedSheet", 250, 176).frames("0-3", 3).loops().moves(EffectImpactHeadbash::charge);
    Tint tint{0xFF0000, 0.1}, flash{stage.front, 0xFFFFFF, 0.1};
    Shake shaken{target, {-3, 1}, {-3, 2}};
    bool near = false;

    void begin() override {
        put(Head, stage.front, caster.x - 25 * way, caster.middle().y)
            .mirror(way < 0)
            .stopAt(target.feet())
            .fling(15 * way, 0, 4 * way);
    }
    void frame() override {
        sweep([&](Particle& head) {
            // The head stays within 100 for several frames, each renewing the red and the shaking;
            // near lets the flash start only once.
            if (std::abs(head.x - target.x) >= 100) return;
            tint.alpha = 0.8;
            shaken.startNow(15);
            if (!near) flash.alpha = 0.8;
            near = true;
        });
    }
};

static const Moves here{{"Headbash", cast<EffectImpactHeadbash>},
                        {"Hotheaded", cast<EffectImpactHotheaded>, {.onSelf = cast<Jolt>}}};

}  // namespace tamlings::battle
