/*
 * Strikes start on a circle of 400 round the target's middle and rush inward. A hit leaves a blast
 * where the strike is, lights the tint and shakes the target.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Strikes shoot in from every side, and end in a blast.
struct EffectImpactOverwhelm : Effect {
    static constexpr Kind Strike = Kind("OverwhelmStrikeSheet", 214, 197)
                                       .corner(-214, -197)
                                       .fadesIn(0.1)
                                       .lives(12)
                                       .hits()
                                       .moves([](Particle& p) {
                                           p.x += float(std::cos(p.phase) * p.vx);  // phase: its direction
                                           p.y += float(std::sin(p.phase) * p.vx);
                                           // Twelve moves at 10, 15 and so on up to 65 add up to
                                           // 450, a little past the middle, which is 400 away.
                                           p.vx += 5;
                                       });
    static constexpr Kind Blast = Kind("OverwhelmBlastSheet", 98, 98).grows(0.1).fadesOut(0.1, 0);
    Tint tint{0xFFFFFF, 0.1};
    Shake shaken{target, {-2, 2}, {-2, 2}};
    Spawns strikes{30, 2};

    void frame() override {
        if (strikes.due()) {
            const double from = real(0, 2 * M_PI);
            Particle& p = put(Strike, target.outerFront, 400 * std::cos(from),
                              400 * std::sin(from) - target.height / 2);
            // The anchored lower right corner leads, and points to 45 degrees. A strike from the
            // right has from = 0 and turns by 135, so it points to 180, which is left.
            p.scale(real(0.8, 1)).rotation = from * 180 / M_PI + 135;
            // Half a turn makes the outward angle an inward one.
            p.phase = from + M_PI;
            p.vx = 10;
        }
        onHit([&](Particle& p) {
            put(Blast, target.outerFront, p.at()).scale(0.5);
            tint.alpha = 0.8;
            shaken.start(10);
        });
    }
};

static const Moves here{{"Overwhelm", cast<EffectImpactOverwhelm>}};

}  // namespace tamlings::battle
