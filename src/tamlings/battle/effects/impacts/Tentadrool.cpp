/*
 * Reaches three tentacles out from the caster at random angles, with a strike and a shake at each
 * hit. Both table entries share this effect, and differ when used on oneself, where Jolt or its
 * darker form plays.
 */
#include "tamlings/battle/effects/impacts/Jolt.h"

namespace tamlings::battle {

// Three drooling tentacles reach from the caster to the target.
struct EffectImpactTentadrool : Effect {
    static constexpr Kind Tentacle =
        Kind("TentadroolSheet", 596, 399).frames("0-8", 3).hits(5).leftEnd().fadesOut(0.3, 27);
    Hurt hurt{0x74A78B, 0.1};
    Shake screen;
    Spawns tentacles{3, 8};

    void frame() override {
        onHit([&] {
            hurt.strike(0.8, 20);
            screen.start(15);
        });
        if (tentacles.due()) put(Tentacle, caster.front, 0, -150).mirror(way < 0).rotation = real(-15, 15);
    }
};

struct DarkJolt : Jolt {
    // Runs after Jolt is built, so it replaces the tint's colour there.
    DarkJolt() { hurt.tint.color(0x660000); }
};

static const Moves here{{"Tentadrool", cast<EffectImpactTentadrool>, {.onSelf = cast<Jolt>}},
                        {"DarkTentadrool", cast<EffectImpactTentadrool>, {.onSelf = cast<DarkJolt>}}};

}  // namespace tamlings::battle
