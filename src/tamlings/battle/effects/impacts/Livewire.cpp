#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Live wires lash at the target, and each strikes a high spark out of the ground.
struct EffectImpactLivewire : Effect {
    static constexpr Kind Wire = Kind("LivewireSheet", 492, 388).frames("0-4", 2).hits(3).corner(-442, -388);
    static constexpr Kind Spark = Kind("LivewireExplosionSheet", 721, 524).frames("0-3", 3).foot();
    Blow blow{0xFFFF00, 0.03, 0xFFFFFF, 0.3};
    Spawns wires{5, 16};

    void frame() override {
        onHit([&] {
            blow.strike({.screen = wires.left ? 0 : 25});
            put(Spark, stage.front, target.x, target.y + 50);
        });
        if (wires.due())
            put(Wire, stage.front, target.x + real(-50, 50), target.y + real(-50, 50))
                .mirror(way < 0)
                .rotation = real(-45, 45);
    }
};

static const Moves here{{"Livewire", cast<EffectImpactLivewire>}};

}  // namespace tamlings::battle
