#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Bursts of lightning crackle all over the target.
struct EffectImpactElectricriot : Effect {
    static constexpr Kind Burst = Kind("ElectricriotSheet", 436, 281).frames("0-6", 2);
    Tint tint{0x9CD9D7}, flash{stage.front, 0xFFFFFF};
    Shake screen{{-5, 5}, {0, 5}};
    Spawns bursts{10, 3};

    EffectImpactElectricriot() { tint.blinks(0.6); }
    void frame() override {
        flash.fade(0.5);
        sweep([&](Particle&) {
            tint.color(coin() ? 0xFFFFFF : 0x9CD9D7);
            tint.blink();
        });
        if (bursts.due()) {
            put(Burst, target.front, real(-150, 150), -target.height / 2 + real(-50, 50))
                .scale(real(0.5, 1.1))
                .rotation = real(0, 360);
            flash.alpha = 0.8;
            screen.start(15);
        }
        screen.step();
    }
};

static const Moves here{
    {"Electricriot", cast<EffectImpactElectricriot>},
};

}  // namespace tamlings::battle
