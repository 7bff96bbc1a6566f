#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Eight fires break out all over the target.
struct EffectImpactBlazingtail : Effect {
    static constexpr Kind Fire = Kind("BlazingtailSheet", 268, 321).frames("0-9", 3).hits();
    Tint tint{0xFFFFFF, 0.05};
    Shake screen;
    Spawns fires{8, 3};

    void frame() override {
        onHit([&] { tint.alpha = 0.8; });
        if (fires.due()) {
            tint.alpha = 0.8;
            screen.start(20);
            Particle& fire = put(Fire, target.front, target.opaque());
            fire.rotation = real(0, 360);
            fire.alpha = real(0.4, 1);
        }
    }
};

static const Moves here{{"Blazingtail", cast<EffectImpactBlazingtail>}};

}  // namespace tamlings::battle
