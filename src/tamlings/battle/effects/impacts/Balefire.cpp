#include "tamlings/battle/effects/impacts/Jolt.h"

namespace tamlings::battle {

// A wall of fire rolls from the caster through the target.
struct EffectImpactBalefire : Effect {
    static constexpr Kind Wall = Kind("BalefireSheet", 1005, 670).frames("0-10", 3).foot().falls();
    Tint tint{0xFF0000}, flash{stage.front, 0xFFFFFF};
    Shake shaken{target, {-3, 1}, {-3, 2}};
    bool reached = false;

    Script play() override {
        put(Wall, stage.front, caster.x - 25 * way, caster.y).scale(0.7).mirror(way < 0).vx = 15 * way;
        return {};
    }
    void frame() override {
        tint.fade(0.1);
        flash.fade(0.1);
        sweep([&](Particle& wall) {
            if (std::abs(wall.x - target.x) >= 100) return;
            tint.alpha = 0.8;
            shaken.start(15);
            if (!reached) flash.alpha = 0.8;
            reached = true;
        });
        shaken.step();
    }
};

static const Moves moves{
    {"Balefire", cast<EffectImpactBalefire>, {.onSelf = cast<Jolt>}},
};

}  // namespace tamlings::battle
