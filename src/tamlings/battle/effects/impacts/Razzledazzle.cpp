/*
 * Everything runs from frame(): one timer opens the wheels, six sparks each, and another flashes
 * and shakes as long as sparks live. The sparks turn and grow by their own move.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Four wheels of sparks open round the target.
struct EffectImpactRazzledazzle : Effect {
    static constexpr Kind Spark = Kind("RazzledazzleSparkSheet", 333, 287)
                                      .frames("0-2", 2)
                                      .loops()
                                      .fadesOut(0.1, 30)
                                      .moves([](Particle& p) {
                                          // Odd ages are skipped, so in 30 frames a spark turns 75
                                          // degrees and grows by 0.15.
                                          if (p.age % 2) return;
                                          p.rotation += 5;
                                          p.scale(p.scaleX + 0.01);
                                      });
    Tint tint{0xFFFFFF, 0.3}, flash{stage.front, 0xFFFF00, 0.5};
    Shake shaken{target};
    Spawns wheels{4, 3}, flashes{-1, 3, 2};

    void frame() override {
        if (flashes.due() && !particles.empty()) {
            tint.alpha = flash.alpha = 0.8;
            shaken.startNow(10);
        }
        sweep();
        if (wheels.due()) {
            static constexpr Point places[] = {{75, 0}, {0, 75}, {-75, 0}, {0, -75}};
            // The count has already gone down when it is read, so it runs 3, 2, 1, 0: the wheels
            // open above, left, below and right, and the index stays in range.
            const Point at = places[wheels.left];
            for (int i = 0; i < 6; ++i)
                put(Spark, target.outerFront, at.x, at.y - target.height / 2).scale(0.25).rotation = 60 * i;
        }
    }
};

static const Moves here{{"Razzledazzle", cast<EffectImpactRazzledazzle>}};

}  // namespace tamlings::battle
