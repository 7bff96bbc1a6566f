/*
 * Moves two jaws over the target through tweens that snap() sets up, while the play() coroutines
 * wait for the bite to close before they show the burst. Barbarity bites three times with the same
 * pair of jaws, Bite once. The waits in play() are not worked out from the Bite values, so a
 * change to those times needs a matching change there. Gemchomp and GnashingJaws supply other
 * Kinds to the same two courses.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Two jaws open over the target and snap shut.
struct Jaws : Effect {
    // Both fades and the delays count from the call of snap(). With the defaults a jaw is open at
    // 0.15, shut at 0.35, starts to fade at 0.75 and is gone from sight at 0.9.
    struct Bite {
        float apart;                          // distance of each jaw from the creature's middle at first
        float opens, shuts;                   // pixels
        float opening = 0.15, closing = 0.2;  // seconds
        float fades = 0.75, fading = 0.15;    // when a jaw fades, and for how long
    };
    // A side of 1 is the lower jaw and -1 the upper, since y grows downwards. For a target 200
    // high and Barbarity's bite, the lower jaw starts at -40, opens to 0 and shuts at -70; the
    // upper goes from -160 to -200 and then -130.
    void snap(Particle& jaw, float side, const Bite& bite) {
        // Barbarity uses its jaws again, and tweens left from the bite before would still pull at
        // them.
        stopTweens(&jaw);
        jaw.y = -target.height / 2 + side * bite.apart;
        jaw.alpha = 0;
        // Worked out beforehand, because the closing tween is set up now, while jaw.y is still at
        // its start.
        const float open = jaw.y + side * bite.opens;
        tween(jaw, bite.opening, {.alpha = 1}, {.ease = Ease::Linear});
        tween(jaw, bite.opening, {.y = open}, {.ease = Ease::SineInOut});
        tween(jaw, bite.closing, {.y = open - side * bite.shuts},
              {.ease = Ease::SineIn, .delay = bite.opening});
        tween(jaw, bite.fading, {.alpha = 0}, {.ease = Ease::Linear, .delay = bite.fades});
    }
};

// Three bites.
struct EffectImpactBarbarity : Jaws {
    static constexpr Kind Lower = Kind("BarbarityBottomSheet", 264, 140).whole().scenery();
    static constexpr Kind Upper = Kind("BarbarityTopSheet", 264, 150).whole().scenery();
    static constexpr Kind Burst = Kind("BarbarityExplosionSheet", 185, 185).frames("0-4", 2).fadesOut(0.3, 9);
    struct Details {
        const Kind &lower = Lower, &upper = Upper, &burst = Burst;
        Bite bite = {.apart = 60, .opens = 40, .shuts = 70};
        Shade colour = 0xFF0000;
        double flashFades = 0.2;
    };
    // Must stay declared before blow, which is built from its colour and flashFades.
    const Details its;
    Blow blow{its.colour, 0.1, 0xFFFFFF, its.flashFades};

    explicit EffectImpactBarbarity(const Details& details) : its(details) {}
    // Asked from play(), not from the constructor, so that Gemchomp's override takes effect.
    virtual float side() const { return -30 * way; }
    virtual void scatter() {}
    Script play() override {
        Particle& below = put(its.lower, target.front, side()).mirror(way > 0);
        Particle& above = put(its.upper, target.front, side()).mirror(way > 0);
        for (int i = 0; i < 3; ++i) {
            snap(below, 1, its.bite);
            snap(above, -1, its.bite);
            // Equals opening plus closing, 0.15 + 0.2, so the blow falls as the jaws meet.
            // Gemchomp keeps both defaults, so it holds there too.
            co_await seconds(0.35);
            blow.strike({.colour = 0.8, .light = 0.8, .screen = 15, .target = 20});
            scatter();
            // The next bite waits for the burst to go, so the length of the burst sets the pace of
            // the three.
            co_await gone(put(its.burst, target.front, 0, -target.height / 2));
        }
    }
};

// Jaws of gems, which splinter.
struct EffectImpactGemchomp : EffectImpactBarbarity {
    static constexpr Kind Lower = Kind("GemchompLowerSheet", 250, 130).whole().scenery();
    static constexpr Kind Upper = Kind("GemchompUpperSheet", 250, 140).whole().scenery();
    static constexpr Kind Burst = Kind("GemchompBurstSheet", 185, 185).frames("0-4", 2).fadesOut(0.3, 9);
    static constexpr Kind Shard = Kind("GemchompRockSheet", 119, 104).oneOf("0-2").falls(0).fadesOut(0.01, 0);
    EffectImpactGemchomp()
        : EffectImpactBarbarity({.lower = Lower,
                                 .upper = Upper,
                                 .burst = Burst,
                                 .bite = {.apart = 50, .opens = 40, .shuts = 100},
                                 .colour = {0xFF0000, 0x660000},
                                 .flashFades = 0.4}) {}
    float side() const override { return 0; }
    void scatter() override {
        // Runs at each of the three bites, so nine shards fly in all.
        for (int i = 0; i < 3; ++i) put(Shard, target.front, 0, -target.height / 2).scatter();
    }
};

// One bite.
struct EffectImpactBite : Jaws {
    static constexpr Kind Lower = Kind("BiteLowerSheet", 236, 116).whole().scenery();
    static constexpr Kind Upper = Kind("BiteUpperSheet", 236, 126).whole().scenery();
    static constexpr Kind Burst = Kind("BiteBurstSheet", 284, 111).frames("0-3", 2).fadesOut(0.1, 0);
    const Kind &lower, &upper, &burst;
    Tint tint{0xFFFFFF, 0.1};

    explicit EffectImpactBite(const Kind& lower = Lower, const Kind& upper = Upper, const Kind& burst = Burst)
        : lower(lower), upper(upper), burst(burst) {}
    Script play() override {
        // Opening and closing add up to 0.55, the same as the wait below and as fades: the burst
        // appears just as the jaws have shut and begin to fade.
        constexpr Bite bite{.apart = 50,
                            .opens = 20,
                            .shuts = 60,
                            .opening = 0.25,
                            .closing = 0.3,
                            .fades = 0.55,
                            .fading = 0.25};
        snap(put(lower, target.front), 1, bite);
        snap(put(upper, target.front), -1, bite);
        co_await seconds(0.55);
        put(burst, target.front, 0, -target.height / 2);
        tint.alpha = 0.8;
    }
};

// Stronger jaws.
struct EffectImpactGnashingJaws : EffectImpactBite {
    static constexpr Kind Lower = Kind("GnashingJawsLowerSheet", 250, 126).whole().scenery();
    static constexpr Kind Upper = Kind("GnashingJawsUpperSheet", 250, 136).whole().scenery();
    static constexpr Kind Burst = Kind("GnashingJawsBurstSheet", 284, 111).frames("0-3", 2).fadesOut(0.1, 0);
    // These names mean this struct's own Kinds, which hide those of the base.
    EffectImpactGnashingJaws() : EffectImpactBite(Lower, Upper, Burst) {}
};

static const Moves here{
    {"Barbarity", cast<EffectImpactBarbarity>},
    {"Gemchomp", cast<EffectImpactGemchomp>},
    {"Bite", cast<EffectImpactBite>},
    {"GnashingJaws", cast<EffectImpactGnashingJaws>},
};

}  // namespace tamlings::battle
