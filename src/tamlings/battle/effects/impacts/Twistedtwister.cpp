/*
 * play() hides the caster, lets the twister run and brings the caster back, each step waiting for
 * the one before. Blows and explosions come from the twister's hits in frame().
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// The caster is gone; a twister rises where it stood, and strikes the target four times.
struct EffectImpactTwistedtwister : Effect {
    // Counted along the whole list, places 10, 12, 18 and 20 all show frame 10, so each strike
    // falls on the same picture. Changing the list means counting the hits again.
    static constexpr Kind Twister = Kind("TwistedtwisterSheet", 1017, 490)
                                        .frames("0-11,10-7,8-11,10-0", 3)
                                        .hits("10,12,18,20")
                                        .fadesIn(0.1)
                                        .fadesOut(0.2, 87);
    static constexpr Kind Explosion = Kind("TwistedtwisterExplosionSheet", 877, 433).frames("0-2", 3);
    Blow blow{0xE38514};

    Script play() override {
        co_await tween(caster.container, 0.5, {.alpha = 0});
        co_await gone(put(Twister, stage.front, caster.x, caster.y - 200).mirror(way > 0));
        co_await tween(caster.container, 0.5, {.alpha = 1});
    }
    void frame() override {
        onHit([&] {
            blow.strike();
            put(Explosion, target.back);
        });
    }
};

static const Moves here{{"Twistedtwister", cast<EffectImpactTwistedtwister>}};

}  // namespace tamlings::battle
