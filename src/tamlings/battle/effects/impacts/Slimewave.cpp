#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// The caster, thrown back by each, hurls ten blobs of slime, ever faster; they burst all over the target.
struct EffectImpactSlimewave : Effect {
    static constexpr Kind Blob =
        Kind("SlimewaveProjectileSheet", 111, 136).frames("0-6", 2, 3).fadesIn(0.1).moves([](Particle& p) {
            if (p.passed || p.age < 3 || p.age % 2 == 0) return;
            if (p.frame == 2) p.frame = -1;  // it flies in the first three
            p.hit = p.passed = p.fly(p.vx);
            p.vx = std::trunc(exact(p.vx * 1.1));
        });
    Blow blow{0x58A44C, 0.03};
    Shake recoil{caster, {-10, 9}, {0, 0}};
    Spawns blobs{10, 4};

    void frame() override {
        onHit([&] { blow.strike(); });
        if (!blobs.due()) return;
        const Point to = target.spot();
        Particle& blob = put(Blob, stage.front, caster.x, caster.y - caster.height / 2);
        blob.aim(to).vx = 20;
        blob.scaleY = way;
        recoil.start(15);
    }
};

static const Moves here{{"Slimewave", cast<EffectImpactSlimewave>}};

}  // namespace tamlings::battle
