#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A burning ball comes down on the target in a straight line, and flings out rocks.
struct EffectImpactFierywaddle : Effect {
    static constexpr Kind Ball =
        Kind("FierywaddleProjectileSheet", 400, 204).frames("0-4", 3).loops().leftEnd().flies(35);
    static constexpr Kind Explosion = Kind("FierywaddleExplosionSheet", 198, 154).frames("0-5", 3);
    static constexpr Kind Rock =
        Kind("FierywaddleRockSheet", 38, 57).oneOf("0-11").falls(0).fadesOut(0.01, 0);
    Tint tint{0xFF0000}, flash{stage.front, 0xFFFFFF};
    Shake screen, shaken{target};

    Script play() override {
        const Point to = target.middle();
        put(Ball, stage.front, caster.x - 300 * way, -0.75 * stage.top.height())
            .mirror(way > 0)
            .aim(to.x, to.y)
            .rotation = 0;
        return {};
    }
    void frame() override {
        flash.fade(0.5);
        tint.fade(0.05);
        sweep([&](Particle& p) {
            if (!p.dead || !p.is(Ball)) return;
            tint.alpha = flash.alpha = 0.8;
            screen.start(20);
            shaken.start(30);
            put(Explosion, stage.front, target.middle());
            for (int i = 0; i < 4; ++i)
                put(Rock, stage.front, target.middle())
                    .fling(real(-10, 10), real(-15, -5), 0.8, std::trunc(real(-5, 5)))
                    .rotation = 90 * i;
        });
        screen.step();
        shaken.step();
    }
};

static const Moves moves{
    {"Fierywaddle", cast<EffectImpactFierywaddle>},
};

}  // namespace tamlings::battle
