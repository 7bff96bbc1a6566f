/*
 * Draws rays from the top of the stage and drops leaves round the caster, both from frame() on
 * their own spawn timers. Hits light up the caster's tint.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Rays of sun come down on the caster, and leaves.
struct EffectImpactBask : Effect {
    static constexpr Kind Ray = Kind().flies(15);
    static constexpr Kind Leaf =
        Kind("BaskLeafSheet", 78, 81).frames("0-7", 3).loops().fadesIn(0.1).moves([](Particle& p) {
            p.fall();
            // Fades a leaf once it is below the caster's feet. It dies when alpha falls under 0,
            // not at 0 itself.
            if (p.y > 0) p.alpha = exact(p.alpha - 0.1);
            p.dead = p.alpha < 0;
        });
    Tint tint{caster, 0xFFFF00, 0.1};
    Spawns rays{10, 6}, leaves{10, 2};
    const double sky = stage.top.height();

    void shine() {
        const double x = std::trunc(real(-150, 150)), y = std::trunc(real(-50, 50)), half = real(25, 50);
        // The random y picks the layer as well as the end of the ray, so depth and landing place
        // agree.
        Particle& ray = put(Ray, caster.around(y - 1), 0, -sky).aim(x, y);
        ray.add(make<Shape>())
            ->line(real(1, 3), Color::rgb(0xFFFFCC, real(0, 0.6)))
            .path({{float(-half), 0}, {float(half), 0}});
    }
    void frame() override {
        if (rays.due())
            for (int i = 0; i < 10; ++i) shine();
        if (leaves.due()) {
            Particle& leaf = put(Leaf, leaves.left % 2 ? caster.outerBack : caster.outerFront, whole(-70, 69),
                                 -caster.height - 200);
            leaf.scale(real(0.3, 1)).mirror(leaves.left % 2 == 0).fling(0, 8, 0).wave = 10 * sign();
        }
        onHit([&] { tint.alpha = 0.6; });
    }
};

static const Moves here{{"Bask", cast<EffectImpactBask>}};

}  // namespace tamlings::battle
