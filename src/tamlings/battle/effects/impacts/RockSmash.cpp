/*
 * The boulders act by their age in crash(), and the script counts the same frames to squash the
 * target as they land. Each boulder's hit throws up five pieces of rubble, and the target springs
 * back once all of it is gone.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Five boulders drop on the target, squash it, tremble, and break into rubble.
struct EffectImpactRockSmash : Effect {
    static void crash(Particle& p) {
        if (p.age < 17) return;
        if (p.age < 23) {
            // Ages 17 to 22 add 0, 11, 22, 33, 44 and 55, which is 165 of the 200 to fall; age 23
            // sets the boulder on its goal.
            p.y += 11 * (p.age - 17);
        } else if (p.age < 69) {
            p.x = p.goal.x + whole(-1, 0);
            p.y = p.goal.y + whole(-1, 0);
        } else if (p.age == 69) {
            p.fling(real(0, 5) * (p.x > 0 ? 1 : -1), 0, 3, whole(-5, 5));
        } else {
            p.fall();
            p.dead = p.y >= 0;
        }
    }
    static constexpr Kind boulder(const char* sheet, int width, int height) {
        return Kind(sheet, width, height).whole().fadesIn(0.1).hits().moves(crash);
    }
    // Defined after the struct, since boulder() cannot be used in a constant expression until the
    // class is complete.
    static const Kind Boulders[];
    static constexpr Point Places[] = {{67, -162}, {13, -54}, {-17, -200}, {-16, -99}, {-79, -117}};
    static constexpr Kind Rubble = Kind("RockSmashSheet6", 66, 51).oneOf("0-7").moves([](Particle& p) {
        if (p.y > 0) return p.fade(0.1);
        p.fall();
        if (p.y <= 0 || p.done) return;  // done: has bounced
        p.done = true;
        p.y = 0;
        // The one bounce goes up at half the speed: with gravity 2, a vy of 22 becomes -10. After
        // it done is set, so the piece drops below 0 and fades there.
        p.vy = (p.vy - p.gravity) / -2;
    });
    Shake screen{{-5, 5}, {0, 4}};

    Script play() override {
        for (int i = 0; i < 5; ++i) {
            const Point to = Places[i];
            put(Boulders[i], target.outerFront, to.x, to.y - 200).stopAt(to);
        }
        // Must match the age at which crash() lands the boulders, or the squash comes too early or
        // too late.
        co_await frames(23);
        screen.start(31);
        target.scaleY = 0.3;
        co_await until([this] { return particles.empty(); });
        co_await springBack(1);
    }
    void frame() override {
        onHit([&](Particle& p) {
            for (int i = 0; i < 5; ++i)
                put(Rubble, target.outerFront, p.x + whole(-50, 50))
                    .scale(real(0.8, 1))
                    .fling(real(-8, 8), real(-20, -10), 2, whole(-10, 10));
        });
    }
};
constexpr Kind EffectImpactRockSmash::Boulders[] = {
    boulder("RockSmashSheet1", 168, 142), boulder("RockSmashSheet2", 176, 118),
    boulder("RockSmashSheet3", 152, 128), boulder("RockSmashSheet4", 128, 110),
    boulder("RockSmashSheet5", 170, 146)};

static const Moves here{{"RockSmash", cast<EffectImpactRockSmash>}};

}  // namespace tamlings::battle
