#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A staff comes down before the target, and the ground explodes.
struct EffectImpactSavagestaff : Effect {
    static constexpr Kind Staff = Kind("SavagestaffSheet", 433, 342).frames("0-4", 3).hits(2).foot();
    static constexpr Kind Explosion = Kind("SavagestaffExplosionSheet", 877, 433).frames("0-2", 3);
    Blow blow{0xFF0000};

    Script play() override {
        const float x = target.x - 100 * way, y = target.y;
        co_await frames(1);
        co_await hit(put(Staff, stage.front, x, y).mirror(way < 0));
        blow.strike();
        put(Explosion, stage.front, x, y);
    }
};

static const Moves here{{"Savagestaff", cast<EffectImpactSavagestaff>}};

}  // namespace tamlings::battle
