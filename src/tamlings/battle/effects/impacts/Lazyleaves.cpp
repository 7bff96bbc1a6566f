/*
 * Particles sway down from above towards random spots on the target, and each hit strikes the hurt
 * effect and puts a burst where the particle is. sink() does the placing and flinging, while
 * launch() picks the kind, the sway and the speed, so a variant only has to override launch().
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Leaves sway down onto the target, and burst.
struct EffectImpactLazyleaves : Effect {
    static constexpr Kind Leaf =
        Kind("LazyleavesLeafSheet", 78, 78).frames("0-7", 3).loops().fadesIn(0.2).plunges();
    static constexpr Kind Burst = Kind("LazyleavesExplosionSheet", 152, 148).frames("0-3", 3);
    // This is a reference, so the Kind passed in must outlive the effect, as the static ones do.
    const Kind& burst;
    Hurt hurt{{0x99CC66, 0x3B4F20}};
    Spawns leaves;

    explicit EffectImpactLazyleaves(const Kind& burst = Burst, int count = 20)
        : burst(burst), leaves(count, 2) {}
    void sink(const Kind& kind, float wave, double speed) {
        Particle& p = put(kind, stage.front, target.x + real(-150, 150), target.y - 400);
        p.scale(real(0.5, 1)).stopAt(target.spot()).fling(0, speed, 0, whole(3, 9) * sign());
        p.rotation = whole(0, 359);
        p.wave = wave;
    }
    virtual void launch() { sink(Leaf, 5, 8); }
    void frame() override {
        onHit([&](Particle& p) {
            hurt.strike();
            put(burst, stage.front, p.at());
        });
        if (leaves.due()) launch();
    }
};

// Twigs, and some leaves.
struct EffectImpactSlice : EffectImpactLazyleaves {
    static constexpr Kind Foliage = Kind(Leaf).of("SliceLeavesSheet");
    static constexpr Kind Twig = Kind("SliceTwigSheet", 47, 20).fadesIn(0.2).plunges();
    static constexpr Kind Splinters = Kind("SliceExplosionSheet", 128, 128).frames("0-5", 2);
    EffectImpactSlice() : EffectImpactLazyleaves(Splinters, 30) {}
    // left runs from 29 down to 0, so its ten multiples of three give foliage and the other twenty
    // give twigs, which sway less and drop faster.
    void launch() override { leaves.left % 3 ? sink(Twig, 2, 10) : sink(Foliage, 5, 8); }
};

static const Moves here{{"Lazyleaves", cast<EffectImpactLazyleaves>}, {"Slice", cast<EffectImpactSlice>}};

}  // namespace tamlings::battle
