/*
 * Each due shot sends gunk from the caster's middle to a spot on the target, and each hit strikes
 * the blow.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// The caster shoots gunk, ever faster, and clouds puff out of it.
struct EffectImpactGunkygust : Effect {
    static constexpr Kind Gunk =
        Kind("GunkygustProjectileSheet", 84, 25).frames("0-3", 2, 3).loops().rightEnd().fadesIn(0.1).races();
    static constexpr Kind Gust = Kind("GunkygustSheet", 313, 176).frames("0-5", 3);
    Blow blow{0x8D3E2A};
    Spawns shots{10, 4};

    void frame() override {
        onHit([&] { blow.strike(); });
        if (shots.due()) {
            put(Gunk, stage.front, caster.middle()).mirror(way < 0).stopAt(target.spot()).vx = 15;
            // Only an even count adds a gust, so one comes with every other shot, and sign may
            // turn it upside down.
            if (shots.left % 2 == 0) put(Gust, stage.front, caster.spot()).mirror(way < 0).scaleY = sign();
        }
    }
};

static const Moves here{{"Gunkygust", cast<EffectImpactGunkygust>}};

}  // namespace tamlings::battle
