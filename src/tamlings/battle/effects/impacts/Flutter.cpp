/*
 * Plays one large sheet over the target and answers its hit with a tint, a flash and a shake of
 * the target. The picture and the tint's colour come in through the constructor, which is all the
 * second effect changes.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A flight of butterflies swirls through the target.
struct EffectImpactFlutter : Effect {
    static constexpr Kind Flight =
        Kind("FlutterSheet", 906, 411).frames("0-10", 2).hits(6).corner(-453, -105);
    // Only a reference is kept, so the Kind must live as long as the effect.
    const Kind& flight;
    Tint tint, flash{stage.front, 0xFFFFFF, 0.5};
    Shake shaken{target};

    explicit EffectImpactFlutter(const Kind& flight = Flight, Shade colour = {0x0000FF, 0x000066})
        : flight(flight), tint(colour, 0.05) {}
    void begin() override { put(flight, target.outerFront, 0, -target.height / 2).mirror(way > 0); }
    void frame() override {
        onHit([&] {
            tint.alpha = 1;
            flash.alpha = 0.8;
            shaken.startNow(20);
        });
    }
};

// A wheel of light.
struct EffectImpactLightcycle : EffectImpactFlutter {
    // Unlike Flight it sets no corner, so the sheet keeps the default origin.
    static constexpr Kind Wheel = Kind("LightcycleSheet", 906, 411).frames("0-10", 2).hits(6);
    EffectImpactLightcycle() : EffectImpactFlutter(Wheel, 0xFF6600) {}
};

static const Moves here{{"Flutter", cast<EffectImpactFlutter>}, {"Lightcycle", cast<EffectImpactLightcycle>}};

}  // namespace tamlings::battle
