/*
 * Drops things on the target and bursts them where they hit. frame() handles the hits and then
 * asks for the next launch, through the virtual launch() and burst(), so the variants change what
 * falls and what it leaves without touching the blow. EffectImpactHailstorm adds a second stream
 * of its own.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Six bolts drop from the sky, each onto another part of the target, and explode.
struct EffectImpactBrainybolts : Effect {
    static constexpr Kind Bolt =
        Kind("BrainyboltsBoltSheet", 93, 106).frames("0-3", 3).loops().fadesIn(0.1).drops();
    static constexpr Kind Explosion = Kind("BrainyboltsExplosionSheet", 333, 287).frames("0-4", 3);
    Blow blow;
    Spawns bolts{6, 11};

    explicit EffectImpactBrainybolts(Shade colour = 0x6B26DF) : blow(colour) {}
    virtual void launch() { drop(Bolt, target.spot(), 106).fling(0, 5, 0.9); }
    virtual void burst(Point at) { put(Explosion, stage.front, at); }
    void frame() override {
        onHit([&](Particle& p) {
            blow.strike();
            burst(p.at());
        });
        if (bolts.due()) launch();
    }
};

// Burning hearts.
struct EffectImpactFlaminghearts : EffectImpactBrainybolts {
    static constexpr Kind Heart =
        Kind("FlamingheartsSheet", 75, 196).frames("0-3", 3).loops().fadesIn(0.1).drops();
    static constexpr Kind Blaze = Kind("FlamingheartsExplosionSheet", 280, 264).frames("0-4", 3);
    EffectImpactFlaminghearts() : EffectImpactBrainybolts(0xFF0000) {}
    void launch() override { drop(Heart, target.spot(), 98).fling(0, 5, 0.9); }
    void burst(Point at) override { put(Blaze, stage.front, at); }
};

// Fifteen hailstones, which splinter.
struct EffectImpactHailstorm : EffectImpactBrainybolts {
    static constexpr Kind Stone =
        Kind("HailstormProjectileSheet", 65, 98).frames("0-1", 3).loops().foot().drops();
    static constexpr Kind Chip =
        Kind("HailstormExplosionSheet", 41, 40).oneOf("0-1").falls(0).fadesOut(0.02, 0);
    // Runs in place of the base's bolts, whose count the constructor sets to 0, so the base's
    // frame() launches nothing here.
    Spawns stones{15, 3};
    EffectImpactHailstorm() : EffectImpactBrainybolts(0x00CCFF) { bolts.left = 0; }
    void burst(Point at) override {
        for (int i = 0; i < 3; ++i) put(Chip, stage.front, at).scale(real(0.3, 1)).scatter();
    }
    void frame() override {
        // Still needed with no bolts left: it handles the hits of the stones and calls burst() for
        // them.
        EffectImpactBrainybolts::frame();
        if (!stones.due()) return;
        const double size = real(0.4, 1.1);
        drop(Stone, target.spot(), 98 * size).scale(size).fling(0, 2);
    }
};

static const Moves here{
    {"Brainybolts", cast<EffectImpactBrainybolts>},
    {"Flaminghearts", cast<EffectImpactFlaminghearts>},
    {"Hailstorm", cast<EffectImpactHailstorm>},
};

}  // namespace tamlings::battle
