/*
 * Shows a totem and a circle with the same mover and the same life, so both fade in and out
 * together. Only the circle reports a hit, which sets off the white flash.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A totem and a turning circle glow over the target, and go in a flash.
struct EffectImpactAncientwinds : Effect {
    static void glow(Particle& p) {
        p.rotation += p.spin;
        // The smallest of the three wins: age 3 gives 0.3, ages 7 to 36 hold 0.7, age 40 gives 0.3
        // again. The 43 must match lives(43), or the pair would vanish abruptly or linger unseen.
        p.alpha = std::min({0.1f * p.age, 0.7f, 0.1f * (43 - p.age)});
    }
    static constexpr auto light = [] { return std::vector{Filter::glow(0xFFFFFFFF, 6)}; };
    static constexpr Kind Totem = Kind("AncientwindTotemSheet", 293, 261)
                                      .frames("0-2", 3)
                                      .loops()
                                      .unseen()
                                      .moves(glow)
                                      .lives(43)
                                      .through(light);
    static constexpr Kind Circle =
        Kind("AncientwindCircleSheet", 443, 443).unseen().hits().moves(glow).lives(43).through(light);
    Tint tint{0x0099CC}, flash{stage.front, 0xFFFFFF, 0.1};

    void begin() override {
        tint.blinks(0.8, 2, 3);
        for (const Kind* kind : {&Totem, &Circle}) {
            Particle& p = put(*kind, target.front, 0, -target.height / 2);
            // The shared mover adds spin to both, but only the circle is given one here.
            if (kind == &Circle) p.spin = 5;
        }
    }
    void frame() override {
        onHit([&] { flash.alpha = 1; });
    }
};

static const Moves here{{"Ancientwinds", cast<EffectImpactAncientwinds>}};

}  // namespace tamlings::battle
