#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A flight of butterflies swirls through the target.
struct EffectImpactFlutter : Effect {
    static constexpr Kind Flight =
        Kind("FlutterSheet", 906, 411).frames("0-10", 2).hits(6).corner(-453, -105);
    Tint tint{0x0000FF, 0x000066}, flash{stage.front, 0xFFFFFF};
    Shake shaken{target};

    Script play() override {
        put(Flight, target.outerFront, 0, -target.height / 2).mirror(way > 0);
        return {};
    }
    void frame() override {
        flash.fade(0.5);
        tint.fade(0.05);
        sweep([&](Particle& p) {
            if (!p.hit) return;
            tint.alpha = 1;
            flash.alpha = 0.8;
            shaken.start(20);
        });
        shaken.step();
    }
};

static const Moves here{
    {"Flutter", cast<EffectImpactFlutter>},
    {"DarkFlutter", cast<EffectImpactFlutter>},
};

}  // namespace tamlings::battle
