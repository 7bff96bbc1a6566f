#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A fist as large as the target strikes it, and stars fly.
struct EffectImpactBrutality : Effect {
    static constexpr Kind Fist =
        Kind("BrutalityFistSheet", 436, 421).frames("0-4", 6).hits(3).rightEnd().fadesOut(0.2, 30);
    static constexpr Kind Bubble = Kind("BrutalityBubbleSheet", 157, 177).grows(0.1).fadesOut(0.05, 0);
    static constexpr Kind Star = Kind("BrutalityStarSheet", 53, 53).falls(0).fadesOut(0.02, 0);
    const Kind &fist, &bubble, &star;
    Blow blow{0x000000, 0.1, 0xFF0000, 0.5};

    explicit EffectImpactBrutality(const Kind& fist = Fist, const Kind& bubble = Bubble,
                                   const Kind& star = Star)
        : fist(fist), bubble(bubble), star(star) {}

    void begin() override {
        put(fist, target.front, 0, -target.height / 2).scale(0.75).mirror(target.isPlayer);
    }
    virtual void strike(Point at) {
        blow.strike({.colour = 0.8, .light = 0.8, .screen = 15, .target = 20});
        put(bubble, target.front, at);
        for (int i = 0; i < 5; ++i)
            put(star, target.front, at)
                .fling(real(2, 7) * sign(), real(-15, -10), 0.8, whole(3, 9) * sign())
                .rotation = whole(0, 359);
    }
    void frame() override {
        onHit([&] { strike({0, -target.height / 2}); });
    }
};

// It bashes the target, which stands firm.
struct EffectImpactMightybash : EffectImpactBrutality {
    static constexpr Kind Bash = Kind(Fist).of("MightybashSheet");
    static constexpr Kind Ring = Kind(Bubble).of("MightybashBubbleSheet");
    static constexpr Kind Sparkle = Kind(Star).of("MightybashStarSheet");
    EffectImpactMightybash() : EffectImpactBrutality(Bash, Ring, Sparkle) {}
    void strike(Point at) override {
        blow.strike({.colour = 0.8, .light = 0.8, .screen = 15, .target = 0});
        put(bubble, target.front, at);
        for (int i = 0; i < 3; ++i) put(star, target.front, at).fling(real(2, 7) * sign(), real(-15, -10));
    }
};

// A great tail sweeps across it.
struct EffectImpactMajesticstrikes : EffectImpactBrutality {
    static constexpr Kind Tail =
        Kind("MajesticstrikesTailSheet", 452, 283).frames("0-6", 3).hits(3).rightEnd().fadesOut(0.2, 21);
    static constexpr Kind Ring = Kind(Bubble).of("MajesticstrikesBubbleSheet");
    static constexpr Kind Sparkle = Kind(Star).of("MajesticstrikesStarSheet");
    EffectImpactMajesticstrikes() : EffectImpactBrutality(Tail, Ring, Sparkle) {}
    void begin() override { put(Tail, target.front, -300 * way, -target.height / 2).mirror(way > 0); }
};

static const Moves here{
    {"Brutality", cast<EffectImpactBrutality>},
    {"Majesticstrikes", cast<EffectImpactMajesticstrikes>},
    {"Mightybash", cast<EffectImpactMightybash>},
};

}  // namespace tamlings::battle
