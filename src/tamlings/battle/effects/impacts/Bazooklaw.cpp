/*
 * Holds a trembling claw before the caster and fires from it whenever the timer in frame() is due.
 * play() waits beside it until no shots are left, then fades the claw and removes it.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A claw hovers before the caster, trembles, and fires ten shots.
struct EffectImpactBazooklaw : Effect {
    static constexpr Kind Claw = Kind("BazooklawSheet", 125, 114).corner(-74, -64).fadesIn(0.1);
    static constexpr Kind Shot = Kind("BazooklawExplosionSheet", 55, 45).frames("0-2", 3);
    Hurt hurt{0xFF0000, 0.3};
    Spawns shots{10, 6, 6};
    Particle& claw = put(Claw, stage.front, caster.x, target.y - 150).mirror(way < 0);

    void fire() {
        static constexpr Point muzzles[] = {{15, 0}, {25, -14}, {37, -6}, {35, 10}, {21, 14}};
        hurt.strike(0.8, 10);
        // The remainder takes the five muzzles in turn as left counts down.
        const Point muzzle = Point{claw.x, claw.y} + muzzles[shots.left % 5];
        // 55 is the width of the shot's picture, taken off when way is negative.
        put(Shot, stage.front, muzzle.x - (way < 0 ? 55 : 0), muzzle.y).mirror(way > 0);
        put(Shot, stage.front, target.spot()).mirror(way < 0);
    }
    Script play() override {
        co_await until([this] { return !shots.left; });
        co_await frames(1);
        co_await fade(claw.alpha, -0.1);
        remove(claw);
    }
    void frame() override {
        sweep([&](Particle& p) {
            // Measured from the caster, not from the claw's last place, so the trembling does not
            // drift.
            if (p.is(Claw)) p.x = caster.x + real(-10, 11);
        });
        if (shots.due()) fire();
    }
};

static const Moves here{{"Bazooklaw", cast<EffectImpactBazooklaw>}};

}  // namespace tamlings::battle
