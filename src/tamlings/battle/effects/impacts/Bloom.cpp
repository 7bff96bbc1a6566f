#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Fifty petals hop up round the feet of the target, which blinks, and shines at the end.
struct EffectImpactBloom : Effect {
    static constexpr Kind Petal = Kind("BloomSheet", 139, 140).oneOf("0-2").drops();
    struct Details {
        const Kind& petal = Petal;
        double slowest = 6, fastest = 10;
        Shade colour = 0xFFFFFF;
        float strength = 0.6;  // of the tint
    };
    const Details its;
    Tint tint{its.colour};
    Spawns pairs{25, 2};

    explicit EffectImpactBloom(const Details& details) : its(details) { tint.blinks(its.strength, 1); }
    virtual double size() { return real(0.3, 0.8); }
    Script play() override {
        co_await frames(49);
        tint.shines(0.1);
    }
    void frame() override {
        if (pairs.due())
            for (int i = 0; i < 2; ++i) hop(its.petal, its.slowest, its.fastest).scale(size());
    }
};

// Rubble.
struct EffectImpactRubble : EffectImpactBloom {
    static constexpr Kind Piece = Kind("RubbleSheet", 67, 53).oneOf("0-2").drops();
    EffectImpactRubble() : EffectImpactBloom({.petal = Piece}) {}
    double size() override { return real(0.7, 0.9); }
};

// Flowers, which hop higher; the target blinks to the end.
struct EffectImpactRosyriot : EffectImpactBloom {
    static constexpr Kind Flower = Kind("RosyriotSheet", 53, 44).oneOf("0-4").drops();
    EffectImpactRosyriot()
        : EffectImpactBloom(
              {.petal = Flower, .slowest = 10, .fastest = 15, .colour = 0xFF0000, .strength = 0.8}) {}
    double size() override { return 1; }
    Script play() override { return {}; }
};

static const Moves here{
    {"Bloom", cast<EffectImpactBloom>},
    {"Rubble", cast<EffectImpactRubble>},
    {"Rosyriot", cast<EffectImpactRosyriot>},
};

}  // namespace tamlings::battle
