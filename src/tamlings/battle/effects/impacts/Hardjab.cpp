/*
 * The script brings the fist to the target as it becomes visible, then in one frame puts the
 * shockwave, bubble and stars and starts both shakes. It fades the fist last, while frame sweeps
 * the particles and flickers the tint.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A fist shoots at the target, which sees stars.
struct EffectImpactHardjab : Effect {
    static constexpr Kind Fist =
        Kind("HardjabFistSheet", 332, 199).frames("0-1", 3).holds().leftEnd().unseen();
    static constexpr Kind Shockwave = Kind("HardjabShockwaveSheet", 412, 412).frames("0-2", 3);
    static constexpr Kind Bubble = Kind("HardjabStarBubbleSheet", 168, 270).lives(15);
    static constexpr Kind Star = Kind("HardjabStarSheet", 53, 53).lives(15);
    Tint tint{0xFF0000, 0.1};
    Shake screen{{-5, 5}, {0, 5}}, shaken{target, {-3, 1}, {-3, 2}};

    // The tween is not awaited, so the bubble and both stars swell together while play goes on.
    void swell(Particle& p) { tween(p, 0.5, {.scale = 2, .alpha = 0}); }
    Script play() override {
        Particle& fist = put(Fist, stage.front, caster.middle()).mirror(way > 0);
        co_await tween(fist, 0.15, {.x = target.x, .y = target.middle().y, .alpha = 1});
        put(Shockwave, target.front, 0, -target.height / 2);
        swell(put(Bubble, target.front, 0, -target.height / 2).scale(0.5));
        for (int i = 0; i < 2; ++i)
            swell(put(Star, target.front, real(-100, 100), -0.75 * target.height + real(-25, 25)));
        tint.alpha = 0.8;
        screen.start(30);
        shaken.start(20);
        co_await tween(fist, 0.25, {.alpha = 0});
        // The reference must not be used after this.
        remove(fist);
    }
    void frame() override {
        sweep();
        // Overrides the 0.8 from play: while shaken has time left, each frame draws a new alpha.
        if (shaken.left) tint.alpha = real(0, 0.8);
    }
};

static const Moves here{{"Hardjab", cast<EffectImpactHardjab>}};

}  // namespace tamlings::battle
