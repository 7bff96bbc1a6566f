/*
 * Two jaws share bite(), which moves them by age alone: open, snap, spring back and fade. Only the
 * upper one reports a hit, and that starts the three explosions, which colour and shake the
 * target.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Electric jaws open beside the target, and snap shut.
struct EffectImpactJoltingjaws : Effect {
    // vx: the way it turns to open; vy: the way it moves to shut. The upper jaw strikes.
    static constexpr void bite(Particle& p) {
        // The turns cancel out: 9 times 5 opens to 45 degrees, 4 times 15 shuts to 15 beyond the
        // start, and 3 times 5 goes back to it.
        const int age = p.age;
        if (age <= 9) p.rotation += 5 * p.vx;
        if (age > 10 && age <= 14) {
            p.rotation -= 15 * p.vx;
            p.y += 3 * p.vy;
        }
        p.hit = age == 15 && p.vy > 0;
        if (age > 15 && age <= 18) {
            p.rotation += 5 * p.vx;
            p.y -= p.vy;
            p.fade(0.1);
        }
        if (age > 19) p.fade(0.1);
    }
    static constexpr Kind Top =
        Kind("JoltingjawsTopSheet", 256, 199).frames("0-2", 3).loops().corner(-10, -120).moves(bite);
    static constexpr Kind Bottom =
        Kind("JoltingjawsBottomSheet", 219, 191).frames("0-2", 3).loops().corner(-10, -80).moves(bite);
    static constexpr Kind Explosion = Kind("JoltingjawsExplosionSheet", 276, 276).frames("0-4", 3);
    Tint tint{0xFFFF00, 0.05};
    Shake shaken{target};
    // Starts with none, so nothing is due until the jaws have shut.
    Spawns explosions{0, 2};

    void begin() override {
        const float x = target.x - 150 * way, y = target.middle().y;
        // These are signs for bite(), not speeds; the lower jaw gets the opposite ones, so the two
        // mirror each other.
        put(Top, stage.front, x, y - 25).mirror(way < 0).fling(-way, 1, 0);
        put(Bottom, stage.front, x, y + 25).mirror(way < 0).fling(way, -1, 0);
    }
    void frame() override {
        onHit([&] { explosions.start(3); });
        if (explosions.due()) {
            put(Explosion, stage.front, target.spot());
            tint.alpha = 1;
            shaken.start(25);
        }
    }
};

static const Moves here{{"Joltingjaws", cast<EffectImpactJoltingjaws>}};

}  // namespace tamlings::battle
