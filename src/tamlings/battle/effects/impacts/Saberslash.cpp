#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Three slashes sweep down over the target: from the left, from the right and from above.
struct EffectImpactSaberslash : Effect {
    static constexpr Kind Slash =
        Kind("SaberslashSheet", 85, 244).frames("0-2", 3).loops().fadesIn(0.2).moves([](Particle& p) {
            const bool above = p.y < p.phase, done = p.y >= p.goal.y;  // phase: the height at which it cuts
            p.x += p.vx;
            p.y += p.vy;
            p.hit = above && p.y >= p.phase;
            if (p.vx != 0) p.vx = std::copysign(std::max(std::abs(p.vx) - 1, 2.f), p.vx);
            p.vy = std::max(p.vy - 1, 2.f);
            if (done) p.fade(0.2);
        });
    static constexpr Kind Explosion = Kind("SaberslashExplosionSheet", 218, 158).frames("0-2", 3);
    Hurt hurt{{0xFFFFFF, 0x660000}};
    Spawns slashes{3, 11};

    void frame() override {
        onHit([&](Particle& p) {
            hurt.strike();
            put(Explosion, stage.front, p.at());
        });
        if (!slashes.due()) return;
        const int side = slashes.left == 2 ? 1 : -slashes.left;  // from the left, the right and above
        const float from = side > 0   ? -std::floor(target.width / 2) - 50
                           : side < 0 ? target.width / 2 - 50
                                      : 0;
        Particle& slash = put(Slash, stage.front, target.x + from, target.y - target.height - 50);
        slash.stopAt(target.feet()).fling(30 * side, 30);
        slash.phase = std::trunc(target.y - real(0, 1) * target.height);
        slash.rotation = -45 * side;
    }
};

static const Moves here{{"Saberslash", cast<EffectImpactSaberslash>}};

}  // namespace tamlings::battle
