/*
 * Whenever a match falls due, a flame and its smoke are put at one random place, and the later hit
 * of a flame lights the tint, which blinks between hits.
 */
#include "tamlings/battle/effects/impacts/Flame.h"

namespace tamlings::battle {

// Matches flare up round the target's feet, and smoke.
struct EffectImpactMatchsticks : Effect {
    static constexpr Kind Flame = blazing("MatchsticksSheet", 4, 149, 212).cut(0, 55);
    static constexpr Kind Smoke = blazing("MatchsticksSheet", 4, 74, 212).cut(298, 55).through([] {
        return std::vector{Filter::glow(0xB2999999, 15), Filter::innerGlow(0xB2999999, 20)};
    });
    Tint tint{0xFF0000, 0.1};
    Spawns matches{30, 2};

    void frame() override {
        if (matches.due()) {
            const int x = whole(-70, 70), y = whole(-5, 5);
            const double size = real(0.6, 1);
            put(Flame, target.around(y), x, y).scale(size).mirror(coin());
            // The smoke has the place, size and layer of its flame but starts 150 higher. Its own
            // coin() lets it face the other way.
            put(Smoke, target.around(y), x, y - 150).scale(size).mirror(coin());
        }
        sweep([&](Particle& p) {
            // Smoke passes through the same sweep, so the check on the kind keeps it from lighting
            // the tint.
            if (p.hit && p.is(Flame)) tint.alpha = 0.6;
        });
        tint.blink();
    }
};

static const Moves here{{"Matchsticks", cast<EffectImpactMatchsticks>}};

}  // namespace tamlings::battle
