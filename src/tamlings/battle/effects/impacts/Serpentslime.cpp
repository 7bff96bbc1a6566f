#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Jets of slime rise over the target, and bubbles round its feet. With each two bursts open on it.
struct EffectImpactSerpentslime : Effect {
    static constexpr Kind Jet =
        Kind("SerpentslimeWaterSheet", 417, 358).frames("0-6", 2).hits(4).corner(-367, -179);
    static constexpr Kind Bubble = Kind("SerpentslimeBubbleSheet", 94, 106).frames("0-9", 2).hits(8).foot();
    static constexpr Kind Burst = Kind("SerpentslimeExplosionSheet", 185, 185).frames("0-4", 2, 1);
    static constexpr Kind Later = Kind("SerpentslimeExplosionSheet", 185, 185).frames("0-4", 2, 3);
    Tint tint{0x00FF00, 0.05};
    Shake screen;
    Spawns jets{3, 26}, bubbles{20, 4};

    void frame() override {
        onHit([&] {
            tint.alpha = 1;
            screen.start(20);
            put(Burst, stage.front, target.spot());
            put(Later, stage.front, target.spot());
        });
        if (bubbles.due()) put(Bubble, target.outerFront, real(-150, 150), real(10, 40));
        if (jets.due()) put(Jet, target.front, 0, target.homeY).mirror(way < 0);
    }
};

static const Moves here{{"Serpentslime", cast<EffectImpactSerpentslime>}};

}  // namespace tamlings::battle
