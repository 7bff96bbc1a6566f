/*
 * Puts out sheets of snow near the target as the spawn timer in frame() comes due, and answers the
 * hits that onHit() reports with a strike of the colour blow.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Three slides of snow crash onto the target.
struct EffectImpactAvalanche : Effect {
    static constexpr Kind Snow = Kind("AvalancheSheet", 483, 482).frames("0-8", 3).hits(5).foot(-30, 150);
    Blow blow{{0xB8D0E7, 0xB3C2C2}, 0.02};
    Spawns slides{3, 5};

    void frame() override {
        onHit([&] { blow.strike(); });
        if (slides.due()) put(Snow, target.front, real(-50, 50)).mirror(way < 0);
    }
};

static const Moves here{{"Avalanche", cast<EffectImpactAvalanche>}};

}  // namespace tamlings::battle
