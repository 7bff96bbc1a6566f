#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Ten roots burst out of the ground round the target, which flashes with each.
struct EffectImpactRootrash : Effect {
    static constexpr Kind Root = Kind("RootrashSheet", 297, 242).frames("0-4,3-0", 3).hits(4).foot();
    Tint tint{{0xFF0000, 0x660000}};
    Shake screen{{-5, 5}, {0, 5}};
    Spawns roots{10, 3};

    void frame() override {
        tint.alpha = 0;
        onHit([&] { tint.alpha = 1; });
        if (roots.due()) {
            Particle& root = atFeet(Root, 100, 25);
            root.mirror(root.x < 0);
            screen.startNow(15);
        }
    }
};

static const Moves here{{"Rootrash", cast<EffectImpactRootrash>}};

}  // namespace tamlings::battle
