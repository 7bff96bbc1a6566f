/*
 * Puts a bolt a frame in front of or behind the target, and breaks each dying bolt into two
 * sparks. What differs between effects travels in Details, so the same frame() serves both. The
 * mace effect starts with no bolts at all, and its landing opens the counter.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Small bolts flicker all over the target, and burn out into sparks.
struct EffectImpactElectrify : Effect {
    static constexpr Kind Bolt = Kind("ElectrifySheet", 262, 253).frames("0-4,3-2", 1, 2).hits(4);
    static constexpr Kind Spark = Kind("ElectrifySheet", 262, 253).falls().fadesOut(0.05, 0);
    struct Details {
        // References, so the kinds handed in must outlive the effect, as the static ones here do.
        const Kind &bolt = Bolt, &spark = Spark;
        Shade colour = 0xFFFF00;
        int count = 39;
    };
    // Must stay declared above tint and bolts, whose initialisers read it: members are set up in
    // the order of their declaration.
    const Details its;
    Tint tint{its.colour, 0.1};
    Spawns bolts{its.count, 1};

    explicit EffectImpactElectrify(const Details& details) : its(details) {}
    virtual void strike(Particle&) { tint.alpha = 0.5; }

    void frame() override {
        if (bolts.left) tint.blink();
        if (bolts.due())
            put(its.bolt, coin() ? target.outerFront : target.outerBack, real(-0.25, 0.25) * target.width,
                -real(0.2, 0.8) * target.height)
                .scale(real(0.2, 0.5))
                .rotation = real(0, 360);
        sweep([&](Particle& p) {
            if (p.hit) strike(p);
            // Compares with its.bolt rather than Bolt, so a replaced kind breaks up too. Sparks
            // that die stop here and breed no more.
            if (!p.dead || !p.is(its.bolt)) return;
            for (int i = 0; i < 2; ++i)
                put(its.spark, *p.parent(), p.at())
                    .scale(real(0.1, 0.2))
                    .fling(real(-10, 11), real(-5, 0), 0.9, whole(20, 40) * sign());
        });
    }
};

// A mace drops out of the sky first.
struct EffectImpactMacesmash : EffectImpactElectrify {
    static constexpr Kind Mace = Kind("MacesmashMaceSheet", 173, 167).moves([](Particle& p) {
        if (p.done) p.fade(0.2);
        // Once done is set, land() is not called again. The fade is tested above, so it begins the
        // step after the landing.
        p.hit = p.done = p.done || p.land();
    });
    // Copies the bolt's frames, timing and hit, and changes the sheet.
    static constexpr Kind Crackle = Kind(Bolt).of("MacesmashSparkSheet");
    static constexpr Kind Scrap = Kind(Spark).of("MacesmashSparkSheet");
    Tint flash{stage.front, 0xFFFFFF, 0.4};
    Shake screen{{-4, 4}, {0, 4}}, shaken{target};

    EffectImpactMacesmash()
        : EffectImpactElectrify({.bolt = Crackle, .spark = Scrap, .colour = 0xF6911F, .count = 0}) {}
    // Sorts the hits: those of the crackles go to the base, which only tints, while the mace's
    // starts the 39 bolts that the constructor held back with a count of 0.
    void strike(Particle& p) override {
        if (!p.is(Mace)) return EffectImpactElectrify::strike(p);
        bolts.start(39);
        flash.alpha = 1;
        screen.start(15);
        shaken.start(25);
    }
    void begin() override { drop(Mace, target.feet()).fling(0, 5, 0.9, 5); }
};

static const Moves here{{"Electrify", cast<EffectImpactElectrify>, {.soundFrom = 200}},
                        {"Macesmash", cast<EffectImpactMacesmash>, {.soundFrom = 200}}};

}  // namespace tamlings::battle
