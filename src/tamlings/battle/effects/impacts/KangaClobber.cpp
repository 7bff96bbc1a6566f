/*
 * The first three effects put strikes on a circle round the target's middle and let run() drive
 * them inwards and on through it. They share from() for the placing and frame() for the hits, and
 * differ in their Details and in launch(). The last stands apart: its kicks are aimed from above
 * and fly at a steady pace, with pictures and bursts of its own.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Twenty strikes, from the left and from the right, run through the target.
struct EffectImpactKangaClobber : Effect {
    static void run(Particle& p) {  // flies ever faster; phase: its goal
        // The step grows with age: 10, 15, 20 at ages 1, 2, 3. phase is a direction in radians, so
        // a strike doesn't stop at the middle but runs until its life ends.
        const double by = 5 + 5 * p.age;
        p.x += by * std::cos(p.phase);
        p.y += by * std::sin(p.phase);
    }
    static constexpr Kind Strike = Kind("KangaClobberStrikeSheet", 210, 77)
                                       .frames("0-3", 2)
                                       .loops()
                                       .rightEnd()
                                       .fadesIn(0.1)
                                       .lives(12)
                                       .hits()
                                       .moves(run);
    static constexpr Kind Blast = Kind("KangaClobberBlastSheet", 131, 130).grows(0.1).fadesOut(0.1, 0);
    struct Details {
        // References, so the kinds passed in must outlive the effect; those used here are static.
        const Kind &strike = Strike, &blast = Blast;
        int count = 20, every = 3;
    };
    // Stays above strikes, which takes its count and pace from it.
    const Details its;
    Tint tint{0xFFFFFF, 0.1};
    Shake shaken{target, {-2, 2}, {-2, 2}};
    Spawns strikes{its.count, its.every};

    explicit EffectImpactKangaClobber(const Details& details) : its(details) {}
    Particle& from(double degrees, double far) {
        const double angle = degrees * M_PI / 180;
        Particle& p = put(its.strike, target.outerFront, far * std::cos(angle),
                          far * std::sin(angle) - target.height / 2);
        // Half a turn on from the starting angle, so it points back to the middle. At 180 degrees
        // and 400 away, the strike starts at x -400, heads right, and has rotation 0.
        p.phase = angle + M_PI;
        p.rotation = degrees - 180;
        return p;
    }
    virtual void launch() {
        // The first of twenty finds 19 left and comes from the left, at 180 to 210 degrees; the
        // next gets 150 more, 330 to 360, and comes from the right. Both start level with the
        // middle or above it.
        const bool right = strikes.left % 2 == 0;
        // A strike from the right is turned by nearly half a circle, which would leave it upside
        // down; the negative height sets it upright.
        from(real(180, 210) + 150 * right, whole(380, 439)).scaleY = right ? -1 : 1;
    }
    void frame() override {
        if (strikes.due()) launch();
        onHit([&](Particle& p) {
            put(its.blast, target.outerFront, p.at()).scale(0.5);
            tint.alpha = 0.8;
            shaken.start(10);
        });
    }
};

// Thirty fireballs from all around.
struct EffectImpactFireballs : EffectImpactKangaClobber {
    static constexpr Kind Ball =
        Kind("FireballsStrikeSheet", 97, 38).rightEnd().fadesIn(0.1).lives(12).hits().moves(run);
    static constexpr Kind Burst = Kind("FireballsBlastSheet", 136, 135).grows(0.1).fadesOut(0.1, 0);
    EffectImpactFireballs()
        : EffectImpactKangaClobber({.strike = Ball, .blast = Burst, .count = 30, .every = 2}) {}
    // Any angle will do here, so no flipping by side; the distance is fixed.
    void launch() override { from(real(0, 360), 400).scale(real(0.8, 1)); }
};

// Strikes from all around.
struct EffectImpactOverwhelm : EffectImpactKangaClobber {
    static constexpr Kind Slash =
        Kind("OverwhelmStrikeSheet", 214, 197).corner(-214, -197).fadesIn(0.1).lives(12).hits().moves(run);
    static constexpr Kind Burst = Kind("OverwhelmBlastSheet", 98, 98).grows(0.1).fadesOut(0.1, 0);
    EffectImpactOverwhelm()
        : EffectImpactKangaClobber({.strike = Slash, .blast = Burst, .count = 30, .every = 2}) {}
    // The picture is held by its lower right corner, so its tip points down at a slant; taking 45
    // degrees off lays it along the path. from() has to set the rotation first.
    void launch() override { from(real(0, 360), 400).scale(real(0.8, 1)).rotation -= 45; }
};

// Fifteen kicks come down on the target from a half circle as wide as the stage.
struct EffectImpactDarkKangaClobber : Effect {
    static constexpr Kind Kicks[] = {
        Kind("KangaClobberProjectile1Sheet", 200, 65).frames("0-3", 3).loops().rightEnd().flies(30),
        Kind("KangaClobberProjectile2Sheet", 200, 80).frames("0-3", 3).loops().rightEnd().flies(30)};
    static constexpr Kind Burst = Kind("KangaClobberExplosionSheet", 200, 199).grows(0.05).fadesOut(0.05, 0);
    Tint tint{0x660000, 0.1};
    Shake shaken{target, {-3, 1}, {-3, 2}};
    Spawns kicks{15, 4};

    void frame() override {
        onHit([&] {
            tint.alpha = 1;
            shaken.start(20);
            put(Burst, stage.front, target.spot()).scale(0.3);
        });
        // The first kick finds 14 left and takes the first picture; after that the two alternate.
        if (kicks.due()) put(Kicks[kicks.left % 2], stage.front, fromSky()).aim(target.middle());
    }
};

static const Moves here{
    {"KangaClobber", cast<EffectImpactKangaClobber>},
    {"Fireballs", cast<EffectImpactFireballs>},
    {"Overwhelm", cast<EffectImpactOverwhelm>},
    {"DarkKangaClobber", cast<EffectImpactDarkKangaClobber>},
};

}  // namespace tamlings::battle
