/*
 * The rocks are put at once, and each carries its own waiting time in phase. frame() moves them by
 * hand: a rock trembles until its time is up, then falls to the target's feet and lights the tint
 * as it dies.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Six rocks tremble over the target's head, and drop one by one.
struct EffectImpactCrumble : Effect {
    static constexpr Kind Rock = Kind("CrumbleSheet", 63, 92).oneOf("0-5");
    static constexpr Point places[] = {{-35, -39}, {-10, -49}, {5, -53}, {35, -27}, {7, -14}, {-17, -9}};
    Tint tint{0xFFFFFF, 0.1};

    void begin() override {
        for (const int i : {0, 1, 2, 5, 4, 3}) {
            // The places are relative to the head: at a height of 100, (5, -53) becomes (5, -153).
            Particle& rock = put(Rock, target.outerFront, places[i] - Point{0, target.height});
            rock.fling(places[i].x > 0 ? 1 : -1, 0, 0.9, whole(3, 7) * sign());
            rock.frame = i;
            rock.phase = whole(6, 20);
        }
    }
    void frame() override {
        sweep([&](Particle& p) {
            if (p.age <= p.phase) {
                // Measured from home and not from the last position, so the trembling can't drift
                // away.
                p.x = p.home.x + whole(-3, 3);
                p.y = p.home.y + whole(-3, 3);
                return;
            }
            p.fall();
            p.dead = p.y >= 0;
            if (p.dead) tint.alpha = 0.6;
        });
    }
};

static const Moves here{{"Crumble", cast<EffectImpactCrumble>}};

}  // namespace tamlings::battle
