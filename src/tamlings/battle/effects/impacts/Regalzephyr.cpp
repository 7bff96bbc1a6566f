/*
 * A single sprite carries all three gusts in its frame list. The script puts it after one frame,
 * and frame() turns its hits into hurts.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A noble wind blows at the target three times.
struct EffectImpactRegalzephyr : Effect {
    // The list has 21 entries of 3 frames, 63 in all, which is when the fade begins. Hits 5, 11
    // and 17 each meet picture 2 of a gust.
    static constexpr Kind Wind = Kind("RegalzephyrSheet", 345, 175)
                                     .frames("0*4,1-5,5,1-5,5,1-5", 3)
                                     .hits("5,11,17")
                                     .foot()
                                     .unseen()
                                     .fadesOut(0.3, 63)
                                     .moves([](Particle& p) {
                                         p.bob(2, 0.1);
                                         // Ages divisible by 3 add 0.4 each: 0.4, 0.8, then 1.2
                                         // cut to 1.
                                         if (p.age <= 9 && p.age % 3 == 0)
                                             p.alpha = std::min(p.alpha + 0.4f, 1.f);
                                     });
    Hurt hurt{0x66CCFF};

    Script play() override {
        co_await frames(1);
        put(Wind, stage.front, target.x - 70 * way, target.y - 100).mirror(way < 0);
    }
    void frame() override {
        onHit([&] { hurt.strike(); });
    }
};

static const Moves here{{"Regalzephyr", cast<EffectImpactRegalzephyr>}};

}  // namespace tamlings::battle
