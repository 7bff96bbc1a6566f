#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Hooves stamp all over the target.
struct EffectImpactHoofquake : Effect {
    static constexpr Kind Hoof = Kind("HoofquakeHoofSheet", 120, 123).frames("0-4", 3).hits(2);
    static constexpr Kind Explosion = Kind("HoofquakeExplosionSheet", 185, 185).frames("0-4", 3);
    const Kind& hoof;
    Hurt hurt;
    Spawns hooves;

    explicit EffectImpactHoofquake(const Kind& hoof = Hoof, int count = 10, int every = 3, uint32_t dark = 0)
        : hoof(hoof), hurt({0xFFFFFF, dark}, 0.04), hooves(count, every) {}
    virtual void burst(Point at) { put(Explosion, stage.front, at); }
    void frame() override {
        onHit([&](Particle& p) {
            hurt.strike(0.9, 15);
            burst(p.at());
        });
        if (hooves.due())
            put(hoof, stage.front, target.x + real(-0.5, 0.5) * (target.width + 50),
                target.y + 25 - real(0, 1) * (target.height + 50))
                .rotation = real(0, 360);
    }
};

// Blasts, and a flash at the end.
struct EffectImpactHoofblast : EffectImpactHoofquake {
    static constexpr Kind Blast = Kind("HoofblastSheet", 350, 350).frames("0-5", 2).hits(3);
    Tint flash{stage.front, {0xFFFFCC, 0x3A72B2}, 0.3};
    Shake screen;

    EffectImpactHoofblast() : EffectImpactHoofquake(Blast, 15, 2, 0x001216) {}
    void burst(Point) override {}
    Script play() override {
        co_await until([this] { return !hooves.left && particles.empty(); });
        flash.alpha = 1;
        screen.start(20);
    }
};

static const Moves here{{"Hoofquake", cast<EffectImpactHoofquake>},
                        {"Hoofblast", cast<EffectImpactHoofblast>}};

}  // namespace tamlings::battle
