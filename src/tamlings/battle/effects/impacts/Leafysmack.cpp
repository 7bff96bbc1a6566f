/*
 * play() waits for the smack to hit and then sets off everything together: tint, flash, screen
 * shake, a spreading burst, ten leaves and the flattening of the target, which finally springs
 * back.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A huge smack flattens the target, and leaves fly up.
struct EffectImpactLeafysmack : Effect {
    static constexpr Kind Smack =
        Kind("LeafysmackSheet", 872, 726).frames("0-3", 3).hits(3).fadesOut(0.1, 11);
    static constexpr Kind Burst = Kind("LeafysmackExplosionSheet", 731, 239).foot(0, 20).lives(15);
    static constexpr Kind Leaf = Kind("LeafysmackLeafSheet", 24, 51).oneOf("0-2").fadesIn(0.2).falls(0);
    Tint tint{0x00FF00, 0.2}, flash{stage.front, 0xFFFFFF, 0.5};
    Shake screen{{-5, 5}, {0, 5}};

    Script play() override {
        Particle& smack = put(Smack, target.front, -0.75 * target.width * way, -target.height / 2 - 100);
        co_await hit(smack.mirror(way > 0));
        tint.alpha = 1;
        flash.alpha = 0.8;
        screen.start(15);
        Particle& burst = put(Burst, stage.front, target.x, target.y + 20);
        // Only the width starts small: the burst grows from a fifth of its width to double size
        // both ways while it fades.
        burst.scaleX = 0.2;
        tween(burst, 0.5, {.scale = 2, .alpha = 0});
        for (int i = 0; i < 10; ++i) toss(90 * i);
        // The squash is not awaited here; springBack() is what play() waits for.
        tween(target, 0.1, {.scaleY = 0.2}, {.ease = Ease::SineIn});
        co_await springBack(0.6, 0.5);
    }
    void toss(int turned) {
        Particle& leaf =
            put(Leaf, stage.front, target.x + real(-100, 100), target.middle().y + real(-100, 100));
        leaf.fling(0, real(-13, -8), 0.6, whole(3, 9) * sign()).rotation = turned;
        // A random phase and wave keep the leaves from swaying in step.
        leaf.phase = real(0, 1);
        leaf.wave = real(2, 6);
    }
};

static const Moves here{{"Leafysmack", cast<EffectImpactLeafysmack>}};

}  // namespace tamlings::battle
