#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Twenty splashes of slime burst on the target.
struct EffectImpactSlimeshock : Effect {
    static constexpr Kind Slime = Kind("SlimeshockSheet", 197, 187).frames("0-5", 2);
    static constexpr Shade Colour{0x66CCCC, 0x9966CC};
    Tint tint{Colour}, flash{stage.front, {0xCCFFFF, 0x9966CC}, 0.5};
    Shake screen{{-5, 5}, {0, 5}};
    Spawns splashes{20, 3};

    void begin() override { tint.blinks(0.6); }
    void frame() override {
        sweep([&](Particle&) {
            tint.color(coin() ? 0xFFFFFF : dark ? Colour.dark : Colour.normal);
            tint.blink();
        });
        if (splashes.due()) {
            screen.startNow(15);
            flash.alpha = 0.8;
            put(Slime, target.front, real(-25, 25), real(-25, 25) - target.height / 2)
                .scale(real(1, 2))
                .rotation = real(0, 360);
        }
    }
};

static const Moves here{{"Slimeshock", cast<EffectImpactSlimeshock>}};

}  // namespace tamlings::battle
