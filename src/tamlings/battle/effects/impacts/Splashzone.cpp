/*
 * Runs small splashes round the target from frame, while play waits for them to finish and then
 * puts one at full size. Hits go through the virtual strike, which tells small from large by
 * scale. The two derived effects reuse this course with other sheets and colours, and the second
 * adds bubbles of its own.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Small splashes run round the target's feet two and a half times; then a large one rises.
struct EffectImpactSplashzone : Effect {
    static constexpr Kind Splash = Kind("SplashzoneSheet", 307, 312).frames("0-7", 2).hits(5).foot();
    // Only a reference, so the kind passed in must outlive the effect; the ones used here are
    // static.
    const Kind& splash;
    Tint tint, flash;
    Spawns splashes{21, 2};

    explicit EffectImpactSplashzone(const Kind& splash = Splash, Shade colour = 0x6633CC)
        : EffectImpactSplashzone(splash, colour, colour) {}
    EffectImpactSplashzone(const Kind& splash, Shade colour, Shade flash)
        : splash(splash), tint(colour, 0.1), flash(stage.front, flash, 0.05) {}
    Script play() override {
        // Other particles, such as bubbles, do not hold this up; the tint must have faded, though.
        co_await until([this] {
            return !splashes.left && tint.alpha <= 0 &&
                   std::none_of(particles.begin(), particles.end(), [&](auto& p) { return p->is(splash); });
        });
        put(splash, target.outerFront, 0, 10);
    }
    virtual void strike(Particle& p) {
        // Small splashes are put at scale 0.5, the last one at 1.
        if (p.scaleX < 1)
            tint.alpha = 0.5;
        else
            flash.alpha = 0.9;
    }
    void frame() override {
        if (splashes.due()) {
            // left runs from 20 to 0 in steps of 45 degrees, which is two and a half turns. At 20
            // the angle is 4 * 45 = 180 degrees, so x is -90 and y about -5.
            const double angle = splashes.left % 8 * M_PI / 4, y = 15 * std::sin(angle) - 5;
            put(splash, target.around(y), 90 * std::cos(angle), y).scale(0.5);
        }
        onHit([&](Particle& p) { strike(p); });
    }
};

// Water that dances.
struct EffectImpactWaterdance : EffectImpactSplashzone {
    // Copies the steps, hit and foot of Splash, and changes only the sheet.
    static constexpr Kind Dancer = Kind(Splash).of("WaterdanceSheet");
    EffectImpactWaterdance() : EffectImpactSplashzone(Dancer, {0x0000FF, 0x58E7AE}) {}
};

// Whips of water; bubbles rise before the target meanwhile, and pop.
struct EffectImpactFinslosh : EffectImpactSplashzone {
    static constexpr Kind Whip = Kind(Splash).of("FinsloshWhipSheet");
    static constexpr Kind Bubble = Kind("FinsloshBubbleSheet", 82, 82).fadesIn(0.2).rises();
    static constexpr Kind Pop = Kind("FinsloshSplashSheet", 135, 113).frames("0-2", 3);
    Spawns bubbles{20, 3};

    EffectImpactFinslosh() : EffectImpactSplashzone(Whip, 0x33CC66, 0xFFFFFF) { tint.fades = 0.2; }
    Script play() override {
        // Returns as soon as the large splash is put, so the slower fade holds from then on.
        co_await EffectImpactSplashzone::play();
        tint.fades = 0.1;
    }
    void strike(Particle& p) override {
        // Must come first: a bubble's scale is 0.5 to 1, and it would pass for a small splash.
        if (!p.is(Bubble)) return EffectImpactSplashzone::strike(p);
        tint.alpha = 0.6;
        put(Pop, target.front, p.at()).scale(1.25);
    }
    void frame() override {
        EffectImpactSplashzone::frame();
        if (bubbles.due()) {
            Particle& p = put(Bubble, target.front, real(-100, 100)).scale(real(0.5, 1));
            p.fling(0, -real(6, 8), 0).wave = 3 * sign();
            p.goal.y = whole(-199, -50);
        }
    }
};

static const Moves here{{"Splashzone", cast<EffectImpactSplashzone>, {.soundFrom = 100}},
                        {"Waterdance", cast<EffectImpactWaterdance>, {.soundFrom = 100}},
                        {"Finslosh", cast<EffectImpactFinslosh>, {.soundFrom = 100}}};

}  // namespace tamlings::battle
