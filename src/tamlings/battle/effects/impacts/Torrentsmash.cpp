/*
 * play() times the water, the lift, the fall and the lights, while frame() adds bursts on the
 * target independently of it.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A burst of water lifts the target and drops it.
struct EffectImpactTorrentsmash : Effect {
    static constexpr Kind Water = Kind("TorrentsmashWaterSheet", 747, 219).frames("0-8", 3).foot();
    static constexpr Kind Burst = Kind("TorrentsmashExplosionSheet", 185, 185).frames("0-4", 3);
    Tint tint{{0x0000FF, 0x000066}, 0.02}, flash{stage.front, 0xFFFFFF, 0.4};
    Shake screen;
    Spawns bursts{8, 4};

    Script play() override {
        put(Water, stage.front, target.feet());
        // After its delay the rise ends at 0.6 seconds, just when the fall below begins. Change
        // these times together, or both tweens pull at y at once.
        tween(target, 0.4, {.y = target.y - 200}, {.ease = Ease::QuartOut, .delay = 0.2});
        unwaited(tween(target, 1, {.y = target.homeY}, {.ease = Ease::ElasticOut, .delay = 0.6}));
        // Shake and lights come 0.1 seconds into the fall.
        co_await seconds(0.7);
        screen.start(25);
        flash.alpha = 1;
        tint.alpha = 0.8;
    }
    void frame() override {
        sweep();
        if (bursts.due()) put(Burst, target.front, target.opaque());
    }
};

static const Moves here{{"Torrentsmash", cast<EffectImpactTorrentsmash>}};

}  // namespace tamlings::battle
