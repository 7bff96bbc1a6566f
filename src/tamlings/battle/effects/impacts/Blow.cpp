/*
 * Puts spinning gusts before the target that fade in while they shrink, and die by their own size.
 * EffectImpactTwistertoxin shares spin(), about() and shrink() but has its own frame(), which also
 * sends up skulls.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Fourteen gusts spin before the target and shrink to nothing.
struct EffectImpactBlow : Effect {
    static void shrink(Particle& p) {
        p.alpha = std::min(exact(p.alpha + 0.1), 0.8f);
        p.rotation += p.spin;
        // The loss grows with age, 0.03 at age 3, and stays at 0.07 from age 7 on. The test below
        // needs the new scale, so a gust dies in the step that brings it to 0.1 or less.
        p.scale(p.scaleX - std::min(0.01 * p.age, 0.07));
        p.dead = p.scaleX <= 0.1f;
    }
    static constexpr Kind Gust = Kind("BlowSheet", 354, 342).unseen().hits().moves(shrink);
    Tint tint{0xFFFFFF, 0.1};
    Spawns gusts{14, 5, 2};

    Point about() const { return {float(whole(-30, 30)), whole(-30, 30) - target.height / 2}; }
    void spin(const Kind& gust) {
        Particle& p = put(gust, target.outerFront, about()).scale(real(0.5, 0.7));
        p.rotation = whole(0, 359);
        p.spin = whole(-39, -30);
    }
    void frame() override {
        if (gusts.due()) spin(Gust);
        onHit([&] { tint.alpha = 0.8; });
    }
};

// Poisonous gusts, from which skulls rise.
struct EffectImpactTwistertoxin : EffectImpactBlow {
    // Has no hits(), unlike Gust, so the frame() below tints and shakes as a gust is put.
    static constexpr Kind Twist = Kind("TwistertoxinTwistSheet", 354, 342).unseen().moves(shrink);
    static constexpr Kind Skull =
        Kind("TwistertoxinSkullSheet", 45, 47).frames("0-3,2-0", 5).moves([](Particle& p) {
            p.sway(2);
            p.y -= 4;
        });
    Shake shaken{target, {-20, 19}};

    void frame() override {
        if (gusts.due()) {
            spin(Twist);
            tint.alpha = 0.8;
            shaken.start(15);
            // left is 13 after the first gust, so the skulls come with the second, fourth and so
            // on: seven for fourteen gusts.
            if (gusts.left % 2 == 0) put(Skull, target.outerFront, about()).phase = real(0, 1);
        }
    }
};

static const Moves here{{"Blow", cast<EffectImpactBlow>}, {"Twistertoxin", cast<EffectImpactTwistertoxin>}};

}  // namespace tamlings::battle
