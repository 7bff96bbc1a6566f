/*
 * Lets the caster lunge into the target and then plays the reaction. The first effect runs the
 * lunge and the shakes in play(), while frame() puts out stars and flickers the tint; most of the
 * other effects derive from it and replace only scatter(). Strike has a script of its own, which
 * throws the target aside and brings it back.
 */
#include "tamlings/battle/effects/impacts/Jolt.h"
#include "tamlings/battle/effects/impacts/Leaf.h"

namespace tamlings::battle {

// The caster runs its antlers into the target, and stars burst all over it.
struct EffectImpactAntlersmash : Effect {
    static constexpr Kind Star = Kind("AntlersmashSheet", 487, 538).frames("0-3", 2).falls();
    Tint tint{0xFF0000};
    Shake screen{{-5, 5}, {0, 5}}, shaken{target, {-3, 1}, {-3, 2}};
    // With a count of 0 nothing is due until scatter() starts it, so no star appears during the
    // lunge.
    Spawns stars{0, 2};

    // Called once, after the lunge has ended and both shakes have begun. An override that doesn't
    // start stars leaves frame() with no antler stars to put.
    virtual void scatter() { stars.start(10); }
    Script play() override {
        co_await lunge();
        screen.start(15);
        shaken.start(30);
        scatter();
    }
    void frame() override {
        if (stars.due()) put(Star, target.front, target.opaque()).scale(real(0.3, 1.1)).spin = 10 * sign();
        sweep();
        // While the target shakes, the tint jumps to a new strength every frame. Afterwards it
        // sinks by 0.1 a frame and stops at 0, so 0.8 is gone in about 8 frames.
        tint.alpha = shaken.left ? real(0, 0.8) : std::max(tint.alpha - 0.1f, 0.f);
    }
};

// The caster throws in its whole weight: stars fly up, and shells fall round the target.
struct EffectImpactWhalewhammy : EffectImpactAntlersmash {
    static constexpr Kind Star = Kind("WhalewhammystarSheet", 58, 58);
    static constexpr Kind Shell = Kind("WhalewhammystuffSheet", 50, 50).oneOf("0-2").sinks(0.1);
    void scatter() override {
        for (int i = 0; i < 5; ++i)
            flyOff(put(Star, stage.front, target.x + real(-50, 50), target.middle().y));
        for (int i = 0; i < 8; ++i)
            put(Shell, stage.front, target.x + real(-50, 50), target.middle().y)
                .fling(real(3, 8) * sign(), real(-11, -3), 0.8, whole(2, 6) * sign())
                .goal.y = target.y;
    }
};

// A shove: the target sees stars.
struct EffectImpactShove : EffectImpactAntlersmash {
    static constexpr Kind Star = Kind("ShoveStarSheet", 58, 58);
    // Only a reference is kept, so the kind passed in must outlive the effect. The static kinds
    // used here do.
    const Kind& star;

    explicit EffectImpactShove(const Kind& star = Star) : star(star) {}
    void scatter() override {
        for (int i = 0; i < 5; ++i)
            flyOff(put(star, stage.front, target.x + real(-50, 50), target.middle().y));
    }
};

// A blow with the tail: leaves fly off the target.
struct EffectImpactWhippingtail : EffectImpactAntlersmash {
    static constexpr Kind Leaf = Kind("WhippingtailLeafSheet", 82, 31).oneOf("0-6").moves(flutter);
    void scatter() override {
        // Each leaf picks a layer by coin, so some pass in front of the target and some in the
        // outer front layer. The random phase keeps them from fluttering in step.
        for (int i = 0; i < 10; ++i)
            put(Leaf, coin() ? target.front : target.outerFront, real(-20, 20))
                .fling(real(-5, 6), real(-15, -10), 0.7, real(5, 10) * sign())
                .phase = real(0, 3);
    }
};

// The caster knocks the target to the edge of the stage.
struct EffectImpactStrike : Effect {
    static constexpr Kind Star = Kind("StrikeStarSheet", 58, 58);
    Tint tint{0xFF0000, 0.1};
    Shake screen{{-5, 5}, {0, 5}};

    Script play() override {
        co_await lunge();
        screen.start(15);
        tint.alpha = 0.8;
        for (int i = 0; i < 5; ++i)
            flyOff(put(Star, stage.front, target.x + real(-50, 50), target.middle().y));
        // The tilt goes on the container, while the tweens move and squeeze the target itself. It
        // is undone by setting 0 before the way back.
        target.container.rotation += 20 * way;
        // Stage x is counted from the centre, so half the width times way is the edge on the side
        // away from the caster.
        co_await tween(target, 0.15, {.x = stage.width / 2 * way, .scaleX = 0.5});
        co_await seconds(0.5);
        target.container.rotation = 0;
        // Returns to the stored home position and resting scale, not to 0 and 1, so a target with
        // other values ends as it began.
        co_await tween(target, 0.25, {.x = target.homeX, .scaleX = target.restX});
    }
};

// The shove of a duck, which has stars of its own.
struct EffectImpactQuackattack : EffectImpactShove {
    static constexpr Kind DuckStar = Kind(Star).of("QuackattackStarSheet");
    EffectImpactQuackattack() : EffectImpactShove(DuckStar) {}
};

static const Moves here{
    {"Shove", cast<EffectImpactShove>, {.onSelf = cast<Jolt>}},
    {"Antlersmash", cast<EffectImpactAntlersmash>, {.onSelf = cast<Jolt>}},
    {"Whalewhammy", cast<EffectImpactWhalewhammy>, {.onSelf = cast<Jolt>}},
    {"Whippingtail", cast<EffectImpactWhippingtail>, {.onSelf = cast<Jolt>}},
    {"Strike", cast<EffectImpactStrike>, {.onSelf = cast<Jolt>}},
    {"Quackattack", cast<EffectImpactQuackattack>, {.onSelf = cast<Jolt>}},
};

}  // namespace tamlings::battle
