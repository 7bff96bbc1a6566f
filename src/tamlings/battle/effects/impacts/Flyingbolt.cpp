/*
 * Drops three bolts and throws the target up and out of sight at the first hit. frame() spawns the
 * bolts and sets struck, which is what play() waits for before it moves the target.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// The first of three bolts hurls the target off the stage; it falls back and lands flat.
struct EffectImpactFlyingbolt : Effect {
    static constexpr Kind Bolt = Kind("FlyingboltBoltSheet", 100, 415).frames("0-3", 2).hits(1).foot();
    static constexpr Kind Burst = Kind("FlyingboltExplosionSheet", 280, 264).frames("0-4", 2);
    Tint tint{0xFF6600}, flash{stage.front, 0xFFFFFF, 0.4};
    Shake screen;
    Spawns bolts{3, 3};
    bool struck = false;

    Script play() override {
        co_await until([this] { return struck; });
        while (target.y > -stage.height) {
            // The last step is cut short at -stage.height, where the loop ends: from 0 with a
            // height of 400 it goes -150, -300, -400.
            target.y = std::max(target.y - 150, -stage.height);
            co_await frames(1);
        }
        co_await comeDown(tint, 0.3);
    }
    void frame() override {
        onHit([&](Particle& p) {
            flash.alpha = 0.8;
            screen.start(20);
            struck = true;
            // homeY is used because target.y is already changing while the later bolts come down.
            put(Burst, stage.front, p.x, target.homeY);
        });
        if (bolts.due())
            put(Bolt, stage.front, target.x + target.opaque().x, target.homeY).rotation = real(-10, 10);
    }
};

static const Moves here{{"Flyingbolt", cast<EffectImpactFlyingbolt>}};

}  // namespace tamlings::battle
