#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Six chimes ring over the caster; with the first and the last a wave of sound rolls at the target.
struct EffectImpactChimeclang : Effect {
    static constexpr Kind Bell = Kind("ChimeclangChime1Sheet", 211, 180).frames("0-3*4", 3);
    static constexpr Kind Bar = Kind("ChimeclangChime2Sheet", 144, 93).frames("0-2*4", 3);
    static constexpr Kind Sound = Kind("ChimeclangSoundSheet", 157, 183).frames("0-2", 2).loops().crosses();
    Hurt hurt{0xFF0000, 0.2};
    Spawns chimes{6, 6};

    void frame() override {
        onHit([&] { hurt.strike(1, 15); });
        if (!chimes.due()) return;
        const bool bell = whole(0, 2);
        put(bell ? Bell : Bar, stage.front, caster.spot().x, caster.y - 0.75 * caster.height - real(40, 121))
            .rotation = bell ? real(-15, 16) : -90;
        if (chimes.left % 5 == 0)
            put(Sound, stage.front, caster.x - 75 * way, caster.y - 150)
                .mirror(way > 0)
                .stopAt(target.feet())
                .vx = 35 * way;
    }
};

static const Moves here{{"Chimeclang", cast<EffectImpactChimeclang>}};

}  // namespace tamlings::battle
