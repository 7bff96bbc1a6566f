/*
 * Drops one ball from above and behind the caster, and on its hit lights up, shakes the stage and
 * the target, and throws out rocks. The pictures and the number of rocks come from Details. A
 * variant therefore needs no code of its own beyond its constants and a constructor.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A burning ball comes down on the target in a straight line, and flings out rocks.
struct EffectImpactFierywaddle : Effect {
    static constexpr Kind Ball =
        Kind("FierywaddleProjectileSheet", 400, 204).frames("0-4", 3).loops().leftEnd().flies(35);
    static constexpr Kind Explosion = Kind("FierywaddleExplosionSheet", 198, 154).frames("0-5", 3);
    static constexpr Kind Rock =
        Kind("FierywaddleRockSheet", 38, 57).oneOf("0-11").falls(0).fadesOut(0.01, 0);
    // The kinds are held by reference, so nothing temporary may be bound to them. Named
    // initialisers must keep the order of these members, with rocks last.
    struct Details {
        const Kind &ball = Ball, &explosion = Explosion, &rock = Rock;
        int rocks = 4;
    };
    const Details its;
    Tint tint{0xFF0000, 0.05}, flash{stage.front, 0xFFFFFF, 0.5};
    Shake screen, shaken{target};

    explicit EffectImpactFierywaddle(const Details& details) : its(details) {}
    void begin() override {
        // With way 1, the caster at -200 and a stage 600 high, the ball starts at -500, -450.
        put(its.ball, stage.front, caster.x - 300 * way, -0.75 * stage.top.height())
            .mirror(way > 0)
            .stopAt(target.middle());
    }
    void frame() override {
        onHit([&] {
            tint.alpha = flash.alpha = 0.8;
            screen.startNow(20);
            shaken.startNow(30);
            put(its.explosion, stage.front, target.middle());
            // Four rocks are turned by 0, 90, 180 and 270; further ones repeat these quarter
            // turns.
            for (int i = 0; i < its.rocks; ++i)
                put(its.rock, stage.front, target.middle()).scatter().rotation = 90 * i;
        });
    }
};

// A rock that spins, and more pebbles.
struct EffectImpactRocksteady : EffectImpactFierywaddle {
    static constexpr Kind Boulder =
        Kind("RocksteadyProjectileSheet", 124, 117).flies(35).moves([](Particle& p) {
            // Turns against the sign of scaleX: by -15 for a scale of 1 and by 15 for -1, so a
            // mirrored boulder rolls the other way.
            p.rotation += std::copysign(15.f, -p.scaleX);
        });
    static constexpr Kind Burst = Kind(Explosion).of("RocksteadyExplosionSheet");
    static constexpr Kind Pebble =
        Kind("RocksteadyRockSheet", 43, 34).oneOf("0-17").falls(0).fadesOut(0.01, 0);
    EffectImpactRocksteady()
        : EffectImpactFierywaddle({.ball = Boulder, .explosion = Burst, .rock = Pebble, .rocks = 10}) {}
};

static const Moves here{{"Rocksteady", cast<EffectImpactRocksteady>},
                        {"Fierywaddle", cast<EffectImpactFierywaddle>}};

}  // namespace tamlings::battle
