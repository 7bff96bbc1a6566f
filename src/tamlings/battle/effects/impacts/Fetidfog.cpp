/*
 * Chains three clouds through their hits. begin() puts two puffs by the caster, the second puff's
 * hit releases the fog, and the fog's own hit strikes the blow. Places and speed follow
 * caster.looks, so the scene turns round with the caster.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// The caster puffs out a huge cloud, which drifts over the target.
struct EffectImpactFetidfog : Effect {
    // Plays forwards, back and forwards again: 0 to 5, then 4, 3, 2, then 3, 4, 5.
    static constexpr Kind Puff = Kind("FetidfogCloud1Sheet", 505, 318).frames("0-5,4-2,3-5", 3);
    static constexpr Kind SecondPuff = Kind("FetidfogCloud2Sheet", 410, 235).frames("0-4", 3).hits(3);
    static constexpr Kind Fog = Kind("FetidfogCloud3Sheet", 828, 525)
                                    .frames("0-5", 4)
                                    .hits(4)
                                    .fadesOut(0.1, 24)
                                    .moves([](Particle& p) {
                                        // The fog holds its place until done is set, and then
                                        // drifts by vx.
                                        if (p.done) p.x += p.vx;
                                    });
    Blow blow{0x660099, 0.02};

    void begin() override {
        put(Puff, caster.front, -64 * caster.looks, -249).mirror(caster.looks > 0);
        put(SecondPuff, caster.front, -64 * caster.looks, -334).mirror(caster.looks > 0);
    }
    void frame() override {
        sweep([&](Particle& p) {
            // Puff declares no hits, so a hit that is not SecondPuff's is the fog's.
            if (p.hit && p.is(SecondPuff))
                put(Fog, stage.front, caster.x + 130 * caster.looks, caster.y - 170)
                    .mirror(caster.looks > 0)
                    .vx = 10 * caster.looks;
            else if (p.hit)
                blow.strike({.screen = 25, .target = 35});
        });
    }
};

static const Moves here{{"Fetidfog", cast<EffectImpactFetidfog>}};

}  // namespace tamlings::battle
