/*
 * Flames appear at the target's feet at intervals, and each hit renews a blinking tint. The coal
 * variant reuses that frame() but holds the flames back: its play() waits for the coals to land,
 * starts the flames and then fades the coals out.
 */
#include "tamlings/battle/effects/impacts/Flame.h"

namespace tamlings::battle {

// Flames spring up round the target's feet.
struct EffectImpactBurn : Effect {
    static constexpr Kind Flame = blazing("BurnSheet");
    const Kind& flame;
    Tint tint;
    Spawns flames{30, 2};

    explicit EffectImpactBurn(const Kind& flame = Flame, Shade colour = 0xFF0000)
        : flame(flame), tint(colour, 0.1) {}
    void frame() override {
        if (flames.due()) atFeet(flame, 70, 5).scale(real(0.6, 1)).mirror(coin());
        onHit([&] { tint.alpha = 0.6; });
        tint.blink();
    }
};

// Coals rain down first, and the flames come out of them.
struct EffectImpactCoalfire : EffectImpactBurn {
    static constexpr Kind Coal =
        Kind("CoalfireSheet", 54, 53).frames("0-2", 3, 2).loops(1).scenery().moves([](Particle& p) {
            // A landed coal stays where it is, and play() reads the same flag to know that it has
            // come down.
            if (p.done) return;
            p.done = p.land();
            p.vy = std::min(p.vy, 30.f);
        });
    static constexpr Kind Flame = blazing("CoalfireBurnSheet");
    Spawns coals{15, 2};

    // With no flames left to spawn, the inherited frame() puts out none until play() starts them.
    EffectImpactCoalfire() : EffectImpactBurn(Flame, {0xFF0000, 0x660000}) { flames.left = 0; }
    Script play() override {
        co_await until([this] {
            // The count must be checked too, because all_of is true for an empty list, as it is
            // before the first coal.
            return !coals.left &&
                   std::all_of(particles.begin(), particles.end(), [](auto& p) { return p->done; });
        });
        flames.start(30);
        while (!quiet()) {
            co_await frames(1);
            // The flames share this list by now, so only coals are faded, from full to nothing in
            // 20 frames.
            for (auto& p : particles)
                if (p->is(Coal)) p->alpha = std::max(exact(p->alpha - 0.05), 0.f);
        }
    }
    void frame() override {
        if (coals.due()) {
            Particle& coal = put(Coal, coin() ? target.outerFront : target.outerBack, real(-50, 50),
                                 -0.8 * target.height - real(0, 25));
            coal.scale(real(0.6, 0.9)).fling(0, 4, 2).goal.y = std::trunc(real(-5, 5));
            coal.rotation = real(0, 360);
        }
        EffectImpactBurn::frame();
    }
};

static const Moves here{{"Burn", cast<EffectImpactBurn>}, {"Coalfire", cast<EffectImpactCoalfire>}};

}  // namespace tamlings::battle
