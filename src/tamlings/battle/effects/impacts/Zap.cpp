/*
 * Blinks a single shock over the target, and tints it at each hit. The shock's moves do the
 * blinking and mark the hits for frame().
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// An electric shock flickers over the target.
struct EffectImpactZap : Effect {
    static constexpr Kind Shock = Kind("ZapShockSheet", 176, 146).foot().lives(41).moves([](Particle& p) {
        if (p.age % 2 == 0) return;
        // Hidden on one odd frame, shown on the next; just the showing counts as a hit.
        p.visible = p.hit = !p.visible;
        if (!p.visible) return;
        // The minus turns it over each time it shows, with a new size.
        p.scaleX = std::copysign(float(dice().real(1.3, 1.5)), -p.scaleX);
        p.scaleY = float(dice().real(1.3, 1.5));
        p.rotation = float(dice().whole(-10, 10));
    });
    Tint tint{0xFFFF00, 0.1};

    void begin() override { put(Shock, target.outerFront, 0, 10).scale(1.4).alpha = 0.9; }
    void frame() override {
        onHit([&] { tint.alpha = 0.8; });
    }
};

static const Moves here{{"Zap", cast<EffectImpactZap>}};

}  // namespace tamlings::battle
