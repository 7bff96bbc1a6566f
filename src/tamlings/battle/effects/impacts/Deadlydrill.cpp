#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A drill drops onto the target, squashes it, and stones burst out of it.
struct EffectImpactDeadlydrill : Effect {
    static constexpr Kind Drill =
        Kind("DeadlydrillDrillSheet", 73, 135).frames("0-3", 3).loops().foot().scenery();
    static constexpr Kind Rock = Kind("DeadlydrillRockSheet", 33, 31).oneOf("0-2").falls(0);
    Tint tint{0xFF0000};
    Shake shaken{target};

    Script play() override {
        Particle& drill = put(Drill, target.back, 0, -target.height - 150);
        shaken.start(25);
        co_await tween(drill, 0.25, {.y = -target.height});
        for (int i = 0; i < 8; ++i)
            put(Rock, stage.front, target.x + real(-50, 50), target.middle().y)
                .fling(real(-8, 7), real(-11, -5), 0.8, whole(5, 10));
        tint.alpha = 0.8;
        tween(tint, 0.5, {.alpha = 0}, {.ease = Ease::SineIn});
        tween(drill, 0.5, {.y = -0.3f * target.height});
        co_await tween(target, 0.5, {.scaleY = 0.6});
        tween(drill, 0.2, {.alpha = 0});
        springBack(0.3);
    }
};

static const Moves here{{"Deadlydrill", cast<EffectImpactDeadlydrill>}};

}  // namespace tamlings::battle
