/*
 * One burst is put at the start, and while it shows frame 5 the tint is lit and the screen shaken.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A huge burst of water stands on the target.
struct EffectImpactH2O : Effect {
    static constexpr Kind Burst = Kind("H2OSheet", 597, 561).frames("0-7", 4).lives(29).foot();
    Tint tint{0x0000FF, 0.1};
    Shake screen{{-5, 5}, {0, 5}};

    void begin() override { put(Burst, target.outerFront); }
    void frame() override {
        // The empty test must come first, as particles[0] does not exist once the burst is gone.
        if (!particles.empty() && particles[0]->frame == 5) {
            tint.alpha = 1;
            screen.startNow(15);
        }
    }
};

static const Moves here{{"H2O", cast<EffectImpactH2O>}};

}  // namespace tamlings::battle
