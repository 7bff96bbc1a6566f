/*
 * play builds the sky and takes it down, while frame pours the rain on its own count. The two meet
 * only at quiet(), where the script waits before it fades the clouds and the rainbow.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Three clouds and a rainbow, and it pours.
struct EffectImpactSpringshower : Effect {
    static constexpr Kind Cloud =
        Kind("SpringshowerSheet", 200, 100).cut(0, 0).frames("0-2", 3).holds().scenery();
    static constexpr Kind Rainbow =
        Kind("SpringshowerSheet", 200, 100).cut(0, 0).frames("3-7", 2).holds().scenery();
    static constexpr Kind Drop = Kind("SpringshowerSheet", 28, 32).cut(0, 800).rightEnd().falls(-12).hits();
    static constexpr Kind Splash = Kind("SpringshowerSheet", 40, 18).cut(0, 831).frames("0-4", 2).foot();
    Tint tint{0x0000FF, 0.1};
    Spawns showers{26, 2, 23};

    Script play() override {
        // These pointers are kept across waits, which relies on the sky's particles staying alive
        // until they are faded here.
        std::vector<Particle*> sky;
        for (const Point at : {Point{0, -30}, {-70, -15}, {50, 0}}) {
            sky.push_back(&put(Cloud, target.outerFront, at.x, at.y - target.height));
            co_await frames(2);
        }
        co_await frames(5);
        sky.push_back(&put(Rainbow, target.outerFront, 0, -target.height - 70).under(1));
        // Clouds and rainbow hold, so waiting for an empty particle list would not do.
        co_await until([this] { return quiet(); });
        for (Particle* p : sky) tween(*p, 0.5, {.alpha = 0});
        // The tweens all start at once and take 0.5 seconds; this wait lets them finish.
        co_await seconds(0.6);
    }
    void frame() override {
        // 26 showers of ten make 260 drops.
        if (showers.due())
            for (int i = 0; i < 10; ++i) {
                Particle& p = put(Drop, target.outerFront, whole(-100, 100), whole(-10, 10) - target.height);
                p.under().scale(real(0.7, 1)).rotation = 90;
                p.vy = 18;
            }
        onHit([&](Particle& p) {
            put(Splash, target.outerFront, p.at()).under();
            // About one drop in three renews the tint.
            if (!whole(0, 2)) tint.alpha = 0.3;
        });
    }
};

static const Moves here{{"Springshower", cast<EffectImpactSpringshower>, {.soundFrom = 200}}};

}  // namespace tamlings::battle
