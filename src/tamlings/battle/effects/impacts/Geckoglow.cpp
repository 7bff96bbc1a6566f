/*
 * The script puts 25 cinders, starts the shake and the target's glow, and waits for the tint's
 * tween. Meanwhile frame brings each cinder up to the alpha kept in its phase, then hands it to a
 * repeating tween. At the end play clears glows, which switches frame from appearing to fading.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// The target glows twice while cinders twinkle round its feet.
struct EffectImpactGeckoglow : Effect {
    // The colours are template parameters because the lambda captures nothing; each pair gets a
    // filter function of its own.
    template <uint32_t inside, uint32_t outside>
    static constexpr Kind glowing =
        Kind("GeckoglowCinderSheet", 40, 34).oneOf("0-2").unseen().spins().through([] {
            return std::vector{Filter::innerGlow(inside, 15), Filter::glow(outside, 8, 4)};
        });
    static constexpr Kind Cinders[] = {glowing<0x4CFFFF00, 0x66FF0000>, glowing<0x4CA7430F, 0x666D3110>};
    Tint tint{{0xFF0000, 0x000000}};
    Shake shaken{target};
    bool glows = true;

    void appear(Particle& cinder) {
        cinder.alpha = exact(cinder.alpha + 0.05);
        // From alpha 0 with a phase of 0.12, the cinder passes 0.05 and 0.10 and is done at 0.15.
        cinder.done = cinder.alpha >= cinder.phase;
        if (cinder.done)
            unwaited(tween(cinder, real(0.4, 1), {.alpha = float(real(0, 1))}, {.repeat = 10, .back = true}));
    }
    Script play() override {
        for (int i = 0; i < 25; ++i) {
            Particle& cinder = put(Cinders[dark], target.outerFront, real(-70, 70), real(-10, 10));
            cinder.scale(real(1, 1.6)).rotation = real(0, 360);
            cinder.spin = real(-1, 1);
            cinder.phase = real(0, 1);  // its greatest alpha
        }
        shaken.start(60);
        tween(target.picture, 0.5, {.filter = Filter::glow(dark ? 0xFFC1561C : 0xFFFF9933, 25, 5)},
              {.repeat = 3, .back = true});
        co_await tween(tint, 0.5, {.alpha = 0.8}, {.repeat = 3, .back = true});
        // Stopped before the fade, or the tweens would go on writing the alpha that it lowers.
        for (auto& cinder : particles) stopTweens(cinder.get());
        glows = false;
    }
    void frame() override {
        sweep([&](Particle& p) {
            if (!glows) p.fade(0.05);
            if (glows && !p.done) appear(p);
        });
    }
};

static const Moves here{{"Geckoglow", cast<EffectImpactGeckoglow>}};

}  // namespace tamlings::battle
