/*
 * begin() drops the first flame at the feet, and the timer in frame() drops the rest. Each hit
 * brings a blow and a burst where the flame then is.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Flames drop from above the stage, and burst high.
struct EffectImpactReapingflame : Effect {
    static constexpr Kind Flame =
        Kind("ReapingflameFireSheet", 56, 160).frames("0-4", 3).loops().foot().drops();
    static constexpr Kind Burst = Kind("ReapingflameExplosionSheet", 163, 240).frames("0-6", 3).foot();
    Blow blow{0xE38514};
    Spawns flames{5, 3, 2};

    // Only to.x sets the starting place; to.y is kept in phase.
    void drop(Point to) { put(Flame, stage.front, to.x, -stage.top.height()).fling(0, 10).phase = to.y; }
    void begin() override { drop(target.feet()); }
    void frame() override {
        onHit([&](Particle& p) {
            blow.strike({.target = 0});
            put(Burst, stage.front, p.at());
        });
        if (flames.due()) drop(target.spot());
    }
};

static const Moves here{{"Reapingflame", cast<EffectImpactReapingflame>}};

}  // namespace tamlings::battle
