#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Stones rise and close a ring round the caster, which trembles in all colours. The half behind it is the one
// before it, upside down.
struct EffectImpactSacredstones : Effect {
    static constexpr Kind Front = Kind("SacredStonesSheet", 501, 267).frames("0-7", 2).loops(6).scenery();
    static constexpr Kind Back = Kind("SacredStonesSheet", 501, 267).frames("5-7", 2).loops(1).scenery();
    Tint tint{caster, 0xFF0000};
    Shake shaken{caster, {-3, 1}, {-3, 2}};

    Script play() override {
        co_await frames(1);
        put(Front, caster.outerFront, 0, 100 - caster.height / 2);
        co_await frames(10);
        put(Back, caster.outerBack, 0, -75 - caster.height / 2).scaleY = -1;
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
