/*
 * Lets feathers fall to chosen spots on the target, where each bursts in one of three colours and
 * shakes target and screen. frame() does both halves: it answers the bursts, and sends the next
 * feather when one is due.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Seven feathers drift down from the sky and burst on the target.
struct EffectImpactWidowmaker : Effect {
    static constexpr Kind Feather = Kind("WidowmakerFeatherSheet", 252, 133)
                                        .frames("0-3", 3)
                                        .loops()
                                        .fadesIn(0.1)
                                        .moves([](Particle& p) {  // gravity: where it bursts
                                            // Stops exactly at the burst height: at -82 with speed
                                            // 4 and a height of -80, it lands on -80, not -78.
                                            p.y = std::min(p.y + p.vy, p.gravity);
                                            // Hit and dead in the same frame, so it bursts once.
                                            p.hit = p.dead = p.y >= p.gravity;
                                            p.sway(p.wave);
                                        });
    static constexpr Kind Explosion = Kind("WidowmakerExplosionSheet", 185, 185).frames("0-4", 3);
    Tint tint{0xFF0000, 0.05};
    Shake screen, shaken{target};
    Spawns feathers{7, 6};

    void frame() override {
        onHit([&](Particle& p) {
            // The last, empty one leaves the explosion as drawn.
            static constexpr ColorTransform colours[] = {
                {1, 1, 1, 1, -50, 75, 150}, {1, 1, 1, 1, 100, -50, -100}, {}};
            tint.alpha = 0.6;
            screen.start(20);
            shaken.start(25);
            put(Explosion, stage.front, p.at()).color = colours[whole(0, 2)];
        });
        if (feathers.due()) {
            const Point to = target.spot();
            put(Feather, stage.front, to.x, 100 - stage.top.height())
                .scale(real(0.4, 0.8))
                .fling(0, real(3, 5), std::trunc(to.y))
                .wave = real(14, 19) * sign();
        }
    }
};

static const Moves here{{"Widowmaker", cast<EffectImpactWidowmaker>}};

}  // namespace tamlings::battle
