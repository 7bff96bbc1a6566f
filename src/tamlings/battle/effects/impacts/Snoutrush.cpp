/*
 * One script runs the whole course: the snout is tweened to the target's middle, then tint and
 * shake start while it swells and fades.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A snout runs into the target, and is gone.
struct EffectImpactSnoutrush : Effect {
    static constexpr Kind Snout = Kind("SnoutSheet", 230, 156).leftEnd();
    Tint tint{0x0000DD};
    Shake shaken{target, {-2, 2}, {-2, 2}};

    Script play() override {
        const float middle = -target.height / 2;
        Particle& snout = put(Snout, target.outerFront, way < 0 ? 170 : -180, middle + (way < 0 ? 0 : 60));
        snout.mirror(way > 0);
        co_await tween(snout, 0.2, {.x = 0, .y = middle}, {.ease = Ease::SineIn});
        tint.alpha = 0.8;
        shaken.start(21);
        // Not awaited, so the tint fades alongside the snout.
        tween(tint, 0.5, {.alpha = 0}, {.ease = Ease::SineIn});
        // -1.5 * way keeps the sign the mirroring gave; the other sign would turn the snout over
        // as it grows.
        co_await tween(snout, 0.5, {.scaleX = -1.5f * way, .scaleY = 1.5, .alpha = 0},
                       {.ease = Ease::Linear});
        // Its kind sets no end, so the script must end it.
        snout.dead = true;
    }
};

static const Moves here{{"Snoutrush", cast<EffectImpactSnoutrush>, {.soundFrom = 200}}};

}  // namespace tamlings::battle
