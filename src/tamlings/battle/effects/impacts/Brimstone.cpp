/*
 * Shoots stones in pairs from the caster's side and answers the end of each with a blink, a shake
 * and an explosion. The fading and the shake are stepped by hand in frame(): the fading first, so
 * a strike shows at full strength in its own frame, the shake last.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Ten burning stones of all sizes shoot at the target in pairs.
struct EffectImpactBrimstone : Effect {
    static constexpr Kind Stone =
        Kind("BrimstoneSheet", 335, 128).frames("0-2", 2).loops(1).rightEnd().flies(50);
    static constexpr Kind Explosion = Kind("BrimstoneExplosionSheet", 146, 151).frames("0-2", 2);
    Tint tint{0x96C94E}, flash{stage.front, 0xFF0000};
    Shake screen{{-5, 5}, {0, 5}};
    Spawns pairs{5, 2};

    void frame() override {
        flash.fade(0.5);
        if (tint.alpha > 0) tint.alpha -= 0.1f;  // nobody waits for that
        // Explosions that end come through here too: they change the tint, but just a stone goes
        // on to shake the screen and burst.
        sweep([&](Particle& p) {
            if (!p.dead) return;
            tint.color(coin() ? 0xFFFFFF : 0x96C94E);
            tint.blink();
            tint.alpha = 0.6;
            if (!p.is(Stone)) return;
            screen.start(15);
            target.sprite.shake(whole(-2, 2), whole(-2, 2));
            flash.alpha = 0.8;
            put(Explosion, stage.front, p.x, p.y).scale(real(1, 2));
        });
        if (pairs.due())
            for (int i = 0; i < 2; ++i) {
                Particle& stone = put(Stone, stage.front, -way * stage.top.width() / 2,
                                      caster.y - target.height + real(-300, 100));
                stone.scale(real(0.2, 0.9))
                    .aim(std::trunc(target.x), std::trunc(target.middle().y + real(-25, 25)));
                // aim() turns a stone that flies left half round, which would leave it upside
                // down; the flip sets it upright.
                stone.scaleY *= way;
            }
        screen.step();
    }
};

static const Moves moves{
    {"Brimstone", cast<EffectImpactBrimstone>},
    {"DarkBrimstone", cast<EffectImpactBrimstone>},
};

}  // namespace tamlings::battle
