/*
 * play() shrinks a large leaf onto the target while showing it, then lights the tint, throws out
 * ten small leaves, and lets the large one swell and vanish.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A large leaf settles on the target; small ones burst out of it, and it grows and fades away.
struct EffectImpactPhotosynth : Effect {
    static constexpr Kind Leaf = Kind("PhotosynthSheet", 198, 104).unseen();
    static constexpr Kind Small = Kind("PhotosynthSheet", 198, 104).fadesOut(0.1, 40).moves([](Particle& p) {
        p.fall();
        // The cap comes after fall(), so the leaf sinks by no more than 2 a move however long it
        // falls.
        p.vy = std::min(p.vy, 2.f);
        // Sideways speed loses a tenth at a move: 10, 9, 8.1.
        p.vx *= 0.9f;
    });
    Tint tint{0x00CC00, 0.025};

    Script play() override {
        const float middle = -target.height / 2;
        Particle& leaf = put(Leaf, target.outerFront, 0, middle).scale(2);
        co_await tween(leaf, 0.5, {.scale = 1, .alpha = 1});
        tint.alpha = 0.6;
        for (int i = 0; i < 10; ++i)
            put(Small, i % 2 ? target.outerBack : target.outerFront, 0, middle + real(-20, 20))
                .under()
                .scale(real(0.15, 0.3))
                .fling(real(-10, 10), -5, 0.4, real(-1, 1))
                .rotation = whole(-50, 50);
        co_await tween(leaf, 1, {.scale = 3, .alpha = 0}, {.ease = Ease::Linear});
        remove(leaf);
    }
};

static const Moves here{{"Photosynth", cast<EffectImpactPhotosynth>}};

}  // namespace tamlings::battle
