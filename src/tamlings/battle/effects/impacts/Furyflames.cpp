/*
 * Each time claws comes due, a falling sprite is dropped at a spot on the target, and each hit
 * strikes the blow and calls burst where the particle is. Reapingflame reuses that loop,
 * overriding claw and burst to swap the art.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Claws drop out of the sky and explode.
struct EffectImpactFuryflames : Effect {
    static constexpr Kind Claw = Kind("FuryflamesClawSheet", 91, 256).foot().drops();
    static constexpr Kind Explosion = Kind("FuryflamesExplosionSheet", 163, 240).frames("0-6", 3).foot();
    static constexpr Kind Smoke = Kind("FuryflamesSmokeSheet", 220, 109).frames("0-2", 3);
    Blow blow{0xE38514};
    Spawns claws{5, 3, 2};

    // Asked afresh for each drop, so an override changes the art without touching frame. It
    // returns a reference, so the Kind must outlive the call, as the static constants do.
    virtual const Kind& claw() { return Claw; }
    virtual void burst(Point at) {
        put(Explosion, stage.front, at);
        put(Smoke, stage.front, at);
    }
    void frame() override {
        onHit([&](Particle& p) {
            blow.strike({.target = 0});
            burst(p.at());
        });
        if (claws.due()) drop(claw(), target.spot()).fling(0, 10);
    }
};

// Flames; the first one falls on the target's feet.
struct EffectImpactReapingflame : EffectImpactFuryflames {
    static constexpr Kind Flame =
        Kind("ReapingflameFireSheet", 56, 160).frames("0-4", 3).loops().foot().drops();
    static constexpr Kind Burst = Kind(Explosion).of("ReapingflameExplosionSheet");
    const Kind& claw() override { return Flame; }
    void burst(Point at) override { put(Burst, stage.front, at); }
    // This drop comes on top of those that claws deals out.
    void begin() override { drop(Flame, target.feet()).fling(0, 10); }
};

static const Moves here{{"Furyflames", cast<EffectImpactFuryflames>},
                        {"Reapingflame", cast<EffectImpactReapingflame>}};

}  // namespace tamlings::battle
