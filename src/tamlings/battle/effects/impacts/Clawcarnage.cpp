/*
 * The base class keeps the timing: a counter calls launch(), and each hit strikes and calls
 * burst(). A variant passes its own picture and colour to the constructor and overrides those two
 * hooks, leaving frame() as it is.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Three swipes tear at the target's side.
struct EffectImpactClawcarnage : Effect {
    static constexpr Kind Swipe = Kind("ClawcarnageSheet", 250, 379).frames("0-4", 2).hits(3);
    static constexpr Kind Explosion = Kind("ClawcarnageExplosionSheet", 170, 170).frames("0-5", 2);
    // Held by reference, so the kind passed in must outlive the effect. The static kinds here do;
    // a temporary would dangle.
    const Kind& swipe;
    Blow blow;
    Spawns swipes{3, 11};

    explicit EffectImpactClawcarnage(const Kind& swipe = Swipe, Shade colour = 0xFF0000)
        : swipe(swipe), blow(colour, 0.02, 0xFFFFFF, 0.5) {}
    // Lands on the side of the target that faces the caster. It returns the particle so that an
    // override can change it further.
    Particle& lash() {
        return put(swipe, stage.front, target.x - way * target.width / 2, target.middle().y).mirror(way < 0);
    }
    virtual void launch() { lash(); }
    virtual void burst() { put(Explosion, stage.front, target.middle()); }
    void frame() override {
        onHit([&] {
            blow.strike();
            burst();
        });
        if (swipes.due()) launch();
    }
};

// A tongue of lava licks the target.
struct EffectImpactLavagush : EffectImpactClawcarnage {
    static constexpr Kind Tongue = Kind("LavagushTongueSheet", 317, 462).frames("0-4", 2).hits(3);
    static constexpr Kind Lava = Kind("LavagushExplosionSheet", 82, 65).frames("0-2", 3);
    EffectImpactLavagush() : EffectImpactClawcarnage(Tongue, 0xFED171) {}
    void launch() override { lash().mirror(); }  // its picture faces left
    void burst() override {
        // The spot is asked for anew for each splash.
        for (int i = 0; i < 3; ++i) put(Lava, stage.front, target.spot());
    }
};

static const Moves here{{"Clawcarnage", cast<EffectImpactClawcarnage>},
                        {"Lavagush", cast<EffectImpactLavagush>}};

}  // namespace tamlings::battle
