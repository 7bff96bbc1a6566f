/*
 * Sends one projectile from the caster to the target, then sets off a short run of bursts there.
 * play() is the timeline: it launches the projectile, waits until it is gone and only then starts
 * the explosions counter, which frame() polls to place each burst and light up the stage. A
 * Details value picks pictures and sizes, so the second effect is just another set of them.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A claw of fire flies at the target, and explosions burst round it.
struct EffectImpactFlameclaw : Effect {
    template <int speed>
    static void arrive(Particle& p) {  // it is still seen at its goal
        // The old value of done is copied before fly() renews it, so the claw dies one call after
        // it arrives. With the two lines swapped it would die on arrival.
        p.dead = p.done;
        p.done = p.fly(speed);
    }
    static constexpr Kind Claw = Kind("FlameclawSheet", 449, 206).rightEnd().moves(arrive<35>);
    static constexpr Kind Explosion = Kind("FlameclawExplosionSheet", 146, 151).frames("0-2", 2);
    struct Details {
        // These are references, so a Kind given here must outlive the effect, as the static
        // constexpr ones do.
        const Kind &claw = Claw, &explosion = Explosion;
        double clawSize = 0.5, explosionSize = 2;
    };
    const Details its;
    Tint tint{0xFF0000, 0.1}, flash{stage.front, 0xFFFFFF, 0.1};
    Shake screen{{-5, 5}, {0, 5}};
    Spawns explosions{0, 3};

    explicit EffectImpactFlameclaw(const Details& details) : its(details) {}
    Script play() override {
        co_await frames(1);
        const Point to = target.middle();
        Particle& p = put(its.claw, stage.front, caster.middle()).scale(its.clawSize);
        p.aim(to).scaleY *= way;
        co_await gone(p);
        explosions.start(5);
    }
    void frame() override {
        sweep();
        if (explosions.due()) {
            put(its.explosion, target.outerFront, real(-50, 50), -target.height / 2 + real(-25, 25))
                .scale(its.explosionSize);
            tint.alpha = 0.6;
            flash.alpha = 0.8;
            screen.startNow(15);
        }
    }
};

// A hand, and small explosions.
struct EffectImpactHit : EffectImpactFlameclaw {
    static constexpr Kind Hand = Kind("HitHandSheet", 160, 109).rightEnd().moves(arrive<50>);
    static constexpr Kind Burst = Kind("HitExplosionSheet", 280, 264).frames("0-4", 3);
    EffectImpactHit()
        : EffectImpactFlameclaw({.claw = Hand, .explosion = Burst, .clawSize = 1, .explosionSize = 0.5}) {}
};

static const Moves here{{"Flameclaw", cast<EffectImpactFlameclaw>}, {"Hit", cast<EffectImpactHit>}};

}  // namespace tamlings::battle
