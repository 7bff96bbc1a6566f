#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Fifty petals hop up round the target's feet.
struct EffectImpactBloom : Effect {
    static constexpr Kind Petal =
        Kind("BloomSheet", 139, 140).oneOf("0-2").moves([](Particle& p) {  // phase: the ground
            p.fall();
            p.dead = p.y > p.phase;
        });
    Tint tint{0xFFFFFF};
    Spawns petals{25, 2};
    Countdown blooming;

    void begin() override {
        tint.blinks(0.6);
        blooming.start(50);
    }
    void hop() {
        const double angle = real(0, 2 * M_PI), y = std::sin(angle) * real(0, 5) - 10;
        Particle& petal = put(Petal, target.around(y + 10), std::cos(angle) * real(0, 70), y);
        petal.scale(real(0.3, 0.8)).phase = y;
        petal.rotation = whole(0, 359);
        petal.fling(real(-3, 3), real(-10, -6), 0.9, whole(-10, 10));
    }
    void frame() override {
        if (blooming.left) tint.blink();
        if (blooming.step()) tint.visible = true;
        if (!blooming.left) tint.fade(0.1);
        if (petals.due())
            for (int i = 0; i < 2; ++i) hop();
    }
};

static const Moves here{{"Bloom", cast<EffectImpactBloom>}};

}  // namespace tamlings::battle
