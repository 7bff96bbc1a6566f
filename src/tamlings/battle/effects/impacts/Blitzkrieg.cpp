/*
 * Drops things from above the target and answers each landing with an explosion, a shake and two
 * flashes of colour. frame() does the dropping and the landing; start() is the one step that
 * EffectImpactPlumas replaces, along with the sheets and the count.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Ten spinning bolts fall on the target from high above, and explode.
struct EffectImpactBlitzkrieg : Effect {
    // A lambda, since a static member function could not be called for constants of a class that
    // is still incomplete.
    static constexpr auto falling = [](const char* sheet, int width, int height) {
        return Kind(sheet, width, height).frames("0-3,2-1", 3).loops().fadesIn(0.2).plunges(20);
    };
    static constexpr Kind Bolt = falling("BlitzkriegSheet", 137, 137);
    static constexpr Kind Explosion = Kind("BlitzkriegExplosionSheet", 146, 151).frames("0-2", 3);
    const Kind &bolt, &explosion;
    Tint tint{0xFF0000, 0.3}, flash{stage.front, 0xFFFFFF, 0.4};
    Shake screen{{-5, 5}, {0, 5}};
    Spawns bolts;

    explicit EffectImpactBlitzkrieg(const Kind& bolt = Bolt, const Kind& explosion = Explosion,
                                    int count = 10)
        : bolt(bolt), explosion(explosion), bolts(count, 3) {}
    virtual void start(Particle& p) {
        p.x = whole(-50, 49);
        p.scale(real(0.5, 1)).spin = whole(0, 9) * sign();
    }

    void frame() override {
        if (bolts.due()) {
            Particle& p = put(bolt, target.outerFront, 0, -target.height - 200).fling(0, 2.4, 0.4);
            p.goal.y = whole(-49, 0);
            // x is still 0 here; start() spreads the bolts sideways, and an override that leaves
            // out x drops them in one column.
            start(p);
        }
        onHit([&](Particle& p) {
            screen.startNow(15);
            tint.alpha = flash.alpha = 0.8;
            put(explosion, target.front, p.at());
        });
    }
};

// Feathers.
struct EffectImpactPlumas : EffectImpactBlitzkrieg {
    static constexpr Kind Plume = falling("PlumasSheet", 299, 195);
    static constexpr Kind Burst = Kind(Explosion).of("PlumasExplosionSheet");
    EffectImpactPlumas() : EffectImpactBlitzkrieg(Plume, Burst, 8) {}
    void start(Particle& p) override {
        p.x = whole(-100, 99);
        p.scale(real(0.15, 0.55));
    }
};

static const Moves here{{"Blitzkrieg", cast<EffectImpactBlitzkrieg>}, {"Plumas", cast<EffectImpactPlumas>}};

}  // namespace tamlings::battle
