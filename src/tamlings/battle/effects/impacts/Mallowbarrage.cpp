/*
 * A timer lobs shots at the target, and each one that lands tints and shakes it and calls
 * explode(). The variants pass their kinds, colours and timing in Details and, where that is not
 * enough, override launch() or explode(). frame() sweeps before it launches, so a new shot is not
 * tested for landing in the frame that creates it.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// The caster lobs ten mallows; each bursts where it touches the target.
struct EffectImpactMallowbarrage : Effect {
    static constexpr Kind Mallow = Kind("MallowbarrageProjectileSheet", 77, 61).fadesIn(0.2).falls();
    static constexpr Kind Burst = Kind("MallowbarrageExplosionSheet", 136, 41).frames("0-6", 3);
    // A variant names only what differs from the mallows, and must name it in the order of these
    // fields. The kinds are held by reference and must outlive the effect.
    struct Details {
        const Kind &shot = Mallow, &burst = Burst;
        double burstSize = 1;
        Shade colour = 0xBEED8D;
        float strength = 0.6;  // of the tint
        int count = 10, every = 3;
    };
    // This must stay ahead of tint and shots, whose initialisers read it.
    const Details its;
    Tint tint{its.colour, 0.04};
    Shake shaken{target};
    Spawns shots{its.count, its.every};

    explicit EffectImpactMallowbarrage(const Details& details) : its(details) {}
    virtual void launch() { lob(its.shot); }
    virtual void explode(Point at) { put(its.burst, stage.front, at.x, at.y).scale(its.burstSize); }
    void frame() override {
        sweep([&](Particle& p) {
            // Bursts are swept along with the shots, so the kind is tested first and lands() is
            // asked only about shots.
            if (!p.is(its.shot) || !lands(p)) return;
            tint.alpha = its.strength;
            shaken.start(15);
            explode(p.at());
        });
        if (shots.due()) launch();
    }
};

// Leeches, which leave small bites.
struct EffectImpactLeechdrain : EffectImpactMallowbarrage {
    static constexpr Kind Leech =
        Kind("LeechdrainProjectileSheet", 56, 55).frames("0-6", 3).loops().fadesIn(0.2).falls();
    static constexpr Kind Bite = Kind("LeechdrainExplosionSheet", 276, 276).frames("0-4", 3);
    // Colour, strength, count and timing stay as for the mallows; the bite is drawn at 0.6 of its
    // size.
    EffectImpactLeechdrain() : EffectImpactMallowbarrage({.shot = Leech, .burst = Bite, .burstSize = 0.6}) {}
};

// Cactuses, which explode.
struct EffectImpactCactusbombshell : EffectImpactMallowbarrage {
    static constexpr Kind Cactus =
        Kind("CactusbombshellProjectileSheet", 61, 60).oneOf("0-2").fadesIn(0.2).falls();
    static constexpr Kind Explosion = Kind("CactusbombshellExplosionSheet", 152, 148).frames("0-3", 3);
    EffectImpactCactusbombshell() : EffectImpactMallowbarrage({.shot = Cactus, .burst = Explosion}) {}
};

// Burning coals, one at a time.
struct EffectImpactFlamestrike : EffectImpactMallowbarrage {
    static constexpr Kind Coal =
        Kind("FlamestrikeProjectileSheet", 100, 80).frames("0-3", 3, 2).loops().falls();
    static constexpr Kind Explosion = Kind("FlamestrikeExplosionSheet", 213, 173).frames("0-3", 3);
    // Six coals nine frames apart take 45 frames from first to last, where ten mallows three
    // frames apart take 27.
    EffectImpactFlamestrike()
        : EffectImpactMallowbarrage(
              {.shot = Coal, .burst = Explosion, .colour = {0xBEED8D, 0x5907B5}, .count = 6, .every = 9}) {}
};

// Rocks that tumble.
struct EffectImpactRockflip : EffectImpactMallowbarrage {
    static constexpr Kind Rock =
        Kind("RockflipProjectileSheet", 89, 80).frames("0-3,3", 3, 2).loops(1).fadesIn(0.2).falls();
    static constexpr Kind Explosion = Kind("RockflipExplosionSheet", 198, 154).frames("0-5", 3);
    EffectImpactRockflip() : EffectImpactMallowbarrage({.shot = Rock, .burst = Explosion}) {}
    // A random first frame keeps the rocks from tumbling in step.
    void launch() override { lob(Rock).frame = whole(0, 3); }
};

// Rocks, which come from the caster's feet and do not burst.
struct EffectImpactRockcharge : EffectImpactMallowbarrage {
    static constexpr Kind Rock = Kind("RockchargeSheet", 47, 30).oneOf("0-4").fadesIn(0.2).falls();
    // The base calls explode() for each shot that lands, so "no burst" has to be a kind too: one
    // without a picture that lives for a single frame.
    static constexpr Kind Nothing = Kind().lives(1);
    EffectImpactRockcharge()
        : EffectImpactMallowbarrage(
              {.shot = Rock, .burst = Nothing, .colour = {0xFF0000, 0x71494C}, .strength = 0.8, .every = 2}) {
    }
    // Only the height is replaced, after lob() has set up the shot; the rest of what lob() chose
    // stays.
    void launch() override { lob(Rock).y = caster.y; }
};

// Mud bombs. Those that miss do not burst.
struct EffectImpactMummymudbomb : EffectImpactMallowbarrage {
    static constexpr Kind Bomb =
        Kind("MummymudbombProjectileSheet", 85, 91).frames("0-2,1", 2, 3).loops().fadesIn(0.2).falls();
    static constexpr Kind Mud = Kind("MummymudbombExplosionSheet", 536, 505).frames("0-3", 3);
    EffectImpactMummymudbomb()
        : EffectImpactMallowbarrage(
              {.shot = Bomb, .burst = Mud, .colour = 0xF9C23C, .strength = 0.8, .count = 5, .every = 6}) {}
    void explode(Point at) override {
        // Only the burst depends on this test. frame() has already set the tint and the shake, so
        // a bomb that misses still shows those.
        if (target.covers(at)) EffectImpactMallowbarrage::explode(at);
    }
};

static const Moves here{
    {"Rockflip", cast<EffectImpactRockflip>},
    {"Rockcharge", cast<EffectImpactRockcharge>},
    {"Cactusbombshell", cast<EffectImpactCactusbombshell>},
    {"Flamestrike", cast<EffectImpactFlamestrike>},
    {"Leechdrain", cast<EffectImpactLeechdrain>},
    {"Mallowbarrage", cast<EffectImpactMallowbarrage>},
    {"Mummymudbomb", cast<EffectImpactMummymudbomb>},
};

}  // namespace tamlings::battle
