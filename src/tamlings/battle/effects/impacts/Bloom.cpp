#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Fifty petals hop up round the feet of the target, which blinks, and shines at the end.
struct EffectImpactBloom : Effect {
    static constexpr Kind Petal = Kind("BloomSheet", 139, 140).oneOf("0-2").drops();
    const Kind& petal;
    const double slowest, fastest;
    Tint tint;
    Spawns pairs{25, 2};

    explicit EffectImpactBloom(const Kind& petal = Petal, double slowest = 6, double fastest = 10,
                               Shade colour = 0xFFFFFF, float strength = 0.6f)
        : petal(petal), slowest(slowest), fastest(fastest), tint(colour) {
        tint.blinks(strength, 1);
    }
    virtual double size() { return real(0.3, 0.8); }
    Script play() override {
        co_await frames(49);
        tint.shines(0.1);
    }
    void frame() override {
        if (pairs.due())
            for (int i = 0; i < 2; ++i) hop(petal, slowest, fastest).scale(size());
    }
};

// Rubble.
struct EffectImpactRubble : EffectImpactBloom {
    static constexpr Kind Piece = Kind("RubbleSheet", 67, 53).oneOf("0-2").drops();
    EffectImpactRubble() : EffectImpactBloom(Piece) {}
    double size() override { return real(0.7, 0.9); }
};

// Flowers, which hop higher; it blinks to the end.
struct EffectImpactRosyriot : EffectImpactBloom {
    static constexpr Kind Flower = Kind("RosyriotSheet", 53, 44).oneOf("0-4").drops();
    EffectImpactRosyriot() : EffectImpactBloom(Flower, 10, 15, 0xFF0000, 0.8f) {}
    double size() override { return 1; }
    Script play() override { return {}; }
};

static const Moves here{
    {"Bloom", cast<EffectImpactBloom>},
    {"Rubble", cast<EffectImpactRubble>},
    {"Rosyriot", cast<EffectImpactRosyriot>},
};

}  // namespace tamlings::battle
