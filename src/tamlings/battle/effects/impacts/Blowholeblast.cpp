/*
 * Runs the target's flight as a script, while frame() adds steam, rain and splashes. play() turns
 * the rain on and off, and frame() aims it at homeY, as the target may still be in the air.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A geyser hurls the target off the stage. It falls back flat, amid spray and debris.
struct EffectImpactBlowholeblast : Effect {
    static constexpr Kind Geyser =
        Kind("BlowholeblastGeyserSheet", 181, 306).frames("0-3,4*13,3-0", 2).foot();
    static constexpr Kind Smoke = Kind("BlowholeblastSmokeSheet", 90, 90).falls().fadesOut(0.05, 0);
    static constexpr Kind Drop = Kind("BlowholeblastDropSheet", 8, 42).foot().fadesIn(0.2).drops();
    static constexpr Kind Splash = Kind("BlowholeblastSplashSheet", 29, 18).frames("0-2", 3).foot();
    Tint tint{0x0000FF};
    Spawns rain{0, 1};

    void steam(const Particle& geyser) {
        for (int i = 0; i < 6; ++i) {  // three puffs over it, three at its foot
            const bool low = i % 2;
            Particle& puff = put(Smoke, stage.front, geyser.x + (low ? whole(-25, 25) : whole(-75, 75)),
                                 geyser.y + (low ? -whole(0, 9) : whole(0, 9) - 306));
            puff.scale(low ? real(0.3, 0.7) : real(0.4, 1)).fling(0, -1, 0.8, whole(5, 9) * sign());
        }
    }
    Script play() override {
        put(Geyser, stage.front, target.feet());
        // Climbs 100 a frame and stops exactly at the top: with a stage 500 high, y -120 goes to
        // -220, -320, -420, -500.
        while (target.y > -stage.height) {
            co_await frames(1);
            target.y = std::max(target.y - 100, -stage.height);
        }
        co_await frames(26);
        // These two are not awaited. The fall lasts 0.4 after a delay of 0.1, so it ends at 0.5,
        // just when the squash begins.
        tween(target, 0.4, {.y = target.homeY}, {.ease = Ease::Linear, .delay = 0.1});
        tween(target, 0.2, {.scaleY = 0.5}, {.ease = Ease::StrongOut, .delay = 0.5});
        springBack(0.6, 0.7);
        // -1 sets no count, so the rain lasts until left is put to 0 below, 1.3 seconds later.
        rain.start(-1);
        tint.blinks(0.8, 2, 2);
        co_await seconds(1.3);
        rain.left = 0;
    }
    void frame() override {
        sweep([&](Particle& p) {
            // frame counts places in the order: picture 4 fills places 4 to 16, so 3 to 17 takes
            // in picture 3 before and after it.
            if (p.is(Geyser) && !p.dead && p.frame >= 3 && p.frame <= 17) steam(p);
            if (p.is(Drop) && p.dead) put(Splash, stage.front, p.at());
        });
        if (!rain.due()) return;
        for (int i = 0; i < 3; ++i) {
            const double lands = std::trunc(target.homeY + real(-10, 10));
            put(Drop, lands > target.homeY ? stage.front : stage.back, target.x + whole(-100, 99),
                -stage.height)
                .fling(real(-1, 1), 5)
                .goal.y = lands;
        }
    }
};

static const Moves here{{"Blowholeblast", cast<EffectImpactBlowholeblast>}};

}  // namespace tamlings::battle
