/*
 * Throws one sheet at the target from the side, and on its hit strikes a blow and sets a burst on
 * the target's middle.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A heavy body flops down onto the target.
struct EffectImpactFlopdown : Effect {
    static constexpr Kind Body =
        Kind("FlopdownSheet", 297, 200).frames("0-4", 2).hits(2).rightEnd().fadesOut(0.2, 10);
    static constexpr Kind Burst = Kind("FlopdownExplosionSheet", 185, 185).frames("0-4", 3);
    Blow blow{0x000000, 0.1, 0xFF0000, 0.5};

    // The body starts on the side given by way: way = 1 puts it at x = -300, mirrored, and way =
    // -1 at +300, as drawn.
    void begin() override { put(Body, target.front, -300 * way, -target.height / 2).mirror(way > 0); }
    void frame() override {
        onHit([&] {
            blow.strike({.colour = 0.8, .light = 0.8, .screen = 15, .target = 20});
            put(Burst, target.front, 0, -target.height / 2);
        });
    }
};

static const Moves here{{"Flopdown", cast<EffectImpactFlopdown>}};

}  // namespace tamlings::battle
