/*
 * Tridents start 200 behind the caster and fly level, each at its own height. Their move function
 * decides when they arrive; frame() answers the hit with a blow and an explosion.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Three tridents fly at the target, faster and faster.
struct EffectImpactTridenttussle : Effect {
    static constexpr Kind Trident = Kind("TridenttussleSheet", 460, 77)
                                        .frames("0-2", 3)
                                        .loops()
                                        .rightEnd()
                                        .fadesIn(0.2)
                                        .moves([](Particle& p) {
                                            // Arrived when no more than one step is left, so it
                                            // cannot jump past: with vx 44 and 30 to go it stops.
                                            // Only x counts, though the goal is a point.
                                            const bool there = std::abs(p.goal.x - p.x) <= std::abs(p.vx);
                                            // Must come before done is set: this makes hit true in
                                            // the first step of arrival only.
                                            p.hit = there && !p.done;
                                            p.done = p.done || there;
                                            if (p.done) return p.fade(0.3);
                                            p.x += p.vx;
                                            // Gives 40, 44, 48, 52. Truncating cuts towards zero,
                                            // so flights to the left gain speed alike.
                                            p.vx = std::trunc(exact(p.vx * 1.1));
                                        });
    static constexpr Kind Explosion = Kind("TridenttussleExplosionSheet", 185, 185).frames("0-4", 3);
    Blow blow{{0x66CCFF, 0x823792}};
    Spawns tridents{3, 11};

    void frame() override {
        onHit([&](Particle& p) {
            blow.strike();
            put(Explosion, stage.front, p.at());
        });
        if (tridents.due()) {
            Particle& trident =
                put(Trident, stage.front, caster.x - 200 * way, target.y - real(0, target.height));
            trident.mirror(way < 0).stopAt(target.feet()).vx = 40 * way;
        }
    }
};

static const Moves here{{"Tridenttussle", cast<EffectImpactTridenttussle>}};

}  // namespace tamlings::battle
