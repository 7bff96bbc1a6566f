/*
 * Scatters blasts over the target for as long as the Spawns counter has some due, raises a tint
 * when one hits, and keeps the target shaking while particles are left. The second effect inherits
 * this whole loop and changes only which Kind is put, through the virtual blast().
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Fifteen blasts burst all over the target.
struct EffectImpactDestruction : Effect {
    static constexpr Kind Blast = Kind("ImpactDestructionSheet", 175, 174).frames("0-8", 2).hits("3,7");
    Tint tint{0xFFFFFF, 0.1};
    Shake shaken{target, {-2, 2}, {-2, 2}};
    Spawns blasts{15, 3};

    virtual const Kind& blast() { return Blast; }
    void frame() override {
        if (blasts.due()) put(blast(), target.outerFront, target.opaque());
        onHit([&] { tint.alpha = 0.6; });
        if (!particles.empty()) shaken.startNow(2);
    }
};

// Puffs of green, purple and yellow fog, slower.
struct EffectImpactNoxiousfog : EffectImpactDestruction {
    static constexpr auto fog = [](const char* sheet) {
        return Kind(sheet, 175, 174).frames("0-8", 3).hits("3,7");
    };
    static constexpr Kind Fogs[] = {fog("NoxiousfogGreenSheet"), fog("NoxiousfogPurpleSheet"),
                                    fog("NoxiousfogYellowSheet")};
    // Drawn anew for each blast, so colours mix within one effect. The bounds must stay within 0
    // to 2, as Fogs has three entries.
    const Kind& blast() override { return Fogs[whole(0, 2)]; }
};

static const Moves here{{"Destruction", cast<EffectImpactDestruction>},
                        {"Noxiousfog", cast<EffectImpactNoxiousfog>}};

}  // namespace tamlings::battle
