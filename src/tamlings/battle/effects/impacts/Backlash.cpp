/*
 * Plays a slash that flattens the target and then a burst at its feet, as one coroutine shared by
 * three moves. A move differs by the Details it hands to the base constructor and by scatter(),
 * which runs after the slash has hit and before the target is pressed down.
 */
#include "tamlings/battle/effects/impacts/Leaf.h"

namespace tamlings::battle {

// A great slash presses the target flat, and the ground bursts under it.
struct EffectImpactBacklash : Effect {
    static constexpr Kind Slash = Kind("BacklashSheet", 774, 519).frames("0-4", 3).hits(3).fadesOut(0.1, 14);
    static constexpr Kind Burst = Kind("BacklashExplosionSheet", 731, 239).foot(0, 20);
    struct Details {
        // These are references, so the Kinds handed in must outlive the effect, as the static ones
        // here do.
        const Kind &slash = Slash, &burst = Burst;
        double side = 0.5;  // where the slash begins, in the target's widths
        Shade colour = 0xFF0000;
    };
    // Must stay declared before tint, whose initialiser reads its colour: members are built in
    // order of declaration.
    const Details its;
    Tint tint{its.colour, 0.2}, flash{stage.front, 0xFFFFFF, 0.5};
    Shake screen{{-5, 5}, {0, 5}};

    explicit EffectImpactBacklash(const Details& details) : its(details) {}
    virtual void scatter() {}
    Script play() override {
        // With way 1 and a target 100 wide, a side of 0.5 gives x = -50 and Savage's side of 1
        // gives -100.
        const float x = -its.side * target.width * way;
        co_await hit(put(its.slash, target.front, x, -target.height / 2 - 100).mirror(way > 0));
        tint.alpha = 1;
        flash.alpha = 0.8;
        screen.start(15);
        Particle& ground = put(its.burst, stage.front, target.x, target.y + 20);
        ground.scaleX = 0.2;
        scatter();
        // Neither this tween nor springBack() is awaited, so the target moves while the burst
        // grows and fades for half a second.
        tween(target, 0.1, {.scaleY = 0.2}, {.ease = Ease::SineIn});
        springBack(0.6, 0.5);
        co_await tween(ground, 0.5, {.scale = 2, .alpha = 0});
        remove(ground);
    }
};

// A claw, from farther away.
struct EffectImpactSavage : EffectImpactBacklash {
    static constexpr Kind Claw = Kind("SavageSheet", 513, 350).frames("0-5", 3).hits(3).fadesOut(0.1, 17);
    static constexpr Kind Ground = Kind(Burst).of("SavageExplosionSheet");
    EffectImpactSavage() : EffectImpactBacklash({.slash = Claw, .burst = Ground, .side = 1}) {}
};

// Leaves fly up.
struct EffectImpactLeafysmack : EffectImpactBacklash {
    static constexpr Kind Smack =
        Kind("LeafysmackSheet", 872, 726).frames("0-3", 3).hits(3).fadesOut(0.1, 11);
    static constexpr Kind Ground = Kind(Burst).of("LeafysmackExplosionSheet");
    static constexpr Kind Leaf = Kind("LeafysmackLeafSheet", 24, 51).oneOf("0-2").fadesIn(0.2).falls(0);
    EffectImpactLeafysmack()
        : EffectImpactBacklash({.slash = Smack, .burst = Ground, .side = 0.75, .colour = 0x00FF00}) {}
    void scatter() override {
        // The rotation is in degrees, so the ten leaves share four directions: leaves 0, 4 and 8
        // stand alike at 0, 360 and 720.
        for (int i = 0; i < 10; ++i)
            toss(put(Leaf, stage.front, target.x + real(-100, 100), target.middle().y + real(-100, 100)))
                .rotation = 90 * i;
    }
};

static const Moves here{
    {"Backlash", cast<EffectImpactBacklash>},
    {"Savage", cast<EffectImpactSavage>},
    {"Leafysmack", cast<EffectImpactLeafysmack>},
};

}  // namespace tamlings::battle
