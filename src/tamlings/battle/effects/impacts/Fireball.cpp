/*
 * Starts the whirl, the shot and the recoil together, and then waits for the ball's hit to light
 * the tint and put the explosion.
 */
#include "core/console/Console.h"
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// The caster quivers in a whirl of fire, and shoots a fireball.
struct EffectImpactFireball : Effect {
    static constexpr Kind Whirl =
        Kind("FireballSwirlSheet", 139, 132).fadesOut(0.2, 26).moves([](Particle& p) { p.rotation += 20; });
    static constexpr Kind Ball =
        Kind("FireballSheet", 182, 89).frames("0-3", 2, 3).loops().rightEnd().flies(40);
    static constexpr Kind Explosion = Kind("FireballExplosionSheet", 146, 151).frames("0-2", 2);
    Tint tint{0xFF0000, 0.2};
    Shake recoil{caster, {-10, 9}, {0, 0}};

    void begin() override {
        put(Whirl, stage.front, caster.middle());
        // Picks a point between feet and head: with a height of 200 and a draw of 0.5, it is 100
        // above the feet. The casts are needed because braces do not narrow a double to a float.
        shoot(Ball, target.feet() + Point{float(real(-20, 20)), -target.height * float(real(0, 1))});
        recoil.start(15);
    }
    void frame() override {
        sweep([&](Particle& p) {
            if (p.dead && p.is(Explosion)) core::Console::log("explosion dead");
            if (!p.hit) return;
            core::Console::log("projectile dead");
            tint.alpha = 0.8;
            put(Explosion, stage.front, p.at());
        });
    }
};

static const Moves here{{"Fireball", cast<EffectImpactFireball>}};

}  // namespace tamlings::battle
