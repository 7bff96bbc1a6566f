/*
 * Each flame hurts twice, when it appears and when it hits, and burn() keeps the two alike.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Six flames, behind and before the target by turns.
struct EffectImpactReliablefire : Effect {
    static constexpr Kind Flame = Kind("ReliablefireSheet", 384, 255).frames("0-3", 3).hits();
    Hurt hurt{0xFF0000, 0.03};
    Spawns flames{6, 4};

    void burn() { hurt.strike(0.8, 15); }
    void frame() override {
        onHit([&] { burn(); });
        if (!flames.due()) return;
        burn();
        // The count runs from 5 to 0, so the first flame is odd and goes behind.
        put(Flame, flames.left % 2 ? target.back : target.front, real(-100, 100)).scale(real(0.4, 0.8));
    }
};

static const Moves here{{"Reliablefire", cast<EffectImpactReliablefire>}};

}  // namespace tamlings::battle
