/*
 * The pipe's hits are not blows but cues: each one releases a cloud of smoke in front of the
 * caster, and the smoke's own hit strikes the target. Both kinds pass through one sweep, which
 * tells them apart.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A pipe by the caster blasts five clouds of smoke over the target.
struct EffectImpactCacophony : Effect {
    static constexpr Kind Pipe =
        Kind("CacophonyPipeSheet", 250, 196).fadesIn(0.1).fadesOut(0.1, 80).moves([](Particle& p) {
            // This holds at ages 21, 32, 43, 54 and 65, hence five clouds.
            p.hit = p.age >= 21 && p.age <= 65 && (p.age - 21) % 11 == 0;
        });
    static constexpr Kind Smoke = Kind("CacophonySmokeSheet", 483, 433).frames("0-6", 3).hits(3);
    Blow blow{0xFF0000};

    void begin() override {
        put(Pipe, stage.front, caster.x + 80 * caster.looks, caster.y).mirror(caster.looks > 0);
    }
    void frame() override {
        sweep([&](Particle& p) {
            if (p.hit && p.is(Smoke)) blow.strike();
            if (p.hit && p.is(Pipe))
                put(Smoke, stage.front, caster.x + 345 * caster.looks, caster.y - 205)
                    .mirror(caster.looks > 0)
                    .under();
        });
    }
};

static const Moves here{{"Cacophony", cast<EffectImpactCacophony>}};

}  // namespace tamlings::battle
