#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A shell shoots up through the target and out of the stage, and leaves a trail of late explosions.
struct EffectImpactSupershock : Effect {
    static constexpr Kind Shell =
        Kind("SupershockShellSheet", 107, 208).frames("0-1", 3).loops().fadesIn(0.15).moves([](Particle& p) {
            p.y += p.vy;
            p.vy *= 1.1f;
        });
    static constexpr Kind Explosion =
        Kind("SupershockExplosionSheet", 539, 178).frames("0-1*8,2-5", 3).hits(16).fadesIn(0.15);
    Blow blow{0xFF0000};
    const float start = target.y + 50, end = -stage.top.height();
    int left = 0;  // explosions that it has left so far

    Script play() override {
        co_await frames(1);
        put(Shell, stage.front, target.x, start).vy = -3;
    }
    void frame() override {
        sweep([&](Particle& p) {
            if (p.is(Explosion)) {
                if (p.hit) blow.strike();
                return;
            }
            static constexpr float heights[] = {0.05, 0.2, 0.45, 0.7, 2};
            if (p.y <= start + (end - start) * heights[left]) {
                put(Explosion, stage.front, p.x - 35, p.y);
                ++left;
            }
            p.dead = p.y <= end;
        });
    }
};

static const Moves here{{"Supershock", cast<EffectImpactSupershock>}};

}  // namespace tamlings::battle
