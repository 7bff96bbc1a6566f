/*
 * The base picks the time, layer and place of a grain, and leaves its making to start() and its
 * hit to vanish(). Refrigerate replaces the first with spinning flakes, and Barrage builds on that
 * and replaces the second, so that its flakes break up.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Pollen drifts down over the target, behind and before it.
struct EffectImpactPollen : Effect {
    // Shared by grains and flakes; the turn shows where start() sets a spin.
    static constexpr auto drifting = [](Particle& p) {
        p.sway(3);
        p.y += 2;
        p.rotation += p.spin;
    };
    static constexpr Kind Grain =
        Kind("PollenSheet", 37, 36).fadesIn(0.2).fadesOut(0.1, 30).hits().moves(drifting);
    Tint tint;
    Spawns grains{15, 4};

    explicit EffectImpactPollen(uint32_t colour = 0xFFCC66) : tint(colour, 0.1) {}
    virtual void start(Container& layer, Point at) { put(Grain, layer, at).scale(real(0.35, 0.7)); }
    virtual void vanish(Particle&) {}
    void frame() override {
        // The parity of the count picks the layer, so grains alternate between front and back.
        if (grains.due())
            start(grains.left % 2 ? target.outerFront : target.outerBack,
                  {float(whole(-70, 70)), -target.height});
        onHit([&](Particle& p) {
            tint.alpha = 0.6;
            vanish(p);
        });
    }
};

// Flakes of ice, which spin.
struct EffectImpactRefrigerate : EffectImpactPollen {
    static constexpr Kind Flake =
        Kind("RefrigerateSheet", 327, 346).fadesIn(0.2).fadesOut(0.1, 45).hits().moves(drifting);
    // A reference, so a subclass must pass a kind that outlives the effect, such as a static one.
    const Kind& flake;
    explicit EffectImpactRefrigerate(const Kind& flake = Flake)
        : EffectImpactPollen(0x3EC0C9), flake(flake) {}
    void start(Container& layer, Point at) override { put(flake, layer, at).scale(0.2).spin = 5; }
};

// The flakes burst into stones.
struct EffectImpactBarrage : EffectImpactRefrigerate {
    // A copy of Flake with another sheet; its fades, hits and drift stay the same.
    static constexpr Kind Ice = Kind(Flake).of("BarrageFlakeSheet");
    static constexpr Kind Stone =
        Kind("BarrageRockSheet", 41, 40).oneOf("0-1").falls(0).fadesOut(0.02, 0).hits();
    EffectImpactBarrage() : EffectImpactRefrigerate(Ice) {}
    void vanish(Particle& p) override {
        // Stones have hits too and come through the same handler. Without this test each would
        // burst into three more, without end.
        if (!p.is(Ice)) return;
        for (int i = 0; i < 3; ++i) put(Stone, *p.parent(), p.at()).scale(real(0.6, 1)).scatter(15);
    }
};

static const Moves here{
    {"Pollen", cast<EffectImpactPollen>},
    {"Refrigerate", cast<EffectImpactRefrigerate>},
    {"Barrage", cast<EffectImpactBarrage>},
};

}  // namespace tamlings::battle
