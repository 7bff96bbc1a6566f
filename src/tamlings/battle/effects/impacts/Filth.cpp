#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A lump of filth hits the target, and splatters all over it.
struct EffectImpactFilth : Effect {
    static constexpr Kind Lump = Kind("FilthSheet", 177, 60).frames("0-2", 3).loops().flies(35);
    static constexpr Kind Splat = Kind("FilthExplosionSheet", 185, 185).frames("0-4", 3);
    Tint tint{0xCDAD66, 0.05};
    Shake shaken{target};

    void begin() override { swoop(Lump).mirror(way > 0); }
    void frame() override {
        onHit([&] {
            tint.alpha = 1;
            shaken.startNow(25);
            for (int i = 0; i < 4; ++i) put(Splat, stage.front, target.spot());
        });
    }
};

static const Moves here{{"Filth", cast<EffectImpactFilth>}};

}  // namespace tamlings::battle
