/*
 * The whole course is one script: the fist's hit flattens the target, the caster springs at it,
 * and the target is thrown aside and brought back. Steps that must end first are awaited; the
 * others run beside them.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A huge fist flattens the target; then the caster itself springs at it, and hurls it to the edge of the
// stage.
struct EffectImpactCrushingblow : Effect {
    static constexpr Kind Fist =
        Kind("CrushingblowFistSheet", 395, 575).frames("0-3", 3).hits(2).fadesOut(0.1, 11);
    static constexpr Kind Explosion =
        Kind("CrushingblowExplosionSheet", 527, 282).frames("0-2", 3).fadesOut(0.1, 8);
    Tint tint{0x42CCFB, 0.1}, flash{stage.front, 0xFFFFFF, 0.5};
    Shake screen{{-5, 5}, {0, 5}};

    Script play() override {
        Particle& fist = put(Fist, target.front, -way * target.width / 2, -target.height / 2 - 100);
        fist.mirror(way > 0);
        // The flash, the shaking and the flattening hang on the fist's own hit, so they follow if
        // its kind is retimed.
        co_await hit(fist);
        flash.alpha = 0.8;
        tint.alpha = 1;
        screen.start(20);
        put(Explosion, stage.front, target.x, target.y + 20).update();
        tween(target, 0.1, {.scaleY = 0.2}, {.ease = Ease::SineIn});
        springBack(0.3, 0.4);
        co_await tween(caster, 0.7,
                       {.x = target.x + 0.3f * target.width, .y = target.y - 0.3f * target.height},
                       {.ease = Ease::ElasticIn});

        // Not awaited: the caster goes home while the target is being thrown.
        tween(caster, 0.25, {.x = caster.homeX, .y = caster.homeY});
        tint.alpha = flash.alpha = 1;
        screen.start(15);
        target.container.rotation += 20 * way;
        // Half the stage width to the side of way: with a width of 800 and way at -1 the target
        // goes to x = -400.
        co_await tween(target, 0.15, {.x = stage.width / 2 * way, .scaleX = 0.5});
        co_await seconds(0.5);
        tint.alpha = 1;
        // The throw changed rotation, x and scaleX, and these last two lines undo just those. The
        // rotation is set to 0, not turned back by 20.
        target.container.rotation = 0;
        co_await tween(target, 0.25, {.x = target.homeX, .scaleX = target.restX});
    }
};

static const Moves here{{"Crushingblow", cast<EffectImpactCrushingblow>}};

}  // namespace tamlings::battle
