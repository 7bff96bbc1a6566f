/*
 * Chains two animations by their hits: the vines that go down at the caster bring up those at the
 * target, and the hit of these strikes and squashes it.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Vines sink into the ground before the caster, come up round the target and squash it.
struct EffectImpactEntrap : Effect {
    // Six pictures one way and five back make 11 steps of 3 frames, which is the life of 33. The
    // fade is set for 30, within the last step.
    static constexpr Kind Down =
        Kind("EntrapDownSheet", 456, 486).frames("0-5,4-0", 3).hits(8).fadesOut(0.3, 30).lives(33);
    static constexpr Kind Up = Kind("EntrapUpSheet", 416, 496).frames("0-7", 3).hits(7).foot();
    Blow blow{0x6600CC, 0.02};

    void begin() override { put(Down, caster.front, 0, -40).mirror(way > 0); }
    void frame() override {
        sweep([&](Particle& p) {
            // Both kinds report hits, so the kind decides which stage comes next.
            if (p.hit && p.is(Down)) {
                put(Up, target.front, 0, 50).mirror(way > 0);
            } else if (p.hit) {
                blow.strike({.screen = 25, .target = 30});
                tween(target, 0.1, {.scaleY = 0.2}, {.ease = Ease::SineIn});
                springBack(0.3, 0.5);
            }
        });
    }
};

static const Moves here{{"Entrap", cast<EffectImpactEntrap>}};

}  // namespace tamlings::battle
