#include "tamlings/battle/effects/impacts/Flame.h"

namespace tamlings::battle {

// Burning notes glide over the target.
struct EffectImpactFiresong : Effect {
    static constexpr Kind Note =
        Kind("FiresongNoteSheet", 51, 91).oneOf("0-6").fadesIn(0.2).moves([](Particle& p) {
            p.x += 4;
            p.y += float(3 * std::sin(0.2 * (p.age - 1)));
            p.passes(0);
        });
    static constexpr Kind Flame = flickering<35>("FiresongFireSheet", 50, 40);
    Tint tint{0xFF0000};
    Spawns notes{20, 3};

    void frame() override {
        tint.fade(0.1);
        sweep([&](Particle& p) {
            if (p.hit) tint.alpha = 0.6;
        });
        if (notes.due()) {
            Particle& note = put(Note, coin() ? target.front : target.back, -target.width / 2,
                                 -real(0, 1) * target.height);
            put(Flame, note, 0, 68);
        }
    }
};

static const Moves here{
    {"Firesong", cast<EffectImpactFiresong>},
};

}  // namespace tamlings::battle
