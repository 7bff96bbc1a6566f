#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Bursts of lightning crackle all over the target, which flickers.
struct EffectImpactElectricriot : Effect {
    static constexpr Kind Burst = Kind("ElectricriotSheet", 436, 281).frames("0-6", 2);
    const uint32_t colour;
    Tint tint, flash{stage.front, 0xFFFFFF, 0.5};
    Shake screen{{-5, 5}, {0, 5}};
    Spawns bursts;

    explicit EffectImpactElectricriot(int count = 10, uint32_t colour = 0x9CD9D7)
        : colour(colour), tint(colour), bursts(count, 3) {
        tint.blinks(0.6);
    }
    virtual void launch() {
        put(Burst, target.front, real(-150, 150), -target.height / 2 + real(-50, 50))
            .scale(real(0.5, 1.1))
            .rotation = real(0, 360);
        flash.alpha = 0.8;
    }
    void frame() override {
        sweep([&](Particle&) {
            tint.color(coin() ? 0xFFFFFF : colour);
            tint.blink();
        });
        if (bursts.due()) {
            launch();
            screen.startNow(15);
        }
    }
};

// Small ones, which spin.
struct EffectImpactInvoke : EffectImpactElectricriot {
    static constexpr Kind Spinning =
        Kind("InvokeSheet", 140, 146).frames("0-5,5", 2).moves([](Particle& p) { p.rotation += p.spin; });
    EffectImpactInvoke() : EffectImpactElectricriot(20, 0xFF0000) {}
    void launch() override {
        const int way = sign();
        put(Spinning, stage.front, target.spot()).scale(real(0.5, 1.1)).mirror(way < 0).spin = 10 * way;
        if (bursts.left % 3 == 0) flash.alpha = 0.8;
    }
};

// Bursts of light.
struct EffectImpactLightBombard : EffectImpactElectricriot {
    static constexpr Kind Light = Kind("LightBombardSheet", 146, 151).frames("0-2", 2);
    EffectImpactLightBombard() : EffectImpactElectricriot(20, 0xFF0000) {}
    void launch() override {
        put(Light, target.front, target.opaque()).scale(real(1, 3)).rotation = real(0, 360);
        flash.alpha = 0.8;
    }
};

static const Moves here{
    {"Electricriot", cast<EffectImpactElectricriot>},
    {"Invoke", cast<EffectImpactInvoke>},
    {"LightBombard", cast<EffectImpactLightBombard>},
};

}  // namespace tamlings::battle
