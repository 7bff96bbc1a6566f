/*
 * Drops fall towards points picked by goal(), and each one that dies shakes the screen and the
 * target and leaves a burst in its place. The variant reuses all of this: it passes its own kinds
 * and colours in Details, and overrides goal().
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Drops of light fall onto the target and burst.
struct EffectImpactLightLiquidmagma : Effect {
    static constexpr Kind Drop =
        Kind("LightLiquidmagmaSheet", 50, 170).frames("0-1", 2, 3).loops().fadesIn(0.2).drops();
    static constexpr Kind Burst = Kind("LightLiquidmagmaExplosionSheet", 196, 189).frames("0-5", 2);
    // The defaults describe the light drops. The kinds are held by reference, so they must outlive
    // the effect.
    struct Details {
        const Kind &drop = Drop, &burst = Burst;
        std::array<uint32_t, 2> colours{0xF2B92C, 0xFFFD78};  // one of them at random
    };
    // This must stay ahead of tint, whose initialiser reads it: members are built in the order
    // they are declared.
    const Details its;
    Tint tint{its.colours[1], 0.05};
    Shake screen{{-5, 5}, {0, 5}};
    Spawns drops{10, 6};

    explicit EffectImpactLightLiquidmagma(const Details& details) : its(details) {}
    virtual Point goal() { return target.opaque(); }
    void frame() override {
        if (drops.due()) {
            // The point is random, so it is drawn once and kept; a second call would give the drop
            // a start and an end that do not match.
            const Point to = goal();
            put(its.drop, target.outerFront, to.x, -target.height - 100)
                .scale(real(0.6, 0.9))
                .stopAt(to)
                .fling(0, 2.4, 0.4);
        }
        sweep([&](Particle& p) {
            if (!p.dead) return;
            if (p.is(its.drop)) {
                screen.startNow(15);
                target.sprite.shake(whole(-2, 2), whole(-2, 2));
                put(its.burst, target.front, p.at());
            }
            // Dying bursts get here as well as dying drops, so a drop lights the tint twice, each
            // time in a colour drawn anew.
            tint.color(its.colours[coin()]);
            tint.alpha = 0.6;
        });
    }
};

// Drops of magma, which sink into the target before they burst.
struct EffectImpactLiquidmagma : EffectImpactLightLiquidmagma {
    static constexpr Kind Magma = Kind("LiquidmagmaSheet", 41, 161).fadesIn(0.2).moves([](Particle& p) {
        p.fall();
        p.vy = std::min(p.vy, 20.f);
        if (p.done) p.fade(0.4);
        // This is set after the test above, so the fade begins one frame after the drop passes its
        // goal. The drop keeps falling meanwhile, which is how it sinks in.
        p.done = p.y >= p.goal.y;
    });
    static constexpr Kind Explosion = Kind("LiquidmagmaExplosionSheet", 196, 189).frames("0-5", 2);
    EffectImpactLiquidmagma()
        : EffectImpactLightLiquidmagma({.drop = Magma, .burst = Explosion, .colours = {0xFFCC33, 0xFF0000}}) {
    }
    Point goal() override { return {float(whole(-50, 50)), float(-target.height * real(0, 1))}; }
};

static const Moves here{{"LightLiquidmagma", cast<EffectImpactLightLiquidmagma>},
                        {"Liquidmagma", cast<EffectImpactLiquidmagma>}};

}  // namespace tamlings::battle
