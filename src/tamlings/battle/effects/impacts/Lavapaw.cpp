/*
 * Two fists step through a table of places, the right one first, and then fade out together. On
 * contact jab() starts glows, which frame() turns into a tint and a shake.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Two fists of lava jab at the target, one after the other.
struct EffectImpactLavapaw : Effect {
    static constexpr Kind Left = Kind("LavapawLFistSheet", 164, 119).leftEnd();
    static constexpr Kind Right = Kind("LavapawRFistSheet", 167, 114).leftEnd();
    Tint tint{0xFF0000, 0.1};
    Shake shaken{target, {-8, 6}, {-3, 2}};
    Spawns glows{0, 1};

    Script jab(Particle& fist) {
        static constexpr int places[] = {-50, 0, 25, -25, -75, -125};  // one a frame
        for (const int x : places) {
            co_await frames(1);
            // way mirrors the whole path, so the same table serves attacks from either side.
            fist.x = x * way;
            // 25 is the deepest place and stands in the table once, so each jab starts glows once.
            // glows is built with a count of zero, so frame() does nothing before this.
            if (x == 25) glows.start(4);  // it touches the target
        }
    }
    Script play() override {
        Particle& left = put(Left, target.outerFront, -100 * way, -0.3 * target.height).mirror(way > 0);
        Particle& right = put(Right, target.outerFront, -100 * way, left.y - 100).mirror(way > 0);
        co_await jab(right);
        co_await jab(left);
        co_await frames(1);
        for (int i = 9; i >= 0; --i) {
            co_await frames(1);
            left.alpha = right.alpha = 0.1f * i;
        }
        removeAll();
        co_await frames(11);  // the target is still shaking
    }
    void frame() override {
        if (!glows.due()) return;
        tint.alpha = 0.6;
        shaken.start(20);
    }
};

static const Moves here{{"Lavapaw", cast<EffectImpactLavapaw>}};

}  // namespace tamlings::battle
