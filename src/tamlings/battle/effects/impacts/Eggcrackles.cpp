/*
 * Drops five eggs, each with a short life of its own: it falls, hits, opens picture by picture and
 * dies. The sweep answers the hit with a shake and a burst, and the death with three shells, which
 * fall and fade.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Eggs drop onto the target and crack, and their shells tumble down.
struct EffectImpactEggcrackles : Effect {
    static constexpr Kind Egg = Kind("EggcracklesEggSheet", 95, 118)
                                    .moves([](Particle& p) {
                                        p.fall();
                                        // Looks three steps ahead, so cracking starts just before
                                        // the goal. Once done is set, this test no longer holds
                                        // the egg back.
                                        if (!p.done && p.y + 3 * p.vy < p.goal.y) return;
                                        // Must precede the next line, so that hit is true on the
                                        // first cracking step only. That step shows frame 1, the
                                        // next frame 2, and the third marks the egg dead.
                                        p.hit = !p.done;
                                        p.done = true;
                                        p.dead = p.frame == 2;
                                        if (!p.dead) ++p.frame;
                                    })
                                    .oneOf("0-2");
    static constexpr Kind Shell = Kind("EggcracklesEggSheet", 95, 118).oneOf("3-5").moves([](Particle& p) {
        // Shells move and fade on even ages only, at half pace.
        if (p.age % 2) return;
        p.fall();
        p.fade(0.05);
    });
    static constexpr Kind Burst = Kind("EggcracklesExplosionSheet", 276, 276).frames("0-4", 3);
    Shake shaken{target};
    Spawns eggs{5, 5};

    void crack(Point at) {
        static constexpr Point ways[] = {{-5, 10}, {-2, 5}, {5, 8}};
        for (int i = 0; i < 3; ++i)
            put(Shell, stage.front, at).fling(ways[i].x, ways[i].y, 2, i == 1 ? 5 : -5).frame = i;
    }
    void frame() override {
        sweep([&](Particle& p) {
            if (p.hit) {
                shaken.start(25);
                put(Burst, stage.front, p.at());
            }
            // The check for Egg matters because shells die as well, and would otherwise throw out
            // new shells without end.
            if (p.dead && p.is(Egg)) crack(p.at());
        });
        if (eggs.due()) {
            const Point to = target.spot();
            // The frame is set by hand because the egg's code counts its cracks from 0.
            put(Egg, stage.front, to.x, -stage.height).stopAt(to).fling(0, 5, 0.9).frame = 0;
        }
    }
};

static const Moves here{{"Eggcrackles", cast<EffectImpactEggcrackles>}};

}  // namespace tamlings::battle
