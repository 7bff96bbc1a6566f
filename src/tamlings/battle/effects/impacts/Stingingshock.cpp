/*
 * Plays a short dart of the caster and a bolt whose hit sets off an explosion, a tint and a shake.
 * play launches the bolt and ends, and frame takes over at the hit. When the caster is its own
 * target there is no bolt, and play explodes at once.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// The caster darts forward and fires a bolt, which explodes on the target.
struct EffectImpactStingingshock : Effect {
    static constexpr Kind Bolt =
        Kind("StingingshockBoltSheet", 179, 33).frames("0-2", 3).holds().rightEnd().flies(30);
    static constexpr Kind Spent = Kind("StingingshockBoltSheet", 179, 33).frames("2-4", 3).rightEnd();
    static constexpr Kind Explosion = Kind("StingingshockExplosionSheet", 180, 180).frames("0-3", 3);
    Tint tint{{0x3399CC, 0xFF8D7C}, 0.2};
    Shake shaken{target};

    void explode(Point at) {
        tint.alpha = 0.8;
        put(Explosion, stage.front, at.x, at.y);
    }
    Script play() override {
        if (caster == target) {
            explode(target.middle());
            shaken.start(15);
            co_return;
        }
        co_await tween(caster, 0.1, {.x = -100 * way});
        // Not awaited, so the bolt leaves while the caster is still sliding home.
        tween(caster, 0.1, {.x = caster.homeX});
        put(Bolt, stage.front, caster.x + 50 * way, caster.y - 0.75 * caster.height).aim(target.middle());
    }
    void frame() override {
        onHit([&](Particle& p) {
            explode(p.at());
            shaken.startNow(15);
            // The spent bolt takes over the angle of flight, so the change of sprite shows no
            // turn.
            put(Spent, stage.front, p.at()).rotation = p.rotation;
        });
    }
};

static const Moves here{{"Stingingshock", cast<EffectImpactStingingshock>}};

}  // namespace tamlings::battle
