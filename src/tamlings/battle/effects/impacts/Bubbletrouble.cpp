/*
 * Bubbles climb from under the target, and each one that reports a hit is answered with a splash,
 * a stronger tint and a call to pop(). The base effect does this in frame(), while the others
 * mostly hand it different pictures, colours and numbers through Details. The puddle variants also
 * use begin() to lay a puddle, and one overrides pop() to light and shake the stage. The table at
 * the end ties move names to the effects.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Bubbles rise from the target's feet, and pop.
struct EffectImpactRelentlessbubbles : Effect {
    static constexpr auto rising = [](const char* sheet, int size) {
        return Kind(sheet, size, size).fadesIn(0.2).rises();
    };
    static constexpr Kind Large = rising("RelentlessbubblesBubbleSheet", 82);
    static constexpr Kind Burst = Kind("RelentlessbubblesSplashSheet", 135, 113).frames("0-2", 3);
    struct Details {
        // These are references, so whatever they name must outlive the effect. The static
        // constexpr kinds do.
        const Kind &bubble = Large, &splash = Burst;
        Shade colour = 0x0000FF;
        double speed = 6;
        int count = 20, every = 3, first = 1;
    };
    // Keep this declared before tint and bubbles: members are initialised in order of declaration,
    // and both of those read it.
    const Details its;
    Tint tint{its.colour, 0.1};
    Spawns bubbles{its.count, its.every, its.first};

    explicit EffectImpactRelentlessbubbles(const Details& details) : its(details) {}
    virtual void pop() {}
    void frame() override {
        onHit([&](Particle& p) {
            put(its.splash, target.front, p.at()).scale(1.25);
            tint.alpha = 0.6;
            pop();
        });
        if (bubbles.due()) {
            Particle& p = put(its.bubble, target.front, real(-100, 100)).scale(real(0.5, 1));
            // Up is negative y. At speed 6 a bubble starts with 6 to 7.8 upward and no gravity,
            // and the random sign lets some sway the opposite way to others.
            p.fling(0, -its.speed * real(1, 1.3), 0).wave = 3 * sign();
            // Each bubble gets its own height to end at, so they don't all pop in one line.
            p.goal.y = whole(-199, -50);
        }
    }
};

// The bubbles come out of a puddle, which spreads under the target.
struct EffectImpactPoisonedpuddle : EffectImpactRelentlessbubbles {
    static constexpr auto spreading = [](const char* sheet) {
        return Kind(sheet, 241, 120).frames("0-16", 4);
    };
    static constexpr Kind Puddle = spreading("PoisonedpuddlePuddleSheet");
    static constexpr Kind Bubble = rising("PoisonedpuddleBubbleSheet", 40);
    static constexpr Kind Splash = Kind("PoisonedpuddleSplashSheet", 77, 78).frames("0-1", 3);
    const Kind& puddle;

    // The base copies Details, so the temporary default may vanish once the constructor returns.
    // The kinds it refers to are static and stay.
    explicit EffectImpactPoisonedpuddle(const Kind& puddle = Puddle,
                                        const Details& details = {.bubble = Bubble,
                                                                  .splash = Splash,
                                                                  .colour = 0x00FF00,
                                                                  .speed = 10,
                                                                  .count = 10,
                                                                  .first = 6})
        : EffectImpactRelentlessbubbles(details), puddle(puddle) {}
    void begin() override { put(puddle, target.outerFront, 0, 10); }
};

// Purple puddles.
struct EffectImpactPurplepuddles : EffectImpactPoisonedpuddle {
    static constexpr Kind Purple = spreading("PurplePuddlesPuddleSheet");
    static constexpr Kind Ball = rising("PurplePuddlesBubbleSheet", 40);
    // This copies Splash and changes the sheet, so the new sheet must be laid out in pictures of
    // the same size and order.
    static constexpr Kind Drops = Kind(Splash).of("PurplePuddlesSplashSheet");
    EffectImpactPurplepuddles()
        : EffectImpactPoisonedpuddle(
              Purple,
              {.bubble = Ball, .splash = Drops, .colour = 0x6633CC, .speed = 10, .count = 10, .first = 6}) {}
};

// The stage trembles with each bubble.
struct EffectImpactBubbletrouble : EffectImpactPoisonedpuddle {
    static constexpr Kind Water = spreading("BubbletroublePuddleSheet");
    static constexpr Kind Ball = rising("BubbletroubleBubbleSheet", 40);
    static constexpr Kind Drops = Kind(Splash).of("BubbletroubleSplashSheet");
    // This is separate from the inherited tint, which frame() has already set to 0.6 by the time
    // pop() runs.
    Tint flash{stage.front, 0xFFFFFF, 0.5};
    Shake screen;

    EffectImpactBubbletrouble()
        : EffectImpactPoisonedpuddle(Water, {.bubble = Ball,
                                             .splash = Drops,
                                             .colour = {0x00CCFF, 0x003366},
                                             .speed = 10,
                                             .count = 15,
                                             .every = 2,
                                             .first = 6}) {}
    void pop() override {
        flash.alpha = 1;
        screen.start(20);
    }
};

static const Moves here{
    {"Bubbletrouble", cast<EffectImpactBubbletrouble>},
    {"Poisonedpuddle", cast<EffectImpactPoisonedpuddle>},
    {"Purplepuddles", cast<EffectImpactPurplepuddles>},
    {"Relentlessbubbles", cast<EffectImpactRelentlessbubbles>},
};

}  // namespace tamlings::battle
