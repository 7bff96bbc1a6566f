#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A bolt out of a cloud flattens the target.
struct EffectImpactShocksmash : Effect {
    static constexpr Kind Bolt =
        Kind("ShocksmashBoltSheet", 294, 846).frames("0-1", 2).fadesOut(0.3, 4).foot();
    static constexpr Kind Cloud = Kind("ShocksmashCloudSheet", 527, 282).frames("0-2", 4);
    static constexpr Kind Spark = Kind("ShocksmashSparkSheet", 333, 287).frames("0-4", 2, 3);
    Tint flash{stage.front, 0xFFFFFF, 0.4};
    Shake screen, shaken{target};

    Script play() override {
        co_await frames(1);
        flash.alpha = 1;
        screen.start(20);
        shaken.start(25);
        target.scaleY = 0.1;
        Particle& bolt = put(Bolt, target.front, real(-50, 50));
        put(Cloud, target.front).scale(0.75);
        co_await gone(bolt);
        put(Spark, target.front, 0, -100);
        co_await springBack(0.75, 1);
    }
};

static const Moves here{{"Shocksmash", cast<EffectImpactShocksmash>}};

}  // namespace tamlings::battle
