#include "tamlings/battle/effects/impacts/Jolt.h"

namespace tamlings::battle {

// A wall of fire rolls from the caster through the target.
struct EffectImpactBalefire : Effect {
    static constexpr Kind Wall = Kind("BalefireSheet", 1005, 670).frames("0-10", 3).foot().falls();
    const Kind& wall;
    Tint tint, flash{stage.front, 0xFFFFFF, 0.1};
    Shake shaken{target, {-3, 1}, {-3, 2}};
    bool reached = false;

    explicit EffectImpactBalefire(const Kind& wall = Wall, Shade colour = 0xFF0000)
        : wall(wall), tint(colour, 0.1) {}
    virtual void reach() {}  // the target
    void begin() override {
        put(wall, stage.front, caster.x - 25 * way, caster.y)
            .scale(wall.width > 1000 ? 0.7 : 1)
            .mirror(way < 0)
            .vx = 15 * way;
    }
    void frame() override {
        sweep([&](Particle& p) {
            if (!p.is(wall) || std::abs(p.x - target.x) >= 100) return;
            tint.alpha = 0.8;
            shaken.startNow(15);
            if (std::exchange(reached, true)) return;
            flash.alpha = 0.8;
            reach();
        });
    }
};

// A wave, which splashes up round it.
struct EffectImpactTidalwave : EffectImpactBalefire {
    static constexpr Kind Wave = Kind("TidalwaveWaveSheet", 552, 277).frames("0-10", 3).foot().falls();
    static constexpr Kind Splash = Kind("TidalwaveExplosionSheet", 435, 462).frames("0-6", 3).foot();
    EffectImpactTidalwave() : EffectImpactBalefire(Wave, 0x368A92) {}
    void reach() override {
        for (int i = 0; i < 5; ++i) {
            const double y = real(-20, 20);
            put(Splash, y < 0 ? stage.back : stage.front, target.x + real(-150, 150), target.y + y);
        }
    }
};

static const Moves here{{"Tidalwave", cast<EffectImpactTidalwave>, {.onSelf = cast<Jolt>}},
                        {"Balefire", cast<EffectImpactBalefire>, {.onSelf = cast<Jolt>}}};

}  // namespace tamlings::battle
