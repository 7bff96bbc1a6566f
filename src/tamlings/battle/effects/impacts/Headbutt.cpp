/*
 * Both effects put a head beside the target and hand it to ram(), which runs it in, strikes, lets
 * it swell and fade, and removes it. Places are relative to the target's own layers, so x 0 is its
 * middle and -height / 2 is half way up.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Something runs into the target, swells and is gone.
struct Ram : Effect {
    Tint tint;
    Shake shaken{target, {-2, 2}, {-2, 2}};
    explicit Ram(Shade colour) : tint(colour) {}
    Script ram(Particle& head, int shakes) {
        head.mirror(way > 0);
        co_await tween(head, 0.2, {.x = 0, .y = -target.height / 2}, {.ease = Ease::SineIn});
        shaken.start(shakes);
        tint.alpha = 0.8;
        // Not awaited, so the colour fades while the head swells; both take 0.5.
        tween(tint, 0.5, {.alpha = 0}, {.ease = Ease::SineIn});
        // The goal keeps the sign that mirror() gave: with way 1 the width goes from -1 to -1.5
        // and never passes through 0.
        co_await tween(head, 0.5, {.scaleX = -1.5f * way, .scaleY = 1.5, .alpha = 0}, {.ease = Ease::Linear});
        remove(head);
    }
};

// A head swoops down on the target.
struct EffectImpactHeadbutt : Ram {
    static constexpr Kind Head = Kind("HeadbuttSheet2", 226, 196).whole().leftEnd();
    EffectImpactHeadbutt() : Ram(0xFF0000) {}
    Script play() override {
        // With way 1 the head starts 60 below the target's middle, with way -1 60 above it.
        Particle& head = put(Head, way < 0 ? target.outerBack : target.outerFront, -170 * way,
                             -target.height / 2 + 60 * way);
        head.rotation = way < 0 ? -10 : -30;
        co_await ram(head, 20);
    }
};

// A snout.
struct EffectImpactSnoutrush : Ram {
    static constexpr Kind Snout = Kind("SnoutSheet", 230, 156).whole().leftEnd();
    EffectImpactSnoutrush() : Ram(0x0000DD) {}
    Script play() override {
        co_await ram(
            put(Snout, target.outerFront, way < 0 ? 170 : -180, -target.height / 2 + (way < 0 ? 0 : 60)), 21);
    }
};

static const Moves here{{"Headbutt", cast<EffectImpactHeadbutt>, {.soundFrom = 200}},
                        {"Snoutrush", cast<EffectImpactSnoutrush>, {.soundFrom = 200}}};

}  // namespace tamlings::battle
