#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Stones rise before and behind the caster, which trembles in all colours.
struct EffectImpactSacredstones : Effect {
    static constexpr Kind Front = Kind("SacredStonesSheet", 501, 267).frames("0-7", 2).loops(6).scenery();
    static constexpr Kind Back = Kind("SacredStonesSheet", 501, 267).frames("5-7", 2).loops(1).scenery();
    Tint tint{caster, 0xFF0000};
    Shake shaken{caster, {-3, 1}, {-3, 2}};

    Script play() override {
        co_await frames(1);
        put(Front, caster.outerFront, 0, -30).scale(0.7);
        co_await frames(10);
        put(Back, caster.outerBack, 0, -155);
        shaken.start(44);
        tint.alpha = 0.5;
        co_await frames(46);
    }
    void frame() override {
        static constexpr uint32_t colours[] = {0xFF0000, 0x00FF00, 0x0000FF};
        tint.color(colours[whole(0, 2)]);
    }
};

static const Moves here{{"Sacredstones", cast<EffectImpactSacredstones>}};

}  // namespace tamlings::battle
