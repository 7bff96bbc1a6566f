#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// The wind strikes the target from the left and from the right.
struct EffectImpactMistral : Effect {
    static constexpr Kind Wind = Kind("MistralSheet", 246, 210).frames("0-6", 3).hits(2).foot();
    Hurt hurt{0x66CCFF};

    Script play() override {
        co_await frames(1);
        for (const int x : {-70, 70}) put(Wind, stage.front, target.x + x, target.y).mirror(x > 0);
    }
    void frame() override {
        onHit([&] { hurt.strike(); });
    }
};

static const Moves here{{"Mistral", cast<EffectImpactMistral>}};

}  // namespace tamlings::battle
