/*
 * Lands one big blow: begin() puts the striking sheet, and its hit makes frame() shake and colour
 * the scene, put a bubble and scatter stars. The variants pass other sheets to the constructor and
 * replace begin() or scatter() where the stroke comes from the side or the stars fly differently;
 * frame() is shared by them all.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A fist as large as the target strikes it, and stars fly.
struct EffectImpactBrutality : Effect {
    // Five pictures of 6 frames last 30, the same 30 that fadesOut() gets, so the fist fades once
    // its run is shown. The tails and the body below keep this tie (7 x 3 = 21, 6 x 3 = 18, 5 x 2
    // = 10); change both numbers together.
    static constexpr Kind Fist =
        Kind("BrutalityFistSheet", 436, 421).frames("0-4", 6).hits(3).rightEnd().fadesOut(0.2, 30);
    static constexpr Kind Bubble = Kind("BrutalityBubbleSheet", 157, 177).grows(0.1).fadesOut(0.05, 0);
    static constexpr Kind Star = Kind("BrutalityStarSheet", 53, 53).falls(0).fadesOut(0.02, 0);
    // The Kinds passed in must outlive the effect, as the static constants here do.
    const Kind &fist, &bubble, &star;
    Blow blow{0x000000, 0.1, 0xFF0000, 0.5};
    // Read at the moment of the hit, so a derived constructor can still set it.
    int trembles = 20;  // frames

    explicit EffectImpactBrutality(const Kind& fist = Fist, const Kind& bubble = Bubble,
                                   const Kind& star = Star)
        : fist(fist), bubble(bubble), star(star) {}
    virtual void scatter(Point at) {
        for (int i = 0; i < 5; ++i)
            put(star, target.front, at)
                .fling(real(2, 7) * sign(), real(-15, -10), 0.8, whole(3, 9) * sign())
                .rotation = whole(0, 359);
    }
    void begin() override { put(fist, target.front, 0, -target.height / 2).scale(0.75).mirror(way < 0); }
    void frame() override {
        onHit([&] {
            const Point middle{0, -target.height / 2};
            blow.strike({.colour = 0.8, .light = 0.8, .screen = 15, .target = trembles});
            put(bubble, target.front, middle);
            scatter(middle);
        });
    }
};

// A bash that the target withstands.
struct EffectImpactMightybash : EffectImpactBrutality {
    static constexpr Kind Bash = Kind(Fist).of("MightybashSheet");
    static constexpr Kind Ring = Kind(Bubble).of("MightybashBubbleSheet");
    static constexpr Kind Sparkle = Kind(Star).of("MightybashStarSheet");
    EffectImpactMightybash() : EffectImpactBrutality(Bash, Ring, Sparkle) { trembles = 0; }
    void scatter(Point at) override {
        for (int i = 0; i < 3; ++i) put(star, target.front, at).fling(real(2, 7) * sign(), real(-15, -10));
    }
};

// A great tail sweeps across the target.
struct EffectImpactMajesticstrikes : EffectImpactBrutality {
    static constexpr Kind Tail =
        Kind("MajesticstrikesTailSheet", 452, 283).frames("0-6", 3).hits(3).rightEnd().fadesOut(0.2, 21);
    static constexpr Kind Ring = Kind(Bubble).of("MajesticstrikesBubbleSheet");
    static constexpr Kind Sparkle = Kind(Star).of("MajesticstrikesStarSheet");
    EffectImpactMajesticstrikes() : EffectImpactBrutality(Tail, Ring, Sparkle) {}
    // Starts 300 short of the target on the caster's side: with way 1 at x -300.
    void begin() override { put(Tail, target.front, -300 * way, -target.height / 2).mirror(way > 0); }
};

// A tail snaps at the target.
struct EffectImpactSnap : EffectImpactBrutality {
    static constexpr Kind Tail =
        Kind("SnapTailSheet", 420, 226).frames("0-5", 3).hits(3).fadesOut(0.2, 18).rightEnd();
    static constexpr Kind Ring = Kind(Bubble).of("SnapBubbleSheet");
    static constexpr Kind Sparkle = Kind(Star).of("SnapStarSheet");
    EffectImpactSnap() : EffectImpactBrutality(Tail, Ring, Sparkle) {}
    void begin() override { put(Tail, target.front, 0, -target.height / 2).mirror(way < 0); }
};

// A heavy body flops down onto the target.
struct EffectImpactFlopdown : EffectImpactBrutality {
    static constexpr Kind Body =
        Kind("FlopdownSheet", 297, 200).frames("0-4", 2).hits(2).rightEnd().fadesOut(0.2, 10);
    static constexpr Kind Burst = Kind("FlopdownExplosionSheet", 185, 185).frames("0-4", 3);
    // star keeps its default here, but the empty scatter() below never puts it.
    EffectImpactFlopdown() : EffectImpactBrutality(Body, Burst) {}
    void scatter(Point) override {}
    void begin() override { put(Body, target.front, -300 * way, -target.height / 2).mirror(way > 0); }
};

static const Moves here{
    {"Brutality", cast<EffectImpactBrutality>},   {"Majesticstrikes", cast<EffectImpactMajesticstrikes>},
    {"Mightybash", cast<EffectImpactMightybash>}, {"Snap", cast<EffectImpactSnap>},
    {"Flopdown", cast<EffectImpactFlopdown>},
};

}  // namespace tamlings::battle
