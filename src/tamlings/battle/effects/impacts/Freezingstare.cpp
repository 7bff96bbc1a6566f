/*
 * Covers the target with a texture, makes it swell and glow, and throws bits off it in bursts.
 * begin() sets off the parts that happen once, and frame() calls the virtual burst() whenever a
 * burst is due. The derived effects keep that frame() and change the texture, the colours and what
 * burst() throws.
 */
#include "tamlings/battle/effects/impacts/Leaf.h"

namespace tamlings::battle {

// The target swells and glows; ice runs over it, and chips burst off.
struct EffectImpactFreezingstare : Effect {
    static constexpr Kind Chip =
        Kind("FreezingstareRockSheet", 41, 40).oneOf("0-1").falls(0).fadesOut(0.02, 0);
    Tint flash{stage.front, 0x00CCFF, 0.4};
    Shake shaken{target};
    Spawns bursts{5, 3};

    void swell(Filter glow) {
        tween(target.picture, 0.5, {.filter = glow}, {.repeat = 3, .back = true});
        // The target jumps to twice its scale and shrinks from there to its resting one, while the
        // glow pulses on its picture.
        target.scaleX = target.scaleY = 2;
        tween(target, 0.5, {.scaleX = target.restX, .scaleY = target.restY});
    }
    virtual void burst(Point at) {
        for (int i = 0; i < 5; ++i)
            put(Chip, target.front, at)
                .scale(real(0.3, 1))
                .fling(real(2, 7) * sign(), real(-15, -5), 0.8, std::trunc(real(-5, 5)));
    }
    void begin() override {
        flash.alpha = 1;
        cover("FreezingstareTextureSheet", 1.5, 0.8);
        swell(Filter::glow(0xFF0000FF, 15, 3));
    }
    void frame() override {
        sweep();
        if (bursts.due()) {
            shaken.startNow(15);
            // One point is picked for the whole burst, so its chips come from the same place.
            burst(target.opaque());
        }
    }
};

// The same with rust, and leaves.
struct EffectImpactFlyingswipe : EffectImpactFreezingstare {
    static constexpr Kind Leaf =
        Kind("FlyingswipeLeafSheet", 78, 78).frames("0-7", 3).loops().fadesIn(0.2).falls(0);
    // Only the pointer is kept, so the name must outlive the effect, as a string literal does.
    const char* const texture;
    const float strength;
    const Shade glow;
    Shake screen;

    explicit EffectImpactFlyingswipe(const char* texture = "FlyingswipeRustSheet", float strength = 0.7,
                                     Shade glow = 0xFF666600)
        : texture(texture), strength(strength), glow(glow) {
        // The base has already given the flash its blue, so the colour is replaced here.
        flash.color(0xFFFFFF);
    }
    void burst(Point at) override {
        // Unlike the chips, each leaf starts at its own distance from the point.
        for (int i = 0; i < 5; ++i)
            toss(put(Leaf, target.front, at.x + real(-100, 100), at.y + real(-50, 50))).scale(real(0.5, 1));
    }
    // This replaces the base begin() and does not call it, so flash, cover and swell are all
    // started here.
    void begin() override {
        flash.alpha = 1;
        screen.start(40);
        cover(texture, 1.5, strength);
        swell(Filter::glow(dark ? glow.dark : glow.normal, 25, 5));
    }
};

// Only a bad smell.
struct EffectImpactSmellybreeze : EffectImpactFlyingswipe {
    EffectImpactSmellybreeze() : EffectImpactFlyingswipe("SmellybreezeSheet", 1, 0xFFB7D29B) {
        // With no burst ever due, frame() does not shake the target either; the shake of the
        // screen from begin() remains.
        bursts.left = 0;
    }
};

// Rust and sparks.
struct EffectImpactRapidoxidation : EffectImpactFlyingswipe {
    static constexpr Kind Spark =
        Kind("RapidoxidationSparksSheet", 36, 35).oneOf("0-3").falls(0).fadesOut(0.02, 0);
    EffectImpactRapidoxidation()
        : EffectImpactFlyingswipe("RapidoxidationRustSheet", 0.7, {0xFFFF9933, 0xFFB35900}) {
        // This must come after the base constructor, which sets the flash to white.
        if (dark) flash.color(0x000000);
    }
    void burst(Point at) override {
        for (int i = 0; i < 5; ++i) {
            Particle& spark = put(Spark, target.front, at);
            spark.fling(real(2, 7) * sign(), real(-15, -5), 0.8, 4);
            // It overrides the picture that oneOf() picked.
            if (dark) spark.frame = 0;  // these are all alike
        }
    }
};

static const Moves here{
    {"Smellybreeze", cast<EffectImpactSmellybreeze>},
    {"Flyingswipe", cast<EffectImpactFlyingswipe>},
    {"Freezingstare", cast<EffectImpactFreezingstare>},
    {"Rapidoxidation", cast<EffectImpactRapidoxidation>},
};

}  // namespace tamlings::battle
