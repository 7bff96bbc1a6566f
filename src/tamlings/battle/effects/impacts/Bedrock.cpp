/*
 * Throws loose rocks and raises others at the target, in two effects built alike. In both, two
 * spawn timers in frame() put the rocks out, and a sweep turns their hits into colour and shaking.
 * Bedrock flings its rocks up from the ground, while Tectonicshift drops them from the top of the
 * stage.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Rocks rise before the target's feet, and others fly up and fall off the stage.
struct EffectImpactBedrock : Effect {
    static constexpr Kind Thrown = Kind("BedrockFallSheet", 66, 51).oneOf("0-7").fadesIn(0.2).falls(0);
    static constexpr Kind Rising =
        Kind("BedrockRaiseSheet", 148, 161).frames("0-7", 3).hits(3).foot().fadesOut(0.2, 24);
    Hurt hurt{0xFF0000, 0.03};
    Spawns thrown{7, 3}, rising{4, 9};

    void frame() override {
        sweep([&](Particle& p) {
            // Thrown rocks have no hit frame, so their death counts as the hit; rising ones hit by
            // their third picture setting.
            if (!p.hit && !(p.dead && p.is(Thrown))) return;
            hurt.strike(0.8, 10);
        });
        if (thrown.due())
            for (int i = 0; i < 2; ++i)
                put(Thrown, stage.front, target.x + real(-100, 100), target.y)
                    .fling(real(-10, 10), -15, 0.8, 5 * sign());
        // Always 20 to 40 pixels below the target's y, so the rocks stand before its feet.
        if (rising.due())
            put(Rising, stage.front, target.x + real(-100, 100), target.y + real(20, 40)).scaleX = 0.7;
    }
};

// Stones rain from the sky, and the whole stage shakes.
struct EffectImpactTectonicshift : Effect {
    static constexpr Kind Stone = Kind("TectonicshiftFallSheet", 66, 51).oneOf("0-7").falls(0);
    // Copies Rising with its hit and fade, so a change there reaches this effect too.
    static constexpr Kind Spire = Kind(EffectImpactBedrock::Rising).of("TectonicshiftRaiseSheet");
    Tint tint{0xFF0000, 0.03};
    Shake screen;
    Spawns stones{20, 1}, spires{4, 9};

    void frame() override {
        sweep([&](Particle& p) {
            if (!p.hit && !(p.dead && p.is(Stone))) return;
            tint.alpha = 0.8;
            screen.start(15);
        });
        if (stones.due())
            put(Stone, stage.front, target.x + real(-0.25, 0.25) * stage.top.width(), -stage.top.height())
                .fling(0, 5, 0.8, 5 * sign());
        if (spires.due())
            put(Spire, stage.front, target.x + real(-100, 100), target.y + real(20, 40)).scaleX = 0.7;
    }
};

static const Moves here{{"Tectonicshift", cast<EffectImpactTectonicshift>},
                        {"Bedrock", cast<EffectImpactBedrock>}};

}  // namespace tamlings::battle
