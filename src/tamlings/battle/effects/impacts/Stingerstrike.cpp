/*
 * Sends one large sprite at the target from begin, then answers its hit in frame with a tint, a
 * flash, two shakes and four sparks.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A huge stinger dives at the target, and sparks fly in a cross.
struct EffectImpactStingerstrike : Effect {
    static constexpr Kind Stinger =
        Kind("StingerstrikeSheet", 449, 319).frames("0-1", 3).loops().rightEnd().flies(35);
    static constexpr Kind Spark = Kind("StingerstrikeSparkSheet", 333, 287).frames("0-4", 3);
    Blow blow{0xFFFF00, 0.05, 0xFFFFFF, 0.5};

    void begin() override { swoop(Stinger).mirror(way < 0); }
    void frame() override {
        onHit([&] {
            blow.tint.alpha = blow.flash.alpha = 0.8;
            blow.screen.startNow(20);
            blow.shaken.startNow(30);
            for (int i = 0; i < 4; ++i) {
                Particle& spark = put(Spark, target.outerFront, 0, -target.height / 2);
                // Quarter turns: i = 0 to 3 gives 0, 90, 180 and 270 degrees, which makes the
                // cross.
                spark.rotation = 90 * i;
                spark.update();
            }
        });
    }
};

static const Moves here{{"Stingerstrike", cast<EffectImpactStingerstrike>}};

}  // namespace tamlings::battle
