/*
 * Drops hooves at random places over the target, colours it at each hit and then calls burst()
 * with the place of the hit. The second effect swaps the picture, colours and pace through
 * Details, leaves burst() empty, and adds a script that waits for the end to flash and shake the
 * stage.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Hooves stamp all over the target.
struct EffectImpactHoofquake : Effect {
    static constexpr Kind Hoof = Kind("HoofquakeHoofSheet", 120, 123).frames("0-4", 3).hits(2);
    static constexpr Kind Explosion = Kind("HoofquakeExplosionSheet", 185, 185).frames("0-4", 3);
    struct Details {
        const Kind& hoof = Hoof;
        Shade colour = {0xFFFFFF, 0x000000};
        int count = 10, every = 3;
    };
    // Read by the initialisers of hurt and hooves, so it has to be declared before them.
    const Details its;
    Hurt hurt{its.colour, 0.04};
    Spawns hooves{its.count, its.every};

    explicit EffectImpactHoofquake(const Details& details) : its(details) {}
    virtual void burst(Point at) { put(Explosion, stage.front, at); }
    void frame() override {
        onHit([&](Particle& p) {
            hurt.strike(0.9, 15);
            burst(p.at());
        });
        // The area is 25 larger than the target on each side: a target 100 wide gets hooves from
        // 75 left to 75 right of target.x.
        if (hooves.due())
            put(its.hoof, stage.front, target.x + real(-0.5, 0.5) * (target.width + 50),
                target.y + 25 - real(0, 1) * (target.height + 50))
                .rotation = real(0, 360);
    }
};

// Blasts, and a flash at the end.
struct EffectImpactHoofblast : EffectImpactHoofquake {
    static constexpr Kind Blast = Kind("HoofblastSheet", 350, 350).frames("0-5", 2).hits(3);
    Tint flash{stage.front, {0xFFFFCC, 0x3A72B2}, 0.3};
    Shake screen;

    EffectImpactHoofblast()
        : EffectImpactHoofquake({.hoof = Blast, .colour = {0xFFFFFF, 0x001216}, .count = 15, .every = 2}) {}
    void burst(Point) override {}
    Script play() override {
        // Both tests are needed: particles can be empty between two blasts, and left reaches 0
        // while the last one is still playing.
        co_await until([this] { return !hooves.left && particles.empty(); });
        flash.alpha = 1;
        screen.start(20);
    }
};

static const Moves here{{"Hoofquake", cast<EffectImpactHoofquake>},
                        {"Hoofblast", cast<EffectImpactHoofblast>}};

}  // namespace tamlings::battle
