/*
 * The script shakes for 50 frames, puts the column and throws the target up by 100 a frame until
 * it is above the stage. It hides the target until the particles are gone, then brings it back
 * with comeDown. Meanwhile frame sweeps the particles and lets the column spray.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// The ground rumbles; then a column of water hurls the target off the stage, and it falls back.
struct EffectImpactGeyser : Effect {
    static constexpr Kind Column = Kind("GeyserSheet", 181, 306).frames("0-2,3*17,2-0", 2).foot();
    static constexpr Kind Spray = Kind("GeyserSplashSheet", 90, 90).falls().fadesOut(0.05, 0);
    Tint tint{{0xFFFFFF, 0x000000}}, flash{stage.front, {0xFFFFFF, 0x000000}, 0.05};
    Shake screen{{-3, 3}, {0, 3}}, shaken{target, {-5, 5}, {-3, 3}};

    void spray(const Particle& column) {
        // In the list 0-2,3*17,2-0 the entries 3 to 19 are the 17 repeats of picture 3; only
        // during these do the three high sprays appear.
        const bool high = column.frame > 2 && column.frame < 20;
        for (int i = 0; i < 3 && high; ++i)
            put(Spray, target.outerBack, whole(-75, 75), whole(-261, -252))
                .scale(real(0.4, 1))
                .fling(0, -1, 0.8, whole(5, 9) * sign());
        put(Spray, target.outerBack, whole(-5, 5), -6)
            .scale(0.3)
            .fling(real(-4, 4), -4, 0.8, whole(5, 9) * sign())
            .alpha = 0.7;
    }
    Script play() override {
        screen.start(50);
        shaken.start(50);
        co_await frames(50);
        Particle& column = put(Column, target.outerBack);
        column.update();
        spray(column);
        flash.alpha = 0.8;
        while (target.y > -stage.height) {
            target.y -= 100;
            target.container.rotation += 10;
            co_await frames(1);
        }
        target.container.visible = false;
        co_await until([this] { return particles.empty(); });
        target.container.visible = true;
        // Replaces the angle left over from the throw; unwinding from -360 to 0 gives one full
        // turn during the fall.
        target.container.rotation = -360;
        tween(target.container, 0.4, {.rotation = 0}, {.ease = Ease::Linear, .delay = 0.1});
        co_await comeDown(tint, 0.4);
    }
    void frame() override {
        sweep([&](Particle& p) {
            if (p.is(Column)) spray(p);
        });
    }
};

static const Moves here{{"Geyser", cast<EffectImpactGeyser>, {.soundFrom = 200}}};

}  // namespace tamlings::battle
