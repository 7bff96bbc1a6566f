/*
 * A bolt strikes the target as soon as it appears, and its hit then brings a spark and whatever
 * burst() adds. The base throws atoms there. The variant with the cloud replaces the pictures and
 * colours, leaves the atoms out and starts from play() instead of begin().
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A bolt of lightning strikes at once, and knocks atoms out of the target.
struct EffectImpactChargedcharge : Effect {
    static constexpr Kind Bolt =
        Kind("ChargedchargeBoltSheet", 294, 846).frames("0-1", 2).foot().fadesOut(0.3, 4).hits();
    static constexpr Kind Spark = Kind("ChargedchargeSparkSheet", 333, 287).frames("0-4", 2, 3);
    static constexpr Kind Atom =
        Kind("ChargedchargeAtomSheet", 75, 75).frames("0-3", 2).loops().moves([](Particle& p) {
            p.fall();
            if (p.y > 0) p.fade(0.1);  // below the feet, where some leap up from
        });
    struct Details {
        const Kind &bolt = Bolt, &spark = Spark;
        Shade colour = {0xFFFF00, 0x3CF0F9}, flash = {0xFFFFFF, 0x0099CC};
    };
    // Declared before blow, which takes its colours from it.
    const Details its;
    Blow blow{its.colour, 0.03, its.flash};

    explicit EffectImpactChargedcharge(const Details& details) : its(details) {}
    virtual void burst() {
        // Each atom starts at a spot on the target, leaps up at 10 to 15 and is pulled back by 0.8
        // a frame.
        for (int i = 0; i < 5; ++i)
            put(Atom, target.front, target.opaque()).fling(real(-5, 5), real(-15, -10), 0.8, whole(-49, 0));
    }

    void begin() override {
        put(its.bolt, target.front, real(-50, 50));
        blow.strike();
    }
    void frame() override {
        onHit([&] {
            put(its.spark, target.front, 0, -100);
            burst();
        });
    }
};

// The bolt comes out of a cloud.
struct EffectImpactLightningbolt : EffectImpactChargedcharge {
    static constexpr Kind Lightning = Kind(Bolt).of("LightningboltBoltSheet");
    static constexpr Kind Glare = Kind(Spark).of("LightningboltSparkSheet");
    static constexpr Kind Cloud = Kind("LightningboltCloudSheet", 527, 282).frames("0-2", 4);
    EffectImpactLightningbolt()
        : EffectImpactChargedcharge({.bolt = Lightning,
                                     .spark = Glare,
                                     .colour = {0xFFFF00, 0x0000FF},
                                     .flash = {0xFFFFFF, 0x000000}}) {}
    void burst() override {}
    // Left empty because play() calls the base version itself; otherwise the bolt would strike
    // twice.
    void begin() override {}
    Script play() override {
        co_await frames(1);
        // The qualified name is needed: a plain begin() would reach the empty override.
        EffectImpactChargedcharge::begin();
        put(Cloud, target.front).scale(0.75);
    }
};

static const Moves here{{"Chargedcharge", cast<EffectImpactChargedcharge>},
                        {"Lightningbolt", cast<EffectImpactLightningbolt>}};

}  // namespace tamlings::battle
