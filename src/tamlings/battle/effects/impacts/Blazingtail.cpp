/*
 * Scatters fires over the target at random turns and strengths, and lights up the tint and starts
 * a shake with each new one. EffectImpactGale reuses this whole run and merely hands the base
 * another sheet and colour.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Eight fires break out all over the target.
struct EffectImpactBlazingtail : Effect {
    static constexpr Kind Fire = Kind("BlazingtailSheet", 268, 321).frames("0-9", 3).hits();
    // Held by reference, so the Kind handed in must outlive the effect; static constants such as
    // Fire and Cloud do.
    const Kind& fire;
    Tint tint;
    Shake screen;
    Spawns fires{8, 3};

    explicit EffectImpactBlazingtail(const Kind& fire = Fire, Shade colour = 0xFFFFFF)
        : fire(fire), tint(colour, 0.05) {}
    void frame() override {
        onHit([&] { tint.alpha = 0.8; });
        if (!fires.due()) return;
        tint.alpha = 0.8;
        screen.start(20);
        Particle& p = put(fire, target.front, target.opaque());
        p.rotation = real(0, 360);
        p.alpha = real(0.4, 1);
    }
};

// Clouds of wind.
struct EffectImpactGale : EffectImpactBlazingtail {
    static constexpr Kind Cloud = Kind(Fire).of("GaleSheet");
    EffectImpactGale() : EffectImpactBlazingtail(Cloud, 0x3399FF) {}
};

static const Moves here{{"Blazingtail", cast<EffectImpactBlazingtail>}, {"Gale", cast<EffectImpactGale>}};

}  // namespace tamlings::battle
