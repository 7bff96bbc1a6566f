/*
 * Sends billows across the stage from frame(), and on a hit strikes the hurt and calls burst() at
 * the place of the hit. Windsofsovereignty keeps this course but changes the Kind, the colour and
 * the two hooks, burst() and place().
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Ten billows bob across the stage and turn to clouds on the target.
struct EffectImpactBillowingbash : Effect {
    static constexpr Kind Billow = Kind("BillowingbashProjectileSheet", 148, 97)
                                       .frames("0-4", 3)
                                       .loops()
                                       .crosses()
                                       .moves([](Particle& p) { p.bob(3); });
    static constexpr Kind Cloud = Kind("BillowingbashCloudSheet", 175, 174).frames("0-8", 3);
    // A reference, so the Kind must outlive the effect.
    const Kind& kind;
    Hurt hurt;
    Spawns billows{10, 4};

    explicit EffectImpactBillowingbash(const Kind& kind = Billow, Shade colour = 0x37ADBD)
        : kind(kind), hurt(colour) {}
    virtual void burst(Point at) { put(Cloud, stage.front, at); }
    // Called last, when scale and phase are set, so an override has the final word on a new
    // billow.
    virtual void place(Particle&) {}
    void frame() override {
        onHit([&](Particle& p) {
            hurt.strike();
            burst(p.at());
        });
        if (billows.due()) {
            Particle& billow = send(kind, 0, whole(8, 12)).scale(1);  // never mirrored
            billow.phase = real(0, 3);
            place(billow);
        }
    }
};

// Clouds that pass through the target.
struct EffectImpactWindsofsovereignty : EffectImpactBillowingbash {
    static constexpr Kind Wind = Kind(Billow).of("WindsofsovereigntySheet");
    EffectImpactWindsofsovereignty() : EffectImpactBillowingbash(Wind, 0xCCCCFF) {}
    // Puts no cloud; the hurt has already been struck by then.
    void burst(Point) override {}
    void place(Particle& wind) override {
        // The height is set after stopAt() and spreads round the caster's middle: with y = 400 and
        // a height of 100 it falls between 300 and 400.
        wind.stopAt(target.feet()).y = caster.y - caster.height / 2 + real(-50, 50);
    }
};

static const Moves here{{"Windsofsovereignty", cast<EffectImpactWindsofsovereignty>},
                        {"Billowingbash", cast<EffectImpactBillowingbash>}};

}  // namespace tamlings::battle
