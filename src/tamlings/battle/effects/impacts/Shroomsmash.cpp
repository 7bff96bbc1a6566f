#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// The caster shoots up out of the stage, and comes down on the target as a mushroom.
struct EffectImpactShroomsmash : Effect {
    static constexpr Kind Mushroom = Kind("ShroomsmashSheet", 450, 359).foot();
    static constexpr Kind Tumbling = Kind("ShroomsmashSheet", 450, 359);
    static constexpr Kind Dust = Kind("ShroomsmashCloudSheet", 877, 433).frames("0-2", 3);

    Script play() override {
        const float sky = -stage.top.height();
        co_await tween(caster, 0.25,
                       {.y = sky, .scaleX = 0.5f * caster.restX, .scaleY = 1.5f * caster.restY});
        caster.picture.alpha = 0;
        caster.y = caster.homeY;
        caster.scaleX = caster.restX;
        caster.scaleY = caster.restY;

        Particle& mushroom = put(Mushroom, stage.front, target.x, sky);
        tween(target, 0.15, {.scaleY = 0.1}, {.delay = 0.13f});  // when it touches the target's head
        co_await tween(mushroom, 0.2, {.y = target.y - 0.1f * target.height});
        put(Dust, stage.front, target.feet());
        co_await tween(mushroom, 0.1, {.scaleY = 0.75});
        remove(mushroom);
        springBack(0.75);
        Particle& back = put(Tumbling, stage.front, 0, -500);  // half way to the place of the caster
        back.rotation = -90 * way;
        co_await seconds(0.05);
        remove(back);
        caster.picture.alpha = 1;
    }
};

static const Moves here{{"Shroomsmash", cast<EffectImpactShroomsmash>}};

}  // namespace tamlings::battle
