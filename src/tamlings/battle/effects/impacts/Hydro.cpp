/*
 * The jets form a chain: begin() shoots the first, and each hit shoots the next until none are
 * left. Every hit also colours and shakes the target and throws ten drops from the place of the
 * hit.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Jets of water strike the target one after another, and splash.
struct EffectImpactHydro : Effect {
    static constexpr Kind Jet =
        Kind("HydroSheet", 706, 260).frames("0-5", 2).hits(6).corner(-44, -100).fadesOut(0.2, 12);
    static constexpr Kind Drop = Kind("HydroSplashSheet", 90, 90).falls().fadesOut(0.025, 0);
    Tint tint{{0x0000FF, 0x000084}, 0.05}, flash{stage.front, {0xFFFFFF, 0x000000}, 0.05};
    Shake shaken{target, {-5, 5}, {-5, 5}};
    // Jets still to come; begin() takes the first, so three are left for the hits.
    int jets = 4;

    Particle& shootJet() {
        --jets;
        Particle& jet = put(Jet, target.outerFront, target.opaque());
        jet.rotation = whole(-150, -30);
        return jet;
    }
    void begin() override { shootJet().scaleY = sign(); }
    void frame() override {
        onHit([&](Particle& p) {
            tint.alpha = 1;
            flash.alpha = 0.6;
            shaken.startNow(15);
            for (int i = 0; i < 10; ++i)
                put(Drop, target.outerFront, p.at())
                    .scale(real(0.6, 1.4))
                    .fling(real(-5, 5), real(-10, 0), 0.9, whole(5, 19) * sign())
                    .alpha = 0.7;
            // shootJet() doesn't check the count itself; without this test it would pass below 0
            // and the jets would never end.
            if (jets) shootJet();
        });
    }
};

static const Moves here{{"Hydro", cast<EffectImpactHydro>}};

}  // namespace tamlings::battle
