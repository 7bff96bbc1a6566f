/*
 * The script puts crack and vines once, renews the tint seven times, then runs the vines' pictures
 * backwards and closes the effect.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// The ground cracks, and vines grow out of it that drain the target.
struct EffectImpactReap : Effect {
    static constexpr Kind Crack = Kind("ReapCrackSheet", 191, 17).frames("0-2", 1).holds();
    static constexpr Kind Vines = Kind("ReapVineSheet", 141, 71).frames("0-3", 1).holds().foot();
    Tint tint{0x009900, 0.1};

    Script play() override {
        Particle &crack = put(Crack, target.front), &vines = put(Vines, target.front);
        co_await frames(4);
        for (int i = 0; i < 7; ++i) {
            // The first pulse comes without a wait, so seven pulses span 60 frames, not 70.
            if (i) co_await frames(10);
            tint.alpha = 0.7;
        }
        crack.frame = 1;
        for (int i = 2; i >= 0; --i) {
            co_await frames(1);
            vines.frame = i;
            crack.visible = false;
        }
        // Both sprites hold and neither is marked dead, so the effect is ended by hand.
        over = true;
    }
};

static const Moves here{{"Reap", cast<EffectImpactReap>}};

}  // namespace tamlings::battle
