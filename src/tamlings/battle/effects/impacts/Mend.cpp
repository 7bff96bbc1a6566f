/*
 * Everything is put on the stage at the start, and from then on the particles run by their own age
 * and pictures. frame() merely answers the hits of the rings with a blow.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Light and its rings stand over the target, and a ball of light rises twice.
struct EffectImpactMend : Effect {
    static void fade(Particle& p) {
        // From age 64 on, five steps of 0.2 take the alpha from 1 to 0.
        if (p.age > 63) p.alpha = exact(p.alpha - 0.2);
    }
    static constexpr Kind Light =
        Kind("MendLightSheet", 498, 601).frames("0-2*8", 3).foot().fadesIn(0.2).moves(fade);
    static constexpr Kind Ground =
        Kind("MendGroundLightSheet", 334, 108).frames("0-2*8", 3).foot().fadesIn(0.2).moves(fade);
    // The six pictures run three times, and the hits lie six apart, so each run strikes at the
    // same picture.
    static constexpr Kind Ring =
        Kind("MendLightRingSheet", 552, 754).frames("0-5*3", 3).hits("3,9,15").foot();
    static constexpr Kind Ball = Kind().lives(40).moves([](Particle& p) {
        // The remainder starts again at age 20, which gives two rises in 40 updates. At step 19
        // the ball is 285 above its home, at scale 1.92 and alpha 0.81.
        const int step = p.age % 20;
        p.y = p.home.y - 15 * step;
        p.scale(0.4 + 0.08 * step).alpha = 1 - 0.01f * step;
    });
    Blow blow{0x61D7EB};

    void begin() override {
        put(Light, stage.front, target.x + 20, target.y + 40);
        put(Ring, stage.front, target.x + 20, target.y + 40);
        put(Ground, stage.front, target.x + 17, target.y + 108);
        // This kind has no sheet, so its picture is drawn here: a disc of radius 50 whose white
        // thins out to nothing at the rim. The scale of 0.4 is the one its moves give at step 0.
        put(Ball, stage.front, target.x + 15, target.y)
            .scale(0.4)
            .add(make<Shape>())
            ->fill(Gradient::around({0, 0}, 50, {{0.49f, 0xCCFFFFFF}, {1, 0x00FFFFFF}}))
            .circle(0, 0, 50);
    }
    void frame() override {
        onHit([&] { blow.strike(); });
    }
};

static const Moves here{{"Mend", cast<EffectImpactMend>}};

}  // namespace tamlings::battle
