/*
 * The base effect throws up a pair of things each time its timer is due and lets them fall back to
 * the height they left. What is thrown, how fast and in what colour come through the constructor,
 * and the size from size(), so Rubble only changes those and adds its ending.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Fifty flowers hop out of the ground round the target's feet, and it blinks.
struct EffectImpactRosyriot : Effect {
    static void hop(Particle& p) {  // phase: the ground
        p.fall();
        p.dead = p.y > p.phase;
    }
    static constexpr Kind Flower = Kind("RosyriotSheet", 53, 44).oneOf("0-4").moves(hop);
    // Kept by reference, so the Kind must outlive the effect; Flower and Piece are static.
    const Kind& thing;
    const double slowest, fastest;
    Tint tint;
    Spawns pairs{25, 2};

    explicit EffectImpactRosyriot(const Kind& thing = Flower, double slowest = 10, double fastest = 15,
                                  Shade colour = 0xFF0000, float strength = 0.8f)
        : thing(thing), slowest(slowest), fastest(fastest), tint(colour) {
        tint.blinks(strength);
    }
    virtual double size() { return 1; }
    void frame() override {
        tint.blink();
        if (pairs.due())
            for (int i = 0; i < 2; ++i) {
                // The points lie on flat ellipses, up to 70 wide and 5 deep, with y from -15 to
                // -5. Adding 10 gives around() the bare depth, -5 to 5.
                const double angle = real(0, 2 * M_PI), y = std::sin(angle) * real(0, 5) - 10;
                Particle& p = put(thing, target.around(y + 10), std::cos(angle) * real(0, 70), y);
                p.scale(size()).fling(real(-3, 3), -real(slowest, fastest), 0.9, whole(-10, 10)).phase = y;
                p.rotation = whole(0, 359);
            }
    }
};

// Rubble, and it shines at the end.
struct EffectImpactRubble : EffectImpactRosyriot {
    static constexpr Kind Piece = Kind("RubbleSheet", 67, 53).oneOf("0-2").moves(hop);
    int time = 0;
    EffectImpactRubble() : EffectImpactRosyriot(Piece, 6, 10, 0xFFFFFF, 0.6) {}
    double size() override { return real(0.7, 0.9); }
    void frame() override {
        EffectImpactRosyriot::frame();
        // The 25 pairs, 2 frames apart, take about 50 frames. From then on the tint is shown again
        // after the base has blinked it, and fades.
        if (++time < 50) return;
        tint.visible = true;
        tint.fade(0.1);
    }
};

static const Moves here{{"Rosyriot", cast<EffectImpactRosyriot>}, {"Rubble", cast<EffectImpactRubble>}};

}  // namespace tamlings::battle
