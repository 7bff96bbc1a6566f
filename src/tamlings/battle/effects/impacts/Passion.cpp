#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A flame spins over the target, and it glows with passion.
struct EffectImpactPassion : Effect {
    static constexpr Kind Flame = Kind("ImpactPassionSheet", 220, 220).unseen();
    Tint tint{0xFF0000, 0.1};
    Spawns pulses{21, 3, 2};

    Script play() override {
        Particle& flame = put(Flame, target.outerFront, 0, -target.height / 2).scale(0.2);
        tween(flame, 0.5, {.alpha = 0.8}, {.ease = Ease::Linear});
        tween(flame, 0.5, {.alpha = 0}, {.ease = Ease::Linear, .delay = 1.5});
        co_await tween(flame, 2, {.scale = 1.5, .rotation = 2880}, {.ease = Ease::Linear});
        remove(flame);
    }
    void frame() override {
        if (pulses.due()) tint.alpha = 0.7;
    }
};

static const Moves here{{"Passion", cast<EffectImpactPassion>}};

}  // namespace tamlings::battle
