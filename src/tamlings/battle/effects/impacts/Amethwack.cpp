/*
 * Swings a tail sheet in from the caster's side of the target. When the tail's hit comes, the blow
 * is struck and rubble and a cloud start at the target's middle, so neither shows before contact.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A tail lashes the target, and gems fly.
struct EffectImpactAmethwack : Effect {
    static constexpr Kind Tail =
        Kind("AmethwackTailSheet", 240, 300).frames("0-4", 3).hits(3).fadesOut(0.2, 15);
    static constexpr Kind Rubble = Kind("AmethwackRubbleSheet", 392, 210).frames("0-5", 2);
    static constexpr Kind Cloud = Kind("AmethwackCloudSheet", 185, 185).frames("0-4", 3);
    Blow blow{0x663399, 0.02};

    // The offset of 100 goes against way, so the tail stands between caster and target whichever
    // side the caster is on, and the picture is mirrored to match.
    void begin() override { put(Tail, stage.front, target.x - 100 * way, target.middle().y).mirror(way < 0); }
    void frame() override {
        onHit([&] {
            blow.strike({.colour = 0.8, .light = 0.9, .screen = 0, .target = 20});
            put(Rubble, stage.front, target.middle());
            put(Cloud, stage.front, target.middle());
        });
    }
};

static const Moves here{{"Amethwack", cast<EffectImpactAmethwack>}};

}  // namespace tamlings::battle
