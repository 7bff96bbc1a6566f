/*
 * Rolls a wave from just behind the caster across the stage, while frame() measures how near it is
 * to the target's home place. Nearness keeps the tint and the shake going, and its first frame
 * also sets off the flash and reach(). The moves differ by the Kinds and colour passed down the
 * constructors, and by what they override of begin() and reach().
 */
#include "tamlings/battle/effects/impacts/Jolt.h"

namespace tamlings::battle {

// A wall of fire rolls from the caster through the target.
struct EffectImpactBalefire : Effect {
    static constexpr Kind Wall = Kind("BalefireSheet", 1005, 670).frames("0-10", 3).foot().falls();
    // Held by reference and compared with in frame(), so the Kind must outlive the effect.
    const Kind& wall;
    Tint tint, flash{stage.front, 0xFFFFFF, 0.1};
    Shake shaken{target, {-3, 1}, {-3, 2}};
    // Turns true on the first near frame and is not reset, so reach() runs once for an effect.
    bool reached = false;

    explicit EffectImpactBalefire(const Kind& wall = Wall, Shade colour = 0xFF0000)
        : wall(wall), tint(colour, 0.1) {}
    Particle& roll() {
        Particle& p = put(wall, stage.front, caster.x - 25 * way, caster.y);
        p.vx = 15 * way;
        return p;
    }
    virtual void reach() {}  // when the fire is at the target
    void begin() override { roll().scale(0.7).mirror(way < 0); }
    void frame() override {
        sweep([&](Particle& p) {
            // The test is strict: a wall 99 pixels from homeX counts, one at 100 does not.
            // Splashes put by reach() are of another Kind and are passed over here.
            if (!p.is(wall) || std::abs(p.x - target.homeX) >= 100) return;
            tint.alpha = 0.8;
            shaken.startNow(15);
            // exchange() gives back the old value, so the first near frame goes on and later ones
            // stop here, after renewing the tint and asking for the shake.
            if (std::exchange(reached, true)) return;
            flash.alpha = 0.8;
            reach();
        });
    }
};

// A wave of water, out of which it splashes.
struct EffectImpactSeaswell : EffectImpactBalefire {
    static constexpr Kind Wave = Kind("SeaswellSheet", 552, 277).frames("0-10", 3).foot().falls();
    static constexpr Kind Splash = Kind("SeaswellExplosionSheet", 340, 340).frames("0-4", 3).falls();
    const Kind& splash;
    explicit EffectImpactSeaswell(const Kind& wave = Wave, const Kind& splash = Splash,
                                  Shade colour = 0x0000FF)
        : EffectImpactBalefire(wave, colour), splash(splash) {}
    void reach() override {
        for (int i = 0; i < 5; ++i)
            put(splash, stage.front, target.x + real(-50, 50), target.middle().y)
                .fling(real(-25, 25), real(-25, 25), 0)
                .update();
    }
    // Leaves out the base's scale(0.7), so these waves roll at the size they are put.
    void begin() override { roll().mirror(way < 0); }
};

// Mud.
struct EffectImpactMuddymash : EffectImpactSeaswell {
    static constexpr Kind Mud = Kind(Wave).of("MuddymashSheet");
    static constexpr Kind Burst = Kind(Splash).of("MuddymashExplosionSheet");
    EffectImpactMuddymash() : EffectImpactSeaswell(Mud, Burst, 0xD39E65) {}
};

// A wave that splashes up round the target.
struct EffectImpactTidalwave : EffectImpactSeaswell {
    static constexpr Kind Tide = Kind(Wave).of("TidalwaveWaveSheet");
    static constexpr Kind Fountain = Kind("TidalwaveExplosionSheet", 435, 462).frames("0-6", 3).foot();
    EffectImpactTidalwave() : EffectImpactSeaswell(Tide, Fountain, 0x368A92) {}
    void reach() override {
        for (int i = 0; i < 5; ++i) {
            const double y = real(-20, 20);
            // The offset also picks the layer, for depth: y = -5 puts the fountain higher up and
            // behind, y = 5 lower down and in front.
            put(Fountain, y < 0 ? stage.back : stage.front, target.x + real(-150, 150), target.y + y)
                .update();
        }
    }
};

static const Moves here{
    {"Balefire", cast<EffectImpactBalefire>, {.onSelf = cast<Jolt>}},
    {"Seaswell", cast<EffectImpactSeaswell>, {.onSelf = cast<Jolt>}},
    {"Muddymash", cast<EffectImpactMuddymash>, {.onSelf = cast<Jolt>}},
    {"Tidalwave", cast<EffectImpactTidalwave>, {.onSelf = cast<Jolt>}},
};

}  // namespace tamlings::battle
