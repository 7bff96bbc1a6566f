/*
 * Places bubbles one after another on a flat ring round the target's feet and raises the tint as
 * they hit. EffectImpactVenom changes just the sheet and colour that the base is built with.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Fifteen bubbles well up round the target's feet, and burst.
struct EffectImpactBlergh : Effect {
    static constexpr Kind Bubble = Kind("BlerghBubbleSheet", 94, 106).frames("0-9", 2).hits(8).foot();
    const Kind& kind;
    Tint tint;
    Spawns bubbles{15, 4};

    explicit EffectImpactBlergh(const Kind& kind = Bubble, Shade colour = 0x67C48A)
        : kind(kind), tint(colour, 0.05) {}
    void frame() override {
        if (bubbles.due()) {
            // The ring is 160 wide and 20 high: angle 0 gives x 80, y 0, and a quarter turn gives
            // x 0, y 10. around() gets the same y.
            const double angle = real(0, 2 * M_PI), y = 10 * std::sin(angle);
            put(kind, target.around(y), 80 * std::cos(angle), y);
        }
        onHit([&] { tint.alpha = 0.6; });
    }
};

// Bubbles of venom.
struct EffectImpactVenom : EffectImpactBlergh {
    static constexpr Kind Poison = Kind("ImpactVenomSheet1", 94, 106).frames("0-9", 2).hits(8).foot();
    EffectImpactVenom() : EffectImpactBlergh(Poison, 0x7D498C) {}
};

static const Moves here{{"Venom", cast<EffectImpactVenom>}, {"Blergh", cast<EffectImpactBlergh>}};

}  // namespace tamlings::battle
