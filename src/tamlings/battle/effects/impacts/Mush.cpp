/*
 * The whole effect is one script of tweens on the caster and the target themselves. Tweens that
 * are waited for carry the caster, and those that are not squash the target or show the mush
 * alongside. The target is hidden while the caster goes home, and springs back at the end.
 */
#include "tamlings/battle/effects/impacts/Jolt.h"

namespace tamlings::battle {

// The caster jumps on the target's head twice; for a moment only mush is left of the target.
struct EffectImpactMush : Effect {
    static constexpr Kind Mush = Kind("MushSheet", 210, 58).whole().unseen();
    static constexpr Kind Star = Kind("MushStarSheet", 53, 53).whole().falls().fadesOut(0.05, 0);
    // The delay of late lets the caster come down a little before the target gives way.
    static constexpr TweenHow leap{.ease = Ease::CircularOut}, late{.delay = 0.05f};
    Tint tint{0xFF0000, 0.1};

    // high is the share of the target's height where the stars start: 0.75 at first, and 0.5 once
    // it has been squashed.
    void land(double high) {
        tint.alpha = 1;
        for (int i = 0; i < 4; ++i)
            put(Star, stage.front, target.x, target.y - high * target.height)
                .fling(real(0, 10) * sign(), real(-20, 0), 1.2);
    }
    Script play() override {
        co_await tween(caster, 0.5, {.x = target.x, .y = target.y - target.height}, leap);
        land(0.75);
        tween(target, 0.15, {.scaleY = 0.5f * target.restY}, late);
        co_await tween(caster, 0.15, {.y = target.middle().y}, leap);
        co_await tween(caster, 0.1, {.y = caster.y - 100}, leap);
        land(0.5);
        Particle& mush = put(Mush, stage.back, target.feet());
        tween(target, 0.1, {.scaleY = 0.01f}, late);
        tween(mush, 0.1, {.alpha = 1}, late);
        co_await tween(caster, 0.15, {.y = target.y}, leap);
        // Hidden for 1.5 seconds: the delay of 1 and the leap home of 0.5.
        target.container.visible = false;
        co_await tween(caster, 0.5, {.x = caster.homeX, .y = caster.homeY}, {.delay = 1});
        target.container.visible = true;
        tween(mush, 0.25, {.alpha = 0});
        // This outlasts the mush's fade of 0.25, so the mush is already unseen when it is removed.
        co_await springBack(0.75);
        remove(mush);
    }
};

static const Moves here{{"Mush", cast<EffectImpactMush>, {.onSelf = cast<Jolt>}}};

}  // namespace tamlings::battle
