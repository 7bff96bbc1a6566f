/*
 * A single cloud moves by its own kind, independent of the bursts, which are spawned at spots on
 * the target. The hurt is tied to a burst's hit, not to its spawning, so the colour comes when the
 * ice is already open.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A cloud of snow rises through the target, and ice bursts on it three times.
struct EffectImpactSnowshimmer : Effect {
    static constexpr Kind Cloud = Kind("SnowshimmerCloudSheet", 179, 240)
                                      .frames("0-2", 5, 3)
                                      .loops()
                                      .corner(-89, 0)
                                      .fadesIn(0.1)
                                      .moves([](Particle& p) {
                                          p.y -= 10;
                                          p.sway(5);
                                          // At 10 a tick the cloud is some 400 up by age 40. Its
                                          // pictures loop and would not end it, so it fades from
                                          // there, in about ten ticks from full alpha.
                                          if (p.age > 40) p.fade(0.1);
                                      });
    static constexpr Kind Burst = Kind("SnowshimmerExplosionSheet", 185, 185).frames("0-4", 3).hits(2);
    Hurt hurt{0x0000FF, 0.2};
    Spawns bursts{3, 7, 3};

    void begin() override { put(Cloud, stage.front, target.feet()); }
    void frame() override {
        onHit([&] { hurt.strike(0.8, 15); });
        if (bursts.due()) put(Burst, stage.front, target.spot());
    }
};

static const Moves here{{"Snowshimmer", cast<EffectImpactSnowshimmer>}};

}  // namespace tamlings::battle
