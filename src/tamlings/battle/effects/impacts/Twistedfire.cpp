/*
 * play() fades, turns and grows the wheel, while frame() keeps the tint flashing until the script
 * stops it.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A wheel of fire spins and grows before the target.
struct EffectImpactTwistedfire : Effect {
    static constexpr Kind Wheel = Kind("TwistedfireSheet", 240, 240);
    Tint tint{0xFF0000, 0.1};
    // A count of -1 never runs down to 0, so play() has to end the flashes by setting left.
    Spawns flashes{-1, 3, 2};

    Script play() override {
        Particle& wheel = put(Wheel, target.outerFront, 0, -target.height / 2).scale(0.2);
        wheel.alpha = 0;
        tween(wheel, 0.5, {.alpha = 0.8}, {.ease = Ease::Linear});
        tween(wheel, 2, {.scale = 1.5, .rotation = 2880}, {.ease = Ease::Linear});
        tween(wheel, 0.5, {.alpha = 0}, {.ease = Ease::Linear, .delay = 1.5});
        // The last tweens end at 2 seconds; the wheel may be removed only after them.
        co_await seconds(2.1);
        flashes.left = 0;
        remove(wheel);
    }
    void frame() override {
        if (flashes.due()) tint.alpha = 0.7;
    }
};

static const Moves here{{"Twistedfire", cast<EffectImpactTwistedfire>}};

}  // namespace tamlings::battle
