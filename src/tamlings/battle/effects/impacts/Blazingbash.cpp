#include "tamlings/battle/effects/impacts/Flame.h"

namespace tamlings::battle {

// Fire runs up the target, explosions burst on it, and the flames round its feet grow higher and higher.
struct EffectImpactBlazingbash : Effect {
    static constexpr Kind Flames[] = {flickering<14>("BlazingbashFlamesSheet", 100, 119),
                                      flickering<14, 0xFF666666>("BlazingbashFlamesSheet", 100, 119)};
    static constexpr Kind Explosion = Kind("BlazingbashExplosionSheet", 163, 240).frames("0-6", 3).foot();
    Shake shaken{target, {-3, 1}, {-3, 2}};
    Spawns explosions{5, 11}, flames{15, 3};
    double size = 0.1;

    void begin() override { cover("BlazingbashFillSheet", 1.8, 0.7); }
    void frame() override {
        sweep();
        if (explosions.due()) {
            shaken.start(15);
            put(Explosion, stage.front, target.spot());
        }
        if (!flames.due()) return;
        for (int i = 0; i < 3; ++i) atFeet(Flames[dark], 100, 25, 10).scale(size);
        size += 0.05;
    }
};

static const Moves here{{"Blazingbash", cast<EffectImpactBlazingbash>}};

}  // namespace tamlings::battle
