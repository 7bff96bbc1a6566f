/*
 * launch() puts each block at one edge of the stage with the target as its goal, and roll()
 * carries it through to the other edge. Passing the goal is the hit, which colours and shakes the
 * target and calls chip() three times. The second effect keeps the path and overrides start() and
 * chip() for its own look.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Blocks of ice roll over the whole stage, and break pieces off the target.
struct EffectImpactIceroll : Effect {
    static void roll(Particle& p) {  // from one edge to the other
        // A block starts exactly at home.x, so >= would end it at once. One put at -400 lives
        // until it is beyond 400, well past its goal.
        p.dead = std::abs(p.x) > std::abs(p.home.x);
        p.hit = p.pass();
        p.bob(3);
        p.rotation += p.spin;
    }
    static constexpr Kind Block = Kind("IcerollSheet", 213, 210).oneOf("0-3").fadesIn(0.2).moves(roll);
    static constexpr Kind Chip = Kind("IcerollExplosionSheet", 41, 40).falls(0).fadesOut(0.02, 0);
    struct Details {
        const Kind& block = Block;
        Shade colour = 0x73B4C7;
        int every = 2, high = 60;  // `high`: above the ground
    };
    // tint and blocks are built from this, so it must come before them.
    const Details its;
    Tint tint{its.colour, 0.1};
    Shake screen{{-5, 5}, {0, 5}}, shaken{target, {-20, 19}, {-6, 5}};
    Spawns blocks{6, its.every};

    explicit EffectImpactIceroll(const Details& details) : its(details) {}
    virtual void start(Particle& p) {
        p.spin = whole(15, 24) * way;
        // The count has already gone down when launch() runs: the first of six blocks sees 5.
        if (blocks.left == 5) p.frame = 0;  // the first one
    }
    virtual void chip(Point at) { put(Chip, stage.front, at).scale(real(0.3, 1)).scatter(); }
    void launch() {
        const float edge = std::trunc(stage.top.width() / 2);
        Particle& p = put(its.block, stage.front, -edge * way, target.y - its.high + real(0, 20));
        p.stopAt(target.feet());
        p.phase = real(3, 6);
        p.vx = whole(20, 27) * way;
        // Called last, so an override can change whatever launch() has set.
        start(p);
    }
    void frame() override {
        onHit([&] {
            tint.alpha = 0.8;
            shaken.startNow(25);
            for (int i = 0; i < 3; ++i)
                chip(target.middle() + Point{float(real(-20, 20)), float(real(-20, 20))});
        });
        // Renewed in small doses, so the stage shakes while anything is about, chips too, and
        // stops soon after.
        if (!particles.empty()) screen.startNow(2);
        if (blocks.due()) launch();
    }
};

// Cogs of all sizes.
struct EffectImpactKillercogs : EffectImpactIceroll {
    static constexpr Kind Cog =
        Kind("KillercogsCogSheet", 257, 241).frames("0-1", 3).loops().fadesIn(0.2).moves(roll);
    static constexpr Kind Rock = Kind("KillercogsRockSheet", 50, 47).oneOf("0-2").falls(0);
    EffectImpactKillercogs()
        : EffectImpactIceroll({.block = Cog, .colour = 0x955B4B, .every = 5, .high = 70}) {}
    void start(Particle& p) override { p.scale(real(0.2, 1.1)); }
    void chip(Point at) override {
        put(Rock, stage.front, at).fling(real(-8, 7), real(-11, -5), 0.8, whole(5, 10));
    }
};

static const Moves here{{"Iceroll", cast<EffectImpactIceroll>}, {"Killercogs", cast<EffectImpactKillercogs>}};

}  // namespace tamlings::battle
