/*
 * Plays one jet sheet in front of the target and answers its hits with a shake and three splashes.
 * begin() puts up the jet, and frame() listens for its hits through onHit.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A jet of water surges at the target five times.
struct EffectImpactWaterpressure : Effect {
    // Counted from 0, entries 6, 8, 12, 14 and 18 of the frame list are all picture 6, so a change
    // to the list must move the hits too.
    static constexpr Kind Jet = Kind("WaterpressureSheet", 302, 300)
                                    .frames("0-7,6-4,5-7,6-4,5-7", 2)
                                    .hits("6,8,12,14,18")
                                    .corner(-262, -300)
                                    .fadesIn(0.1)
                                    .fadesOut(0.2, 40);
    static constexpr Kind Splash = Kind("WaterpressureExplosionSheet", 185, 185).frames("0-4", 2);
    // Copies of Splash that differ in the last number alone.
    static constexpr Kind Splashes[] = {Kind(Splash).frames("0-4", 2, 1), Kind(Splash).frames("0-4", 2, 3),
                                        Kind(Splash).frames("0-4", 2, 5)};
    Shake shaken{target};

    void begin() override { put(Jet, stage.front, target.x, target.y - target.height / 4).mirror(way < 0); }
    void frame() override {
        onHit([&] {
            shaken.start(15);
            for (const Kind& splash : Splashes) put(splash, stage.front, target.spot());
        });
    }
};

static const Moves here{{"Waterpressure", cast<EffectImpactWaterpressure>}};

}  // namespace tamlings::battle
