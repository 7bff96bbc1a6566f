/*
 * Sends clouds across the target one at a time, starting on the side they come from and drifting
 * through. Every hit a cloud reports goes to strike(), and size() is asked for each new cloud. The
 * second effect keeps this whole course, passing its own Details and overriding those two methods.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Ghostly clouds drift through the target.
struct EffectImpactHauntingbreeze : Effect {
    static void drift(Particle& p) {
        p.x += p.vx;
        // vy is no speed here: it is only handed to bob(), while vx alone carries the cloud
        // forward.
        p.bob(p.vy);
    }
    static constexpr Kind Ghost =
        Kind("HauntingbreezeSheet", 87, 120).fadesIn(0.2).fadesOut(0.2, 45).hits().moves(drift);
    struct Details {
        const Kind& cloud = Ghost;
        int count = 15, every = 3;
        double fades = 0.05;  // of the tint
    };
    // Must stay above hurt and clouds, whose initialisers read it: members are built in the order
    // they are declared.
    const Details its;
    Hurt hurt{0xFFFFFF, its.fades};
    Shake screen;
    Spawns clouds{its.count, its.every};

    explicit EffectImpactHauntingbreeze(const Details& details) : its(details) {}
    virtual double size() const { return 1; }
    virtual void strike() { hurt.strike(0.8, 15); }
    void frame() override {
        onHit([&] { strike(); });
        if (clouds.due())
            put(its.cloud, stage.front, target.x - 300 * way, target.y - real(0, target.height))
                .scale(size())
                .fling(real(7, 12) * way, whole(2, 3), 0)
                .phase = real(0, 1);
    }
};

// Small puffs, which also shake the stage.
struct EffectImpactDeadlydraft : EffectImpactHauntingbreeze {
    static constexpr Kind Puff =
        Kind("DeadlydraftSheet", 150, 268).fadesIn(0.2).fadesOut(0.2, 45).hits().moves(drift);
    EffectImpactDeadlydraft()
        : EffectImpactHauntingbreeze({.cloud = Puff, .count = 10, .every = 4, .fades = 0.04}) {}
    double size() const override { return real(0.3, 0.7); }
    void strike() override {
        hurt.strike(0.6, 20);
        screen.start(15);
    }
};

static const Moves here{{"Hauntingbreeze", cast<EffectImpactHauntingbreeze>},
                        {"Deadlydraft", cast<EffectImpactDeadlydraft>}};

}  // namespace tamlings::battle
