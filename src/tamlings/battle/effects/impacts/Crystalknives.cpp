#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Twenty crystals grow round the target's feet; a white flash wipes them away.
struct EffectImpactCrystalknives : Effect {
    static constexpr Kind Rocks[] = {
        Kind("CrystalknivesRockSheet1", 240, 278).frames("0-7", 2).hits(4).foot(0, 20).holds(),
        Kind("CrystalknivesRockSheet2", 240, 177).frames("0-7", 2).hits(4).foot(0, 20).holds(),
        Kind("CrystalknivesRockSheet3", 240, 319).frames("0-7", 2).hits(4).foot(0, 20).holds(),
        Kind("CrystalknivesRockSheet4", 240, 136).frames("0-7", 2).hits(4).foot(0, 20).holds()};
    Tint tint{0x858EC0, 0.2}, flash{stage.front, 0xFFFFFF, 0.3};
    Shake screen, shaken{target};
    Spawns rocks{20, 3};
    int grown = 0;

    Script play() override {
        co_await until([this] { return grown == 20; });
        co_await seconds(0.5);
        flash.alpha = 1;
        screen.start(25);
        removeAll();
    }
    void frame() override {
        if (!particles.empty() && grown < 20) screen.start(2);
        grown = 0;
        sweep([&](Particle& p) {
            if (p.hit) {
                tint.alpha = 0.8;
                shaken.start(10);
            }
            grown += p.done;
        });
        if (rocks.due())
            put(Rocks[whole(0, 3)], rocks.left % 2 ? stage.back : stage.front, target.x + real(-150, 150),
                target.y + 30)
                .mirror(coin());
    }
};

static const Moves here{{"Crystalknives", cast<EffectImpactCrystalknives>}};

}  // namespace tamlings::battle
