/*
 * Starts a separate script for each shot, so that several blobs are in the air together. A script
 * flies its blob in the caster's layer, then swaps it for a burst in the target's.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Six blobs of water fly in an arc to the target, and burst.
struct EffectImpactSplash : Effect {
    static constexpr Kind Blob =
        Kind("SplashSheet", 255, 215).frames("0-1", 4).loops().unseen().moves([](Particle& p) {
            p.alpha = p.age > 3 ? 0.8 : 0;
        });
    static constexpr Kind Burst = Kind("SplashSheet", 255, 215).frames("3-5", 2, 3);
    Tint tint{0x0000FF, 0.1};
    Spawns shots{6, 6, 6};

    Script shoot() {
        const Point offset(whole(-40, 39), whole(-40, 39));
        // Relative to the caster: with the caster at x 100 and the target at 400, x is 300 plus
        // the offset.
        const Point to = Point{target.x - caster.x, target.y - caster.y - target.height / 2} + offset;
        Particle& blob = put(Blob, way < 0 ? caster.outerFront : caster.outerBack, 0, -caster.height / 2);
        // way replaces the height just scaled, so the random size only changes the length.
        blob.scale(real(0.7, 1)).scaleY = way;
        const Point top(30 - caster.x, (way < 0 ? 0 : target.y - caster.y) + whole(-280, -220));
        co_await tween(blob, 0.8, {.x = to.x, .y = to.y, .through = {top}},
                       {.ease = Ease::Linear, .turn = true});
        // The blob's pictures loop, so it must be removed by hand.
        remove(blob);
        tint.alpha = 0.6;
        // The same offset, now relative to the target, puts the burst where the blob arrived.
        Particle& burst = put(Burst, target.outerFront, offset.x, offset.y - target.height / 2);
        burst.scale(real(0.4, 0.8)).rotation = whole(0, 359);
        burst.alpha = 0.8;
    }
    void frame() override {
        if (shots.due()) shoot();
    }
};

static const Moves here{{"Splash", cast<EffectImpactSplash>}};

}  // namespace tamlings::battle
