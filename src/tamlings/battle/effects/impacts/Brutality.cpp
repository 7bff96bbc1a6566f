#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A fist as large as the target strikes it, and stars fly.
struct EffectImpactBrutality : Effect {
    static constexpr Kind Fist =
        Kind("BrutalityFistSheet", 436, 421).frames("0-4", 6).hits(3).rightEnd().fadesOut(0.2, 30);
    static constexpr Kind Bubble = Kind("BrutalityBubbleSheet", 157, 177).grows(0.1).fadesOut(0.05, 0);
    static constexpr Kind Star = Kind("BrutalityStarSheet", 53, 53).falls(0).fadesOut(0.02, 0);
    Blow blow{0x000000, 0.1, 0xFF0000, 0.5};

    Script play() override {
        put(Fist, target.front, 0, -target.height / 2).scale(0.75).mirror(target.isPlayer);
        return {};
    }
    void frame() override {
        blow.step();
        sweep([&](Particle& p) {
            if (!p.hit) return;
            blow.strike(0.8, 0.8, 15, 20);
            put(Bubble, target.front, p.x, p.y);
            for (int i = 0; i < 5; ++i)
                put(Star, target.front, p.x, p.y)
                    .fling(real(2, 7) * sign(), real(-15, -10), 0.8, whole(3, 9) * sign())
                    .rotation = whole(0, 359);
        });
    }
};

static const Moves here{
    {"Brutality", cast<EffectImpactBrutality>},
};

}  // namespace tamlings::battle
