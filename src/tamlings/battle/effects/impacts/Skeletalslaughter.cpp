#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A huge explosion flickers ever faster behind a skull; then smaller ones burst on the target and all round
// it.
struct EffectImpactSkeletalslaughter : Effect {
    static constexpr Kind Explosion = Kind("SkeletalslaughterExplosionSheet", 647, 647)
                                          .frames("0-4", 0)
                                          .fadesIn(0.1)
                                          .moves([](Particle& p) {  // phase: in twelfths of a picture
                                              const int round = int(p.phase) / 60;
                                              p.phase += round < 1 ? 3 : round < 3 ? 4 : round < 6 ? 6 : 12;
                                              p.frame = int(p.phase) / 12 % 5;
                                              p.dead = p.phase >= 600;
                                          });
    static constexpr Kind Skull =
        Kind("SkeletalslaughterSkullSheet", 191, 202).unseen().lives(80).moves([](Particle& p) {
            p.alpha = 1 - std::abs(p.age % 40 / 20.f - 1);
        });
    static constexpr Kind Burst = Kind("SkeletalslaughterEndExplosionSheet", 259, 259).frames("0-4", 2);
    Hurt hurt{0xFFFF66, 0.03};
    Spawns bursts{0, 3};

    void burst(Point at) {
        hurt.strike(0.8, 20);
        put(Burst, stage.front, at);
    }
    void begin() override {
        put(Explosion, stage.front, target.middle());
        put(Skull, stage.front, target.middle());
    }
    void frame() override {
        sweep([&](Particle& p) {
            if (!p.is(Explosion) || !p.dead) return;
            burst(target.spot());
            bursts.start(8);
        });
        if (!bursts.due()) return;
        const Point anywhere(target.x + real(-0.25, 0.25) * stage.top.width(),
                             -real(0, 1) * stage.top.height());
        burst(bursts.left % 2 ? anywhere : target.spot());
    }
};

static const Moves here{{"Skeletalslaughter", cast<EffectImpactSkeletalslaughter>}};

}  // namespace tamlings::battle
