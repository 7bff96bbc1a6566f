/*
 * The script plays the attack in order: the head bites and goes, and only then do the paws come,
 * one after the other. It waits on the hit of each particle, so the light, shaking and scratch
 * fall together with the picture of the blow.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A head bites the target; then two paws swipe across it, each from another side.
struct EffectImpactMaulingfury : Effect {
    static constexpr Kind Head =
        Kind("MaulingfuryheadSheet", 242, 236).frames("0-4", 3).hits(3).corner(-182, -118).fadesOut(0.2, 15);
    static constexpr Kind Wind = Kind("MaulingfurywindSheet", 268, 321).frames("0-9", 3);
    static constexpr Kind Paw =  // strikes halfway
        Kind("MaulingfurypawSheet", 126, 110).flies(40).moves([](Particle& p) {
            // True once half of the way or less is left: a paw going from x 0 to x 140 strikes at
            // 70.
            const bool beyond = std::abs(p.x - p.goal.x) <= std::abs(p.home.x - p.goal.x) / 2;
            // hit must be worked out before done changes. It is then true for a single update, as
            // done is already set in the next.
            p.hit = beyond && !p.done;
            p.done = beyond;
        });
    static constexpr Kind Scratch = Kind("MaulingfuryscratchSheet", 66, 160).fadesOut(0.05, 0);
    Blow blow{0xFF0000};

    Script play() override {
        const float side = 0.7f * target.width;
        Particle& head = put(Head, stage.front, target.x - 0.3 * target.width * way, target.middle().y);
        head.mirror(way < 0);
        put(Wind, stage.front, target.middle());
        co_await hit(head);
        blow.strike({.light = 0.8, .screen = 15, .target = 20});
        co_await gone(head);
        for (int from = -1; from <= 1; from += 2) {
            // The script goes on using the paw after waiting, so it holds a Ref of its own.
            const Ref<Particle> paw(&put(Paw, stage.front, target.x + from * side, target.y - target.height));
            paw->mirror(from > 0).stopAt(target.feet() - Point{from * side, 0});
            co_await hit(*paw);
            blow.tint.alpha = 1;
            blow.shaken.start(20);
            put(Scratch, stage.front, target.middle()).rotation = 45 * from;
            // A paw that died in the meantime must not be added to the stage again.
            if (paw->dead) continue;
            stage.front.add(paw);  // in front of its scratch
            co_await gone(*paw);
        }
    }
};

static const Moves here{{"Maulingfury", cast<EffectImpactMaulingfury>}};

}  // namespace tamlings::battle
