/*
 * Three fists are placed together in begin(), and their hits drive the rest from frame(): tint,
 * both shakes, and a star for each hit. The smoke comes once, with the first hit.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Three giant fists pound the target for two seconds.
struct EffectImpactOverpower : Effect {
    // The fists share frames, anchor and lifetime, and differ in sheet, size and the number given
    // to hits().
    static constexpr auto fist = [](const char* sheet, int width, int height, int strikes) {
        return Kind(sheet, width, height).frames("0-3", 4, 3).loops(1).hits(strikes).leftEnd().lives(61);
    };
    static constexpr Kind First = fist("OverpowerFist1Sheet", 283, 360, 2);
    static constexpr Kind Second = fist("OverpowerFist2Sheet", 474, 419, 3);
    static constexpr Kind Third = fist("OverpowerFist3Sheet", 528, 540, 3);
    static constexpr Kind Star = Kind("OverpowerStarSheet", 58, 58).whole().falls().fadesOut(0.05, 0);
    static constexpr Kind Smoke =
        Kind("OverpowerSmokeSheet", 180, 170).whole().unseen().lives(54).moves([](Particle& p) {
            // The offset is taken from home and not from the last position, so the smoke trembles
            // in place and can't wander off. At scale 2 it moves up to 10 to each side.
            p.x = p.home.x + p.scaleX * real(-5, 5);
            p.y = p.home.y + p.scaleY * real(-5, 5);
            p.alpha = 0.4f;
        });
    Tint tint{0xFF0000, 0.1};
    Shake screen{{-5, 5}, {-3, 3}}, shaken{target, {-8, 6}, {-3, 2}};
    bool smokes = false;

    void smoke() {
        for (int i = 0; i < 5; ++i)
            put(Smoke, stage.front, target.middle() + Point(whole(-30, 29), whole(-30, 29)))
                .scale(real(1, 2));
    }
    void begin() override {
        put(First, target.outerFront, 0, -200);
        put(Second, target.outerFront, -30, 30).scale(0.6);
        // At 0.6 this sheet of 528 by 540 covers about 317 by 324, near the first fist's size.
        put(Third, target.outerFront, -225, -100).scale(0.6);
    }
    void frame() override {
        onHit([&] {
            tint.alpha = 0.6;
            screen.startNow(8);
            shaken.start(7);
            put(Star, target.outerFront, whole(-20, 19), whole(-20, 19) - target.height / 2)
                .fling(real(0, 10) * sign(), real(-20, 0), 1.2);
            // exchange() returns the old value, so the first hit reads false and smokes, and later
            // ones read true.
            if (!std::exchange(smokes, true)) smoke();
        });
    }
};

static const Moves here{{"Overpower", cast<EffectImpactOverpower>}};

}  // namespace tamlings::battle
