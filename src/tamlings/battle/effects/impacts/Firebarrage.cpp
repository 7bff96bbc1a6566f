/*
 * Gives two moves their own missiles and bursts on top of Volley. The constructors hand it the
 * colour and the numbers. launch() sends off one missile, and burst() puts an explosion at the
 * point it is given.
 */
#include "tamlings/battle/effects/impacts/Volley.h"

namespace tamlings::battle {

// Eight fireballs.
struct EffectImpactFirebarrage : Volley {
    static constexpr Kind Ball = Kind("FirebarrageProjectileSheet", 250, 175)
                                     .frames("0-3", 3)
                                     .loops()
                                     .rightEnd()
                                     .fadesIn(0.2)
                                     .crosses();
    static constexpr Kind Explosion = Kind("FirebarrageExplosionSheet", 163, 240).frames("0-6", 2).foot();
    EffectImpactFirebarrage() : Volley(0xFF0000, 8, 5) {}
    // The last argument is drawn anew for each ball, so they need not travel alike.
    void launch() override { send(Ball, 50, whole(30, 39)); }
    void burst(Point at) override { put(Explosion, stage.front, at); }
};

// Eight flames, faster and faster.
struct EffectImpactFlameboost : Volley {
    static constexpr Kind Flame = Kind("FlameboostProjectileSheet", 97, 38)
                                      .frames("0-1", 3)
                                      .loops()
                                      .rightEnd()
                                      .fadesIn(0.2)
                                      .crosses(1.1);
    static constexpr Kind Burst =
        Kind("FlameboostExplosionSheet", 136, 135).foot().lives(30).moves([](Particle& p) {
            // The size changes on every third update: 0.2 at age 3, 0.6 at 15, 1 at 27. The point
            // in 30. matters, as whole-number division would give 0 up to age 29.
            if (p.age % 3) return;
            p.scale(0.1 + p.age / 30.);
            if (p.age > 15) p.fade(0.2);
        });
    EffectImpactFlameboost() : Volley(0xFFFF00, 8, 5) {}
    void launch() override { send(Flame, 50, whole(20, 39)); }
    // Matches what the formula gives at age 0, so the growth starts without a jump.
    void burst(Point at) override { put(Burst, stage.front, at).scale(0.1); }
};

static const Moves here{{"Firebarrage", cast<EffectImpactFirebarrage>},
                        {"Flameboost", cast<EffectImpactFlameboost>}};

}  // namespace tamlings::battle
