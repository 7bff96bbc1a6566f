/*
 * Sends wings to random spots on the target; where one hits, frame() strikes and leaves a splat
 * that outlasts it.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Six wings strike all over the target, and leave splats on it.
struct EffectImpactZapwings : Effect {
    static constexpr Kind Wing =
        Kind("ZapwingsSheet", 198, 184).frames("0-4", 2).hits(3).moves([](Particle& p) {
            // The wing sinks as it strikes, so the splat takes its place at the hit, not where it
            // began.
            if (p.age % 2 == 0) p.y += 10;
        });
    // The three pictures are over after 6 frames; the fade is set for 37.
    static constexpr Kind Splat = Kind("ZapwingsSplatSheet", 40, 37).frames("0-2", 2).fadesOut(0.1, 37);
    Hurt hurt{0xFFFFFF, 0.03};
    Spawns wings{6, 3};

    void frame() override {
        onHit([&](Particle& p) {
            hurt.strike(0.8, 15);
            put(Splat, target.masked, p.at()).rotation = real(0, 360);
        });
        if (wings.due()) {
            // Kept, since the place also decides which way the wing faces.
            const Point at = target.opaque();
            put(Wing, target.front, at).mirror(at.x > 0);
        }
    }
};

static const Moves here{{"Zapwings", cast<EffectImpactZapwings>}};

}  // namespace tamlings::battle
