#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Twenty strikes, from the left and from the right, run through the target.
struct EffectImpactKangaClobber : Effect {
    static constexpr Kind Strike = Kind("KangaClobberStrikeSheet", 210, 77)
                                       .frames("0-3", 2)
                                       .loops()
                                       .rightEnd()
                                       .fadesIn(0.1)
                                       .lives(12)
                                       .moves([](Particle& p) {
                                           const double way = p.rotation * M_PI / 180, by = 5 + 5 * p.age;
                                           p.x += by * std::cos(way);
                                           p.y += by * std::sin(way);
                                       });
    static constexpr Kind Blast = Kind("KangaClobberBlastSheet", 131, 130).grows(0.1).fadesOut(0.1, 0);
    Tint tint{0xFFFFFF};
    Shake shaken{target, {-2, 2}, {-2, 2}};
    Spawns strikes{20, 3};

    void frame() override {
        tint.fade(0.1);
        shaken.step();
        if (strikes.due()) {
            const bool right = strikes.left % 2 == 0;
            const double angle = real(180, 210) + 150 * right, far = whole(380, 439), rad = M_PI / 180;
            Particle& p = put(Strike, target.outerFront, far * std::cos(angle * rad),
                              far * std::sin(angle * rad) - target.height / 2);
            p.rotation = angle - 180;
            p.scaleY = right ? -1 : 1;
        }
        sweep([&](Particle& p) {
            if (!p.dead || !p.is(Strike)) return;
            put(Blast, target.outerFront, p.x, p.y).scale(0.5);
            tint.alpha = 0.8;
            shaken.start(10);
        });
    }
};

// Fifteen kicks come down on it from half a circle as wide as the stage.
struct EffectImpactDarkKangaClobber : Effect {
    static constexpr Kind Kicks[] = {
        Kind("KangaClobberProjectile1Sheet", 200, 65).frames("0-3", 3).loops().rightEnd().flies(30),
        Kind("KangaClobberProjectile2Sheet", 200, 80).frames("0-3", 3).loops().rightEnd().flies(30)};
    static constexpr Kind Burst = Kind("KangaClobberExplosionSheet", 200, 199).grows(0.05).fadesOut(0.05, 0);
    Tint tint{0x660000};
    Shake shaken{target, {-3, 1}, {-3, 2}};
    Spawns kicks{15, 4};

    void frame() override {
        tint.fade(0.1);
        shaken.step();
        sweep([&](Particle& p) {
            if (!p.dead || p.is(Burst)) return;
            tint.alpha = 1;
            shaken.start(20);
            put(Burst, stage.front, target.spot()).scale(0.3);
        });
        if (kicks.due()) {
            const double angle = real(0, 2 * M_PI), far = std::trunc(stage.width / 2);
            put(Kicks[kicks.left % 2], stage.front, target.x + std::trunc(std::sin(angle) * far),
                target.y - std::abs(std::trunc(std::cos(angle) * far)))
                .aim(std::trunc(target.x), std::trunc(target.middle().y));
        }
    }
};

static const Moves moves{
    {"KangaClobber", cast<EffectImpactKangaClobber>},
    {"DarkKangaClobber", cast<EffectImpactDarkKangaClobber>},
};

}  // namespace tamlings::battle
