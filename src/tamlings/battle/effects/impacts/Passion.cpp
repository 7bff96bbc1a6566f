/*
 * One wheel grows and spins for two seconds while the pulses keep relighting the tint. Twistedfire
 * differs just in the kind it hands to the constructor.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A flame spins over the target, and it glows with passion.
struct EffectImpactPassion : Effect {
    static constexpr Kind Flame = Kind("ImpactPassionSheet", 220, 220).whole().unseen();
    // Held by reference, so the kind must outlive the effect.
    const Kind& flame;
    Tint tint{0xFF0000, 0.1};
    Spawns pulses{21, 3, 2};

    explicit EffectImpactPassion(const Kind& flame = Flame) : flame(flame) {}
    Script play() override {
        Particle& wheel = put(flame, target.outerFront, 0, -target.height / 2).scale(0.2);
        tween(wheel, 0.5, {.alpha = 0.8}, {.ease = Ease::Linear});
        // Not awaited, so it runs beside the spin: the wheel holds 0.8 from 0.5 to 1.5 seconds and
        // is gone at 2.
        tween(wheel, 0.5, {.alpha = 0}, {.ease = Ease::Linear, .delay = 1.5});
        // 2880 degrees are eight full turns. This is the tween to wait for, as remove() must come
        // after all three.
        co_await tween(wheel, 2, {.scale = 1.5, .rotation = 2880}, {.ease = Ease::Linear});
        remove(wheel);
    }
    void frame() override {
        if (pulses.due()) tint.alpha = 0.7;
    }
};

// A wheel of fire.
struct EffectImpactTwistedfire : EffectImpactPassion {
    static constexpr Kind Wheel = Kind("TwistedfireSheet", 240, 240).whole().unseen();
    EffectImpactTwistedfire() : EffectImpactPassion(Wheel) {}
};

static const Moves here{{"Passion", cast<EffectImpactPassion>},
                        {"Twistedfire", cast<EffectImpactTwistedfire>}};

}  // namespace tamlings::battle
