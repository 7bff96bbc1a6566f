/*
 * Everything is set off at once in begin(), and the effect has no frame() of its own: two pictures
 * play at the target's feet, the upper one climbing 5 a frame, while the screen shakes and a full
 * tint fades.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// The ground bursts under the target.
struct EffectImpactBurst : Effect {
    static constexpr Kind Top =
        Kind("BurstTopSheet", 314, 200).frames("0-6", 3).moves([](Particle& p) { p.y -= 5; });
    static constexpr Kind Bottom = Kind("BurstBottomSheet", 625, 287).frames("0-2", 3);
    Tint tint{0xFFFFFF, 0.1};
    Shake screen;

    void begin() override {
        put(Top, target.outerFront, 0, -50);
        put(Bottom, target.outerFront);
        screen.start(25);
        tint.alpha = 1;
    }
};

static const Moves here{{"Burst", cast<EffectImpactBurst>}};

}  // namespace tamlings::battle
