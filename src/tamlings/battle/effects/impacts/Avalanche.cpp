#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Three slides of snow crash onto the target.
struct EffectImpactAvalanche : Effect {
    static constexpr Kind Snow = Kind("AvalancheSheet", 483, 482).frames("0-8", 3).hits(5).foot(-30, 150);
    Tint tint{0xB8D0E7, 0xB3C2C2}, flash{stage.front, 0xFFFFFF};
    Shake screen, shaken{target};
    Spawns slides{3, 5};

    void frame() override {
        flash.fade(0.4);
        tint.fade(0.02);
        screen.step();
        shaken.step();
        sweep([&](Particle& p) {
            if (p.hit) {
                tint.alpha = flash.alpha = 1;
                screen.start(20);
                shaken.start(25);
            }
        });
        if (slides.due()) put(Snow, target.front, real(-50, 50)).mirror(target.isPlayer);
    }
};

static const Moves moves{
    {"Avalanche", cast<EffectImpactAvalanche>},
    {"DarkAvalanche", cast<EffectImpactAvalanche>},
};

}  // namespace tamlings::battle
