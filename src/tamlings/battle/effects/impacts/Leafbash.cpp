/*
 * Each time pairs is due, one leaf is sent down from above and one is tossed up from the ground.
 * Both movers end in sting(), which marks the hit and fades the leaf, and frame() passes hits on
 * to strike(). The variant swaps the sprites and overrides strike() to vary the colour.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A flurry of leaves: half of them fall from above, half are tossed up from the ground.
struct EffectImpactLeafbash : Effect {
    static void sting(Particle& p, bool there) {
        // Both movers keep there true once it is reached, so hit is set on each later frame too
        // while the leaf fades.
        p.hit = there;
        if (there) p.fade(0.2);
    }
    static void sink(Particle& p) {
        // A fixed step of 8 replaces the speed and gravity that blow() hands to fling(); only the
        // spin from that call is used below.
        p.y += 8;
        p.sway(3);
        p.rotation += p.spin;
        sting(p, p.y > -100);
    }
    static void rise(Particle& p) {
        p.fall();
        // The leaf starts at 0 and goes up first, so the test on vy keeps it from hitting before
        // it comes down.
        sting(p, p.y > 0 && p.vy > 0);
    }
    static constexpr Kind Sinking = Kind("LeafbashSheet", 59, 57).oneOf("0-13").fadesIn(0.2).moves(sink);
    static constexpr Kind Rising = Kind(Sinking).moves(rise);
    const Kind &sinking, &rising;
    Hurt hurt;
    Spawns pairs{23, 2};

    explicit EffectImpactLeafbash(const Kind& sinking = Sinking, const Kind& rising = Rising,
                                  Shade colour = 0x00FF00)
        : sinking(sinking), rising(rising), hurt(colour, 0.1) {}
    void blow(const Kind& kind, double y) {
        put(kind, coin() ? target.front : target.back, real(-100, 100), y)
            .fling(real(-5, 5), real(-15, -10), 0.8, whole(3, 9) * sign())
            .rotation = whole(0, 359);
    }
    virtual void strike() { hurt.strike(0.6, 10); }
    void frame() override {
        onHit([&] { strike(); });
        if (!pairs.due()) return;
        blow(sinking, -target.height - 100);
        blow(rising, 0);
    }
};

// The target turns one of two blues.
struct EffectImpactWhippingLeaves : EffectImpactLeafbash {
    static constexpr Kind Falling =
        Kind("WhippingLeavesSheet", 83, 25).oneOf("0-11").fadesIn(0.2).moves(sink);
    static constexpr Kind Tossed = Kind(Falling).moves(rise);
    EffectImpactWhippingLeaves() : EffectImpactLeafbash(Falling, Tossed, 0x0000FF) {}
    void strike() override {
        // Hits are ignored while the last tint still shows, so the colour does not change in the
        // middle of a fade.
        if (hurt.tint.alpha > 0) return;
        hurt.tint.color(coin() ? 0x0000FF : 0x6666FF);
        EffectImpactLeafbash::strike();
    }
};

static const Moves here{{"Leafbash", cast<EffectImpactLeafbash>},
                        {"WhippingLeaves", cast<EffectImpactWhippingLeaves>}};

}  // namespace tamlings::battle
