/*
 * Launches bursts from a counter, each with a screen shake, and flickers the tint while particles
 * are there. The derived effects pass their count and colours to the constructor and replace
 * launch(), mostly calling burst() with their own Kind, place and sizes.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Bursts of lightning crackle all over the target, which flickers.
struct EffectImpactElectricriot : Effect {
    static constexpr Kind Lightning = Kind("ElectricriotSheet", 436, 281).frames("0-6", 2);
    Tint tint, flash;
    Shake screen{{-5, 5}, {0, 5}};
    Spawns bursts;

    // The defaults are those of the plain lightning. The count goes to a Spawns with a gap of 3,
    // so 20 bursts last about twice as long as 10.
    explicit EffectImpactElectricriot(int count = 10, Shade colour = 0x9CD9D7, Shade light = 0xFFFFFF)
        : tint(colour), flash(stage.front, light, 0.5), bursts(count, 3) {
        tint.blinks(0.6);
    }
    // Bundles what most bursts share: a random size, any angle, and a flash. Sizes are a range, so
    // 1 and 3 give anything from natural to triple size.
    void burst(const Kind& kind, Point at, double smallest, double largest) {
        put(kind, target.front, at).scale(real(smallest, largest)).rotation = real(0, 360);
        flash.alpha = 0.8;
    }
    Point about(double wide, double high) const {  // a random point round the target's middle
        return {float(real(-wide, wide)), float(real(-high, high)) - target.height / 2};
    }
    virtual void launch() { burst(Lightning, about(150, 50), 0.5, 1.1); }
    void frame() override {
        // Called per particle, so the flicker stops by itself when no burst is left.
        sweep([&](Particle&) { tint.flicker(); });
        if (bursts.due()) {
            launch();
            screen.startNow(15);
        }
    }
};

// Small bursts, which spin.
struct EffectImpactInvoke : EffectImpactElectricriot {
    static constexpr Kind Spinning = Kind("InvokeSheet", 140, 146).frames("0-5,5", 2).spins();
    EffectImpactInvoke() : EffectImpactElectricriot(20, 0xFF0000) {}
    void launch() override {
        // Hides the effect's own way: the spin and mirroring follow a random side, not the
        // direction of the attack.
        const int way = sign();
        put(Spinning, stage.front, target.spot()).scale(real(0.5, 1.1)).mirror(way < 0).spin = 10 * way;
        // Doesn't go through burst(), which would flash each time; here a flash comes with every
        // third burst.
        if (bursts.left % 3 == 0) flash.alpha = 0.8;
    }
};

// Bursts of light.
struct EffectImpactLightBombard : EffectImpactElectricriot {
    static constexpr Kind Light = Kind("LightBombardSheet", 146, 151).frames("0-2", 2);
    EffectImpactLightBombard() : EffectImpactElectricriot(20, 0xFF0000) {}
    // Picks its places with target.opaque(), where the bombs and slime stay within 25 of the
    // middle.
    void launch() override { burst(Light, target.opaque(), 1, 3); }
};

// Bombs, all at the target's middle.
struct EffectImpactBombard : EffectImpactElectricriot {
    static constexpr Kind Bomb = Kind("BombardSheet", 146, 151).frames("0-2", 2);
    EffectImpactBombard() : EffectImpactElectricriot(20, 0xFF0000) {}
    void launch() override { burst(Bomb, about(25, 25), 1, 3); }
};

// Slime.
struct EffectImpactSlimeshock : EffectImpactElectricriot {
    static constexpr Kind Slime = Kind("SlimeshockSheet", 197, 187).frames("0-5", 2);
    EffectImpactSlimeshock() : EffectImpactElectricriot(20, {0x66CCCC, 0x9966CC}, {0xCCFFFF, 0x9966CC}) {}
    void launch() override { burst(Slime, about(25, 25), 1, 2); }
};

static const Moves here{
    {"Electricriot", cast<EffectImpactElectricriot>}, {"Invoke", cast<EffectImpactInvoke>},
    {"LightBombard", cast<EffectImpactLightBombard>}, {"Bombard", cast<EffectImpactBombard>},
    {"Slimeshock", cast<EffectImpactSlimeshock>},
};

}  // namespace tamlings::battle
