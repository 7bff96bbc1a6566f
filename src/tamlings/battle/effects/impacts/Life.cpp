/*
 * A band of light climbs through the target while particles spring up round its feet. play() only
 * waits for the light to reach the target's full height; frame() moves it and calls spring() twice
 * whenever pairs is due. The variants override spring() to change what comes up and pass a count
 * of their own.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Green light rises through the target, and leaves spring up round its feet.
struct EffectImpactLife : Effect {
    static constexpr Kind Leaf = Kind("LifeSheet", 89, 52).fadesIn(0.2).falls().fadesOut(0.2, 39);
    static constexpr Kind Sparkle =
        Kind("LifeSparkleSheet", 23, 23).oneOf("0-2").fadesIn(0.2, 0.8).falls().fadesOut(0.2, 39);
    Shape& light = bands(0x00CC00);
    // This counts double calls of spring(), so a count of 10 gives 20 particles.
    Spawns pairs;

    explicit EffectImpactLife(int count = 10) : pairs(count, 1) {}
    virtual void spring() {
        // Over half a turn the cosine runs from 1 to -1 and the sine stays between 0 and 1, so x
        // lies within 100 to either side and y between -20 and -10.
        const double angle = real(0, M_PI), x = std::cos(angle) * real(0, 100);
        const double y = std::sin(angle) * real(0, 10) - 20;
        if (coin())
            put(Leaf, target.outerFront, x, y)
                .scale(real(0.3, 0.6))
                .fling(real(-2, 2), real(-9, -5), 0.4, whole(-10, 10));
        else
            put(Sparkle, target.outerFront, x, y).fling(real(-4, 4), real(-14, -7), 0.2, whole(-10, 10));
    }
    Script play() override {
        co_await until([this] { return light.y <= -target.height; });
    }
    void frame() override {
        // The step is a twentieth of the height, cut to a whole number: 6 for a height of 130.
        // Below a height of 20 it would be 0, and play() would wait for ever, hence the minimum of
        // 1.
        light.y -= std::max(std::trunc(target.height / 20), 1.f);
        if (pairs.due()) {
            spring();
            spring();
        }
    }
};

// Rocks circle round the target while it meditates.
struct EffectImpactMeditate : EffectImpactLife {
    static constexpr Kind Rock = Kind("MeditateRockSheet", 119, 104)
                                     .frames("1", 0)
                                     .fadesIn(0.1)
                                     .fadesOut(0.1, 61)
                                     .moves([](Particle& p) {
                                         p.rotation -= 5;
                                         p.phase += 0.1;
                                         p.x = 150 * std::sin(p.phase);
                                         // y is overwritten on each frame, so the centre of the
                                         // circle has to come from home. At 0.1 radians a frame
                                         // one round takes about 63 frames.
                                         p.y = p.home.y + 150 * std::cos(p.phase);
                                     });
    static constexpr Kind Twinkle = Kind(Sparkle).of("MeditateSparklesSheet");
    EffectImpactMeditate() : EffectImpactLife(5) {
        // The seven rocks start a seventh of a turn apart, at phases of 0, 0.9, 1.8 and so on, and
        // keep that spacing because they all advance alike.
        for (int i = 0; i < 7; ++i) put(Rock, target.front, 0, -target.height / 2).phase = i * 2 * M_PI / 7;
    }
    void spring() override {
        put(Twinkle, target.outerFront, real(-50, 50)).fling(real(-4, 4), real(-14, -7), 0.2, whole(-10, 10));
    }
};

// Only leaves, also behind the target.
struct EffectImpactRenew : EffectImpactLife {
    static constexpr Kind Foliage =
        Kind("RenewSheet", 50, 48).oneOf("0-13").fadesIn(0.2).fadesOut(0.2, 39).falls();
    EffectImpactRenew() : EffectImpactLife(15) {}
    void spring() override {
        const double angle = real(0, M_PI);
        put(Foliage, coin() ? target.outerFront : target.outerBack, std::cos(angle) * real(0, 100),
            std::sin(angle) * real(0, 10) - 20)
            .fling(real(-2, 2), real(-11, -7), 0.4, whole(-10, 10));
    }
};

static const Moves here{
    {"Life", cast<EffectImpactLife>},
    {"Meditate", cast<EffectImpactMeditate>},
    {"Renew", cast<EffectImpactRenew>},
};

}  // namespace tamlings::battle
