/*
 * Each horn comes up with a heap of dirt at its foot, rises, stands a while and then reports its
 * hit and its end together. The flash belongs to the hit, the colour and the target's shaking to
 * the end.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Horns burst out of the ground round the target, stand, and vanish with a flash.
struct EffectImpactHornhammer : Effect {
    static constexpr Kind Horn = Kind("HornhammerSheet", 100, 297).oneOf("0-3").foot().moves([](Particle& p) {
        // The horn slows by 2% a step and stops exactly at 15; from then on phase counts the
        // frames it stands, and the 31st ends it.
        if (p.slide.y > 15) {  // still partly in the ground
            p.slide.y = std::max(p.slide.y + p.vy, 15.f);
            p.vy *= 0.98f;
        } else
            p.hit = p.dead = ++p.phase > 30;
    });
    static constexpr Kind Dirt = Kind("HornhammerDirtSheet", 103, 60).frames("0-4", 3).holds().lives(45);
    Blow blow{0xFF0000};
    Spawns horns{7, 3};

    void begin() override { blow.screen.start(30); }
    void frame() override {
        sweep([&](Particle& p) {
            if (p.hit) {
                blow.flash.alpha = 1;
                blow.screen.start(20);
            }
            if (!p.dead) return;
            blow.tint.alpha = 0.8;
            blow.shaken.start(15);
        });
        if (horns.due()) {
            const int x = int(target.x + real(-150, 150)), y = int(target.y + real(-10, 20));
            // A smaller y is further back, so such a horn and its dirt go behind the target.
            Container& layer = float(y) < target.y ? stage.back : stage.front;
            Particle& horn = put(Horn, layer, x, y);
            // As tall as the picture, so the horn starts wholly below its foot.
            horn.slide.y = 297;
            horn.vy = -25;
            put(Dirt, layer, x, y - 20);
        }
    }
};

static const Moves here{{"Hornhammer", cast<EffectImpactHornhammer>}};

}  // namespace tamlings::battle
