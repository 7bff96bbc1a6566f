/*
 * Two jaws share one movement function, which steers them by age and reports a single hit for the
 * pair. The base answers that hit with a strike and rocks. The electric variant swaps the pictures
 * and replaces frame(), so its hit starts a series of explosions instead, each with its own
 * strike.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Giant jaws open beside the target, bite it and spit out rocks.
struct EffectImpactColossalbite : Effect {
    // Counted from age 1, the jaw opens by 9 * 5 = 45 degrees, snaps shut by 4 * 15 = 60 and
    // springs back by 3 * 5 = 15, which brings it to the angle it began with. It closes by 12 and
    // gives back 3, so it ends 9 nearer to the other jaw.
    static void bite(Particle& p) {  // vy: 1 for the upper jaw, -1 for the lower; spin: the way it turns
        float turn = 0, down = 0;
        if (p.age < 10) {
            turn = -5;
        } else if (p.age > 10 && p.age < 15) {
            turn = 15;
            down = 3;
        } else if (p.age > 15 && p.age < 19) {
            turn = -5;
            down = -1;
        }
        p.rotation += turn * p.spin;
        p.y += down * p.vy;
        // Set anew at each age, so it holds for one frame. The lower jaw has vy -1 and never
        // reports, or the pair would strike twice.
        p.hit = p.age == 15 && p.vy > 0;
        // Ten steps of 0.1, at ages 16 to 18 and 20 to 26, take a full alpha to 0 just before the
        // life of 27 ends.
        if (p.age > 15 && p.age != 19) p.alpha = std::max(exact(p.alpha - 0.1), 0.f);
    }
    static constexpr Kind Upper = Kind("ColossalbiteTopSheet", 256, 199)
                                      .frames("0-2", 3)
                                      .loops()
                                      .corner(-10, -120)
                                      .moves(bite)
                                      .lives(27);
    static constexpr Kind Lower = Kind("ColossalbiteBottomSheet", 219, 191)
                                      .frames("0-2", 3)
                                      .loops()
                                      .corner(-10, -80)
                                      .moves(bite)
                                      .lives(27);
    static constexpr Kind Rock = Kind("ColossalbiteRocksSheet", 66, 51).oneOf("0-7").fadesIn(0.2).falls(0);
    // References again to static kinds, which have to outlive the effect.
    const Kind &upper, &lower;
    Hurt hurt;

    explicit EffectImpactColossalbite(const Kind& upper = Upper, const Kind& lower = Lower,
                                      Shade colour = 0xCC6633)
        : upper(upper), lower(lower), hurt(colour) {}
    void begin() override {
        // The upper jaw starts 25 above the target's middle and the lower one 25 below. The sign
        // in vy makes them close on each other, and the spin also follows the side of the fight.
        for (const int side : {1, -1})
            put(side > 0 ? upper : lower, stage.front, target.x - 150 * way, target.middle().y - 25 * side)
                .mirror(way < 0)
                .fling(0, side, 0, side * way);
    }
    void frame() override {
        onHit([&] {
            hurt.strike();
            for (int i = 0; i < 10; ++i)
                put(Rock, stage.front, target.middle())
                    .fling(real(-10, 10), real(-15, -5), 0.8, whole(2, 6) * sign());
        });
    }
};

// Electric jaws, which set off three explosions.
struct EffectImpactJoltingjaws : EffectImpactColossalbite {
    // A copy of the base kind with another sheet: size, corner, movement and life stay, so the new
    // sheet must have the same layout.
    static constexpr Kind Top = Kind(Upper).of("JoltingjawsTopSheet");
    static constexpr Kind Bottom = Kind(Lower).of("JoltingjawsBottomSheet");
    static constexpr Kind Explosion = Kind("JoltingjawsExplosionSheet", 276, 276).frames("0-4", 3);
    // Starts with nothing left to spawn, so no explosion is due before the bite.
    Spawns explosions{0, 2};

    EffectImpactJoltingjaws() : EffectImpactColossalbite(Top, Bottom, 0xFFFF00) {}
    void frame() override {
        onHit([&] { explosions.start(3); });
        if (!explosions.due()) return;
        put(Explosion, stage.front, target.spot());
        hurt.strike();
    }
};

static const Moves here{{"Colossalbite", cast<EffectImpactColossalbite>},
                        {"Joltingjaws", cast<EffectImpactJoltingjaws>}};

}  // namespace tamlings::battle
