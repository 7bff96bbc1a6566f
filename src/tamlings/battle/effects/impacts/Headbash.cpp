#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A head shoots into the target, ever faster, and breaks stones off it.
struct EffectImpactHeadbash : Effect {
    static constexpr Kind Head = Kind("HeadbashHeadSheet", 216, 184).moves([](Particle& p) {
        p.hit = p.dead = p.cross();
        p.vx += p.gravity;
    });
    static constexpr Kind Rock = Kind("HeadbashRockSheet", 42, 38).oneOf("0-4").moves([](Particle& p) {
        p.fall();
        if (p.vy > 0) p.fade(0.05);
    });
    Tint tint{0xFF0000, 0x660000};
    Shake screen{{-5, 5}, {0, 4}}, shaken{target};

    Script play() override {
        put(Head, stage.front, caster.x, target.middle().y)
            .mirror(way < 0)
            .stopAt(target.x)
            .fling(15 * way, 0, 4 * way);
        return {};
    }
    void frame() override {
        screen.step();
        tint.fade(0.2);
        shaken.step();
        sweep([&](Particle& p) {
            if (!p.hit) return;
            tint.alpha = 1;
            screen.start(101);
            shaken.start(20);
            for (int i = 0; i < 8; ++i)
                put(Rock, stage.front, target.x + real(-50, 50), target.middle().y)
                    .fling(real(-5, 6), real(-9, -5), 0.8, 5 * sign())
                    .rotation = real(0, 360);
        });
        over = particles.empty() && tint.alpha <= 0;
    }
};

static const Moves here{
    {"Headbash", cast<EffectImpactHeadbash>},
    {"DarkHeadbash", cast<EffectImpactHeadbash>},
};

}  // namespace tamlings::battle
