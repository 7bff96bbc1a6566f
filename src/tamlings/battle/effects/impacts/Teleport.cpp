/*
 * Two effects share Spill, which bursts twelve bouncing icons out of the target. Teleport is a
 * timed script: it hides the caster, plays its spirals one after another, then lets the icons, the
 * strikes and the caster's return run side by side. Superpower works from frame instead, placing
 * explosions along the line from caster to target, one of which carries the hit.
 */
#include "core/console/Console.h"
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Twelve icons of four kinds burst out of the target, and bounce on the ground.
struct Spill : Effect {
    static void bounce(Particle& p) {
        if (!p.done && p.land()) {
            // Takes gravity out of the speed, reverses 0.4 of it and puts gravity back: landing at
            // 11 with a gravity of 1 gives -4, then -3. A rebound under 1.1 ends the bouncing, and
            // the icon fades from then on.
            p.vy = -0.4f * (p.vy - p.gravity);
            p.done = std::abs(p.vy) < 1.1f;
            p.vy += p.gravity;
        }
        if (p.done) p.fade(0.05);
    }
    void spill(const Kind& icons) {
        for (int i = 0; i < 12; ++i) {
            const bool near = whole(0, 2);
            Particle& p = put(icons, near ? stage.front : stage.back, target.x,
                              target.y - std::floor(target.height / 2));
            // Three icons of each kind: i = 0 to 2 shows frame 0, and 9 to 11 shows frame 3.
            p.frame = i / 3;
            p.fling(real(-4, 5), real(-15, -5), 1).goal.y =
                std::trunc(target.y + (near ? real(0, 75) : real(-75, 1)));
        }
    }
};

// The caster vanishes into a spiral; three others open at the target, and it is back.
struct EffectImpactTeleport : Spill {
    static constexpr Kind Opens = Kind("TeleportSheet", 420, 420).frames("0-10", 2);
    static constexpr Kind Closes = Kind("TeleportSheet", 420, 420).frames("10-0", 2);
    static constexpr Kind Back = Kind("TeleportSheet", 420, 420).frames("0-4", 2);
    static constexpr Kind Icon = Kind("TeleportIconsSheet", 50, 50).frames("0-3", 0).moves(bounce);
    Hurt hurt{0x33CCFF};
    Tint flash{stage.front, 0xFFFFFF, 0.4};
    Shake screen;

    Wait<> spiral(const Kind& kind, Container& layer, double x, double y) {
        return gone(put(kind, layer, x, y).mirror(way > 0));
    }
    Script appear() {
        co_await spiral(Back, caster.front, -25 * way, -85);
        flash.alpha = 1;
        screen.start(20);
        // play hides the caster at its start, and this line alone shows it again.
        caster.container.alpha = 1;
    }
    Script play() override {
        caster.container.alpha = 0;
        co_await spiral(Closes, caster.front, -25 * way, -85);
        for (int i = 0; i < 3; ++i) {
            flash.alpha = 1;
            screen.start(20);
            co_await spiral(Opens, stage.front, target.x, target.y - target.height / 2);
        }
        flash.alpha = 1;
        screen.start(20);
        // Held but not awaited, so the caster returns while the icons spill and the three strikes
        // fall.
        Script back = appear();
        spill(Icon);
        for (int i = 0; i < 3; ++i) {
            hurt.strike();
            co_await frames(6);
        }
    }
};

// Six explosions run from the caster through the target; the one that hits it knocks the icons out of it.
struct EffectImpactSuperpower : Spill {
    static constexpr Kind Explosion = Kind("SuperpowerSheet", 357, 411).frames("0-7", 2).foot();
    static constexpr Kind Hit = Kind(Explosion).hits(2);
    static constexpr Kind Icon = Kind("SuperpowerIconsSheet", 50, 50).frames("0-3", 0).moves(bounce);
    Blow blow{0xFF0000};
    Spawns explosions{6, 6};
    const float far = target.x - caster.x;

    void frame() override {
        onHit([&] {
            blow.strike();
            spill(Icon);
        });
        if (explosions.due()) {
            // n runs from 1 to 6, in quarters of the distance. With far = 400 the explosions stand
            // at 100, 200, 300, 400, 500 and 600, so the fourth is on the target and must be the
            // one that hits.
            const int n = 6 - explosions.left;
            const double ahead = far * 0.25 * n;
            core::Console::log(ahead);
            put(n == 4 ? Hit : Explosion, stage.front, caster.x + ahead, target.y + 100);
        }
    }
};

static const Moves here{{"Superpower", cast<EffectImpactSuperpower>},
                        {"Teleport", cast<EffectImpactTeleport>}};

}  // namespace tamlings::battle
