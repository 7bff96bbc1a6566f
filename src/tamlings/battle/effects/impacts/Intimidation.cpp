/*
 * Darkens the stage step by step, shows the face for 26 frames, and then clears the stage from
 * white instead of black.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// It gets dark; then the caster shows its face.
struct EffectImpactIntimidation : Effect {
    static constexpr Kind Face = Kind("IntimidateSheet", 413, 244).frames("0-3", 4).holds();
    Tint night{stage.front, 0x000000};

    Script play() override {
        co_await fade(night.alpha, 0.1);
        co_await frames(1);
        Particle& face = put(Face, stage.front, caster.x + 100 * way, caster.y - 0.65 * caster.height);
        face.mirror(way < 0);
        co_await frames(26);
        // The face holds its last picture and would otherwise stay.
        remove(face);
        night.color(0xFFFFFF);
        co_await fade(night.alpha, -0.1);
    }
};

static const Moves here{{"Intimidation", cast<EffectImpactIntimidation>}};

}  // namespace tamlings::battle
