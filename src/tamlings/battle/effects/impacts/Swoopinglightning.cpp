/*
 * Sends one bolt at the target, whose hit starts three flashes, each with a fresh tint, screen
 * flash and shake. The spawner links the two stages.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A flying bolt swoops into the target, and lightning flashes all over it.
struct EffectImpactSwoopinglightning : Effect {
    static constexpr Kind Bolt =
        Kind("SwoopinglightningSheet", 398, 324).frames("0-2,1", 3).loops().corner(-299, -162).flies(55);
    static constexpr Kind Flash = Kind("SwoopinglightningFlashSheet", 276, 276).frames("0-4", 3);
    Tint tint{0xFFFF00, 0.03}, flash{stage.front, 0xFFFFFF, 0.4};
    Shake screen;
    // Begins with none to give, so nothing flashes until the hit calls start(3); the 3 here is the
    // spacing.
    Spawns flashes{0, 3};

    void begin() override { swoop(Bolt, 1).mirror(way < 0); }
    void frame() override {
        onHit([&] { flashes.start(3); });
        if (flashes.due()) {
            tint.alpha = 0.8;
            flash.alpha = 0.6;
            screen.start(15);
            put(Flash, target.front, target.opaque());
        }
    }
};

static const Moves here{{"Swoopinglightning", cast<EffectImpactSwoopinglightning>}};

}  // namespace tamlings::battle
