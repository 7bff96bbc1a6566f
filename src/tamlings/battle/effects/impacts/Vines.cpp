#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Thirty-six vines grow in a ring round the target's feet, stand, and sink back.
struct EffectImpactVines : Effect {
    static void sink(Particle& p) {
        if (p.age > 65) p.frame = 69 - p.age;
    }
    static constexpr Kind Straight =
        Kind("StraightVineSheet", 44, 85).frames("0-4", 1).holds().foot().moves(sink).lives(69);
    static constexpr Kind Curly =
        Kind("CurvyVineSheet", 148, 100).frames("0-4", 1).holds().foot().moves(sink).lives(69);
    Tint tint{0x00CC00, 0.1};
    Spawns vines{36, 2, 2};

    void grow(int angle) {  // in degrees; vines further back are drawn behind
        const double at = angle * M_PI / 180;
        const bool straight = coin();
        Particle& vine = put(straight ? Straight : Curly, angle < 180 ? target.front : target.back,
                             100 * std::cos(at), 40 * std::sin(at));
        vine.scale(real(1, 1.5)).mirror(coin());
        if (angle > 90 && angle <= 270) vine.under();
        if (straight) tint.alpha = 0.7;
    }
    void frame() override {
        if (vines.due()) grow(10 * (36 - vines.left));
    }
};

static const Moves here{{"Vines", cast<EffectImpactVines>}};

}  // namespace tamlings::battle
