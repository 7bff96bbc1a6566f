#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A cactus as high as the stage comes down on the target.
struct EffectImpactCactuscrash : Effect {
    static constexpr Kind Cactus = Kind("CactuscrashSheet", 660, 596).frames("0-5", 3).hits(3);
    static constexpr Kind Explosion = Kind("CactuscrashExplosionSheet", 877, 433).frames("0-2", 3);
    Blow blow{0xFF0000};

    Script play() override {
        co_await frames(1);
        put(Cactus, target.front, -200 * way, -150).mirror(way > 0);
    }
    void frame() override {
        onHit([&] {
            blow.strike();
            put(Explosion, target.back);
        });
    }
};

static const Moves here{{"Cactuscrash", cast<EffectImpactCactuscrash>}};

}  // namespace tamlings::battle
