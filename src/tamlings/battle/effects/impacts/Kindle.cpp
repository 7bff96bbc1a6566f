/*
 * Slides a sheet of fire up and across the target's masked layer while six flares play one after
 * another. The tweens aren't awaited, so sheet and flares run side by side.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Fire runs over the target's body, and flares up before and behind it.
struct EffectImpactKindle : Effect {
    static constexpr Kind Flare = Kind("KindleFireSheet", 257, 86).frames("0-4", 2, 3);

    Script play() override {
        Shape& fire = tiles("KindleFillSheet", target.masked, 2 * target.width, 2 * target.height);
        // Twice the target's size, the sheet still covers it at both ends of the slide: for a
        // width of 100, from -150 to 50 at first and from -50 to 150 at last.
        fire.x = -1.5f * target.width;
        fire.y = -target.height;
        tween(fire, 2, {.x = -target.width / 2, .y = -2 * target.height}, {.ease = Ease::Linear});
        tween(fire, 0.3, {.alpha = 0.7}, {.ease = Ease::Linear});
        tween(fire, 0.3, {.alpha = 0}, {.ease = Ease::Linear, .delay = 2});
        // Each flare must vanish before the next; the odd ones burn behind the target, mirrored.
        for (int i = 0; i < 6; ++i)
            co_await gone(
                put(Flare, i % 2 ? target.back : target.front, 0, -target.height / 2).mirror(i % 2));
    }
};

static const Moves here{{"Kindle", cast<EffectImpactKindle>}};

}  // namespace tamlings::battle
