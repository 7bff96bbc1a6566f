/*
 * One paw particle serves for all four swipes, driven by a script that resets it, turns it back,
 * swings it down and lets it fade as it follows through. strike() is called between the downswing
 * and the follow-through, and brings in the explosion, blood, light and shaking.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A paw rears back and comes down on the target four times.
struct EffectImpactMauler : Effect {
    static constexpr Kind Paw = Kind("MaulerPawSheet", 192, 129).oneOf("0-1").corner(30, -64);
    static constexpr Kind Explosion = Kind("MaulerExplosionSheet", 196, 196).frames("0-4", 2);
    static constexpr Kind Splat = Kind("MaulerSplatSheet", 71, 67).frames("0-2", 2).fadesOut(0.1, 37);
    Tint tint{0xFF0000, 0.05}, flash{stage.front, 0xFFFFFF, 0.4};
    Shake screen;

    // Each update turns the paw by turn degrees towards the side given by way. In one swipe the
    // angles add up as -45, then 5, 45 and 85.
    Script swing(Particle& paw, int updates, float turn, float down, double fade = 0) {
        while (updates--) {
            co_await frames(1);
            paw.rotation += turn * way;
            paw.y += down;
            paw.alpha = exact(paw.alpha - fade);
        }
    }
    void strike() {
        put(Explosion, stage.front, target.spot());
        put(Splat, target.masked, target.opaque()).scale(real(1, 2)).rotation = real(0, 360);
        tint.alpha = flash.alpha = 1;
        screen.start(20);
        // Measured from restY and not from the present scale, so a strike that comes before the
        // target has recovered does not flatten it further.
        target.scaleY = 0.2 * target.restY;
        springBack(0.5);
    }
    Script play() override {
        Particle& paw = put(Paw, stage.front, target.x - 200 * way, target.middle().y).mirror(way < 0);
        for (int swipe = 0; swipe < 4; ++swipe) {
            // The last swipe left the paw 16 lower, turned by 85 degrees and faded, so all of this
            // must be put back first.
            paw.y = target.middle().y;
            paw.rotation = 0;
            paw.alpha = 1;
            paw.frame = 0;
            co_await swing(paw, 9, -5, 0);
            co_await frames(1);
            co_await swing(paw, 2, 25, 4);
            co_await frames(1);
            paw.frame = 1;
            strike();
            co_await swing(paw, 2, 20, 4);
            co_await swing(paw, 4, 10, 0, 0.3);
        }
        remove(paw);
    }
};

static const Moves here{{"Mauler", cast<EffectImpactMauler>}};

}  // namespace tamlings::battle
