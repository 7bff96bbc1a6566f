#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// The caster, thrown back by each, hurls ten blobs of slime, ever faster; they burst all over the target.
struct EffectImpactSlimewave : Effect {
    static constexpr Kind Blob = Kind("SlimewaveProjectileSheet", 111, 136)
                                     .frames("0-2", 2, 3)
                                     .loops()
                                     .fadesIn(0.1)
                                     .moves([](Particle& p) {
                                         if (p.age < 3 || p.age % 2 == 0) return;
                                         p.hit = p.dead = p.fly(p.vx);
                                         p.vx = std::trunc(exact(p.vx * 1.1));
                                     });
    static constexpr Kind Splash = Kind("SlimewaveProjectileSheet", 111, 136).frames("3-6", 2);
    Blow blow{0x58A44C, 0.03};
    Shake recoil{caster, {-10, 9}, {0, 0}};
    Spawns blobs{10, 4};

    void frame() override {
        onHit([&](Particle& p) {
            blow.strike();
            Particle& splash = put(Splash, stage.front, p.at());
            splash.rotation = p.rotation;
            splash.scaleY = p.scaleY;
        });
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
