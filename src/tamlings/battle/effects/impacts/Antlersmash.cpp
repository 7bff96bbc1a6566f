#include "tamlings/battle/effects/impacts/Jolt.h"

namespace tamlings::battle {

// The caster runs its antlers into the target, and stars burst all over it.
struct EffectImpactAntlersmash : Effect {
    static constexpr Kind Star = Kind("AntlersmashSheet", 487, 538).frames("0-3", 2).falls();
    Tint tint{0xFF0000};
    Shake screen{{-5, 5}, {0, 5}}, shaken{target, {-3, 1}, {-3, 2}};
    Spawns stars{0, 2};

    Script play() override {
        co_await lunge();
        screen.start(15);
        shaken.start(30);
        stars.start(10);
    }
    void frame() override {
        if (stars.due())
            put(Star, target.front, target.opaque()).scale(real(0.3, 1.1)).spin = coin() ? 10 : -10;
        sweep();
        screen.step();
        shaken.step();
        tint.alpha = shaken.left ? real(0, 0.8) : 0;
    }
};

static const Moves moves{
    {"Antlersmash", cast<EffectImpactAntlersmash>, {.onSelf = cast<Jolt>}},
};

}  // namespace tamlings::battle
