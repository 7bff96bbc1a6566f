/*
 * One sprite plays the whole attack, and each of its hits strikes the blow.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A whip of leaves lashes out twice.
struct EffectImpactLeafywhip : Effect {
    // The hits are twelve apart, the length of one pass of 0-11, so both passes hit at the same
    // picture.
    static constexpr Kind Whip = Kind("LeafywhipSheet", 302, 574).frames("0-11*2", 3).hits("4,16");
    Blow blow{0x00FF00};

    Script play() override {
        co_await frames(1);
        put(Whip, stage.front, target.x, target.y - 200);
    }
    void frame() override {
        onHit([&] { blow.strike(); });
    }
};

static const Moves here{{"Leafywhip", cast<EffectImpactLeafywhip>}};

}  // namespace tamlings::battle
