/*
 * Two spawns run side by side in frame(): big clouds, and pairs of smaller puffs that also take
 * away some of the target's alpha. Meanwhile play() waits for quiet() and then brings the target's
 * picture back. The second move is the same effect with other Details.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// The target vanishes in clouds and smoke, and comes back.
struct EffectImpactMistyeyed : Effect {
    static constexpr Kind Cloud = Kind("MistyeyedCloudSheet", 464, 296).frames("0-6", 3).hits(3);
    // What the moves differ in. The kind is held by reference, so it must outlive the effect, as
    // the static kinds here do.
    struct Details {
        const Kind& cloud = Cloud;
        int clouds = 3, puffs = 4, first = 1;
    };
    // Must be declared before clouds and smoke, whose initial values read it.
    const Details its;
    Tint tint{0xFFFFFF, 0.1}, flash{stage.front, 0xFFFFFF, 0.4};
    Shake screen;
    Spawns clouds{its.clouds, 3}, smoke{its.puffs, 3, its.first};

    explicit EffectImpactMistyeyed(const Details& details) : its(details) {}

    Script play() override {
        co_await until([this] { return quiet(); });
        co_await tween(target.picture, 0.5, {.alpha = 1});
    }
    void frame() override {
        // Each cloud is turned by 135 degrees against the one before, so the one sheet does not
        // look repeated.
        if (clouds.due()) put(its.cloud, target.outerFront, 0, -50).rotation = 135 * clouds.left;
        if (smoke.due()) {
            for (int i = 0; i < 2; ++i)
                put(its.cloud, target.outerFront, target.opaque()).scale(real(0.2, 0.6)).alpha =
                    real(0.4, 0.7);
            screen.startNow(15);
            // From 1, four rounds of smoke lead to -0.2, and the eight of Perishedpuff to -1.4.
            target.picture.alpha -= 0.3f;  // below 0: it takes its time to come back
        }
        onHit([&] { flash.alpha = tint.alpha = 0.6; });
    }
};

// Dark clouds, and twice as much smoke.
struct EffectImpactPerishedpuff : EffectImpactMistyeyed {
    static constexpr Kind Dark = Kind(Cloud).of("PerishedpuffCloudSheet");
    EffectImpactPerishedpuff()
        : EffectImpactMistyeyed({.cloud = Dark, .clouds = 1, .puffs = 8, .first = 3}) {}
};

static const Moves here{{"Mistyeyed", cast<EffectImpactMistyeyed>},
                        {"Perishedpuff", cast<EffectImpactPerishedpuff>}};

}  // namespace tamlings::battle
