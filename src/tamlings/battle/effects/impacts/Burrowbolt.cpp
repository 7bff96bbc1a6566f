#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Twelve bolts break out of the ground round the target, before and behind it.
struct EffectImpactBurrowbolt : Effect {
    static constexpr Kind Bolt =
        Kind("BurrowboltSheet", 344, 195).frames("0-4", 3).hits(3).foot().fadesOut(0.2, 15);
    const Kind& kind;
    Tint tint;
    Shake shaken{target};
    Spawns bolts{12, 5};

    explicit EffectImpactBurrowbolt(const Kind& kind = Bolt, Shade colour = 0xFFFF00)
        : kind(kind), tint(colour, 0.1) {}
    void frame() override {
        static constexpr Point places[] = {{50, 20}, {100, 0}, {-20, 20}, {20, -20}, {-100, 0},  {-50, -20},
                                           {100, 0}, {50, 20}, {20, -20}, {-20, 20}, {-50, -20}, {-100, 0}};
        onHit([&] {
            tint.alpha = 0.8;
            shaken.start(15);
        });
        if (bolts.due()) {
            const Point place = places[bolts.left];
            put(kind, place.y < 0 ? target.back : target.front, place);
        }
    }
};

// Small eruptions.
struct EffectImpactCinderspades : EffectImpactBurrowbolt {
    static constexpr Kind Spade =
        Kind("CinderspadesSheet", 103, 60).frames("0-4", 3).hits(3).foot().fadesOut(0.2, 15);
    EffectImpactCinderspades() : EffectImpactBurrowbolt(Spade, 0xFF0000) {}
};

static const Moves here{{"Burrowbolt", cast<EffectImpactBurrowbolt>},
                        {"Cinderspades", cast<EffectImpactCinderspades>}};

}  // namespace tamlings::battle
