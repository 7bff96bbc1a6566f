/*
 * drive() is the shared script: a thing falls onto the target's head, burst() is called at the
 * touch, and both sink together before the target springs back. The variants await it from play()
 * with their own kind and fill in burst().
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Something drops onto the target and drives itself into it.
struct Driven : Effect {
    Tint tint{0xFF0000};
    virtual void burst() = 0;  // when it has touched the target's head
    // With a target 100 high, the thing starts at y = -250, touches the head at -100 and ends at
    // -30, while the target shrinks to 0.6 of its height. Both last half a second, so awaiting the
    // target's tween is enough.
    Script drive(const Kind& kind) {
        Particle& drill = put(kind, target.back, 0, -target.height - 150);
        co_await tween(drill, 0.25, {.y = -target.height});
        burst();
        tint.alpha = 0.8;
        tween(tint, 0.5, {.alpha = 0}, {.ease = Ease::SineIn});
        tween(drill, 0.5, {.y = -0.3f * target.height});
        co_await tween(target, 0.5, {.scaleY = 0.6});
        tween(drill, 0.2, {.alpha = 0});
        springBack(0.3);
    }
};

// A drill: stones burst out of the target.
struct EffectImpactDeadlydrill : Driven {
    static constexpr Kind Drill =
        Kind("DeadlydrillDrillSheet", 73, 135).frames("0-3", 3).loops().foot().scenery();
    static constexpr Kind Rock = Kind("DeadlydrillRockSheet", 33, 31).oneOf("0-2").falls(0);
    Shake shaken{target};

    void burst() override {
        for (int i = 0; i < 8; ++i)
            put(Rock, stage.front, target.x + real(-50, 50), target.middle().y)
                .fling(real(-8, 7), real(-11, -5), 0.8, whole(5, 10));
    }
    Script play() override {
        // Started before the fall, so the target already trembles when the drill comes down; the
        // screwdriver's shaking waits for burst().
        shaken.start(25);
        co_await drive(Drill);
    }
};

// A screwdriver: the target sees stars.
struct EffectImpactScrewdriver : Driven {
    static constexpr Kind Driver =
        Kind("ScrewdriverSheet", 64, 236).whole().foot().scenery().moves([](Particle& p) {
            static constexpr float turn[] = {1, 0.5, -0.5, -1, -0.5, 0.5};
            // Narrowing and mirroring the flat picture makes it look as if it turned about its
            // length. Age 9 gives entry 3, which is -1: the full width, mirrored. The divisor must
            // match the table's length.
            p.scaleX = turn[p.age % 6];
        });
    static constexpr Kind Star = Kind("ScrewdriverStarSheet", 58, 58);
    Shake shaken{target, {-2, 2}, {-2, 2}};

    void burst() override {
        shaken.start(15);
        for (int i = 0; i < 5; ++i)
            flyOff(put(Star, stage.front, target.x + real(-50, 50), target.middle().y));
    }
    Script play() override { co_await drive(Driver); }
};

static const Moves here{{"Deadlydrill", cast<EffectImpactDeadlydrill>},
                        {"Screwdriver", cast<EffectImpactScrewdriver>}};

}  // namespace tamlings::battle
