/*
 * Sends out a ring whenever the spawner falls due, and answers a hit with a blow and a blast. The
 * hit reaction sits in frame() and is shared, while launch() is the step a variant replaces. A
 * variant also passes its own kinds to the base constructor.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Rings fly out of the caster's mouth into the target, and each bursts at its feet.
struct EffectImpactFacemelter : Effect {
    static constexpr Kind Ring =
        Kind("FacemelterSheet", 661, 642).frames("0-3", 3).loops().fadesIn(0.2).flies(20);
    static constexpr Kind Blast = Kind("FacemelterExplosionSheet", 877, 433).frames("0-2", 3);
    // These are references, so the kinds passed in must outlive the effect, as the static
    // constants do.
    const Kind &ring, &blast;
    Blow blow{0xFF0000};
    Spawns rings{5, 11};

    explicit EffectImpactFacemelter(const Kind& ring = Ring, const Kind& blast = Blast)
        : ring(ring), blast(blast) {}
    virtual void launch() {
        put(ring, stage.front, caster.middle()).scale(real(0.3, 1.1)).stopAt(target.spot());
    }
    void frame() override {
        onHit([&] {
            blow.strike();
            put(blast, stage.front, target.feet()).scale(0.6);
        });
        if (rings.due()) launch();
    }
};

// Burning rings, faster; their flames trail behind them.
struct EffectImpactRingoffire : EffectImpactFacemelter {
    static constexpr Kind Fire =
        Kind("RingoffireRingSheet", 137, 274).frames("0-3", 3).loops().foot().fadesIn(0.2).flies(30);
    static constexpr Kind Burst = Kind(Blast).of("RingoffireExplosionSheet");
    EffectImpactRingoffire() : EffectImpactFacemelter(Fire, Burst) {}
    void launch() override {
        // The quarter turn is relative to the rotation the ring has after aim(), so it must stay
        // last in the chain.
        put(Fire, stage.front, caster.middle()).scale(real(0.5, 1.1)).aim(target.spot()).rotation -= 90;
    }
};

static const Moves here{{"Ringoffire", cast<EffectImpactRingoffire>},
                        {"Facemelter", cast<EffectImpactFacemelter>}};

}  // namespace tamlings::battle
