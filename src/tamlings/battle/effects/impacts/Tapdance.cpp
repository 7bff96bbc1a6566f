/*
 * Stamps pairs of feet along the ground past the target, and strikes it with two flying leaves at
 * each hit. The left foot alone carries a hit, so a pair counts once.
 */
#include "tamlings/battle/effects/impacts/Leaf.h"

namespace tamlings::battle {

// Five pairs of feet stamp along the ground, under the target, too.
struct EffectImpactTapdance : Effect {
    static constexpr Kind Left = Kind("TapdanceLeftSheet", 247, 104).frames("0-3", 5).hits(1).foot();
    static constexpr Kind Right = Kind("TapdanceRightSheet", 242, 116).frames("0-3", 5).foot();
    static constexpr Kind Leaf = Kind("TapdanceLeafSheet", 82, 31).oneOf("0-6").moves(fallAway);
    Blow blow{{0x00FF00, 0x3A340E}, 0.03};
    Spawns steps{5, 11};

    void frame() override {
        onHit([&](Particle& p) {
            blow.strike({.colour = 0.7});
            for (int i = 0; i < 2; ++i) {
                Particle& leaf = put(Leaf, stage.front, p.x + real(-25, 26), p.y + real(-25, 26));
                leaf.fling(0, real(-20, -10), 1, real(-5, 6)).wave = 5;
                leaf.phase = real(0, 3);
            }
        });
        if (steps.due()) {
            // left falls from 4 to 0 over the five steps, so x runs from 200 before target.x to
            // 200 beyond it, 100 at a time, and the third pair stamps right under the target.
            const float x = target.x + float(200 - 100 * steps.left);
            put(Left, stage.front, x - 40 - whole(0, 20), target.y);
            put(Right, stage.front, x + 40 + whole(0, 20), target.y);
        }
    }
};

static const Moves here{{"Tapdance", cast<EffectImpactTapdance>}};

}  // namespace tamlings::battle
