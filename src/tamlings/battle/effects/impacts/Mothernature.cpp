/*
 * The script brings the mother in, starts the leaves, waits for quiet() and lets her go again,
 * while frame() turns the running spawn into leaves and stings. A leaf lives just long enough to
 * reach its point on the target, and its death puts a sting there.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Mother Nature appears behind the target in a flash of light, and showers it with leaves that sting.
struct EffectImpactMothernature : Effect {
    static constexpr Kind Mother = Kind("MothernatureSheet", 269, 256).foot(0, 15).scenery();
    static constexpr Kind Leaf = Kind("MothernatureFoliageSheet", 20, 21).oneOf("0-7").falls();
    static constexpr Kind Sting = Kind("MothernatureStingSheet", 50, 50).grows(0.05).fadesOut(0.2, 0);
    // The colours are multiplied by 0 and raised by 255 while alpha is kept, which makes a white
    // silhouette.
    static constexpr ColorTransform white{0, 0, 0, 1, 255, 255, 255};
    Tint tint{0xFFFFFF, 0.1}, flash{stage.front, 0xFFFFFF};
    Shake screen{{-4, 4}, {0, 4}};
    // Starts empty: play() sets off the 50 rounds once the mother has appeared.
    Spawns leaves{0, 1};

    void shower(Point to) {
        // The size of the mother's picture at the scale of 1.3 that play() gives her, so leaves
        // start from within her. Change them together.
        constexpr double w = 1.3 * 269, h = 1.3 * 256;
        Particle& p = put(Leaf, target.outerFront, real(-w / 2 - 10, w / 2 - 10), real(-h, 80 - h));
        const Point by = to - Point{p.x, p.y};
        // The number of updates at 35 each. For a way of (210, 280), 350 long, that is 10, with a
        // speed of (21, 28) and a life of 11.
        const float far = std::hypot(by.x, by.y) / 35;
        p.vx = by.x / far;
        p.vy = by.y / far;
        p.life = int(far) + 1;
        p.spin = whole(-10, 10);
    }
    Script play() override {
        Particle& mother = put(Mother, target.outerBack, 0, -30).scale(1.3);
        mother.color = white;
        flash.alpha = 1;
        // Neither tween is waited for, so they run together, and the 0.9 seconds below outlast
        // both.
        tween(mother, 0.8, {.color = ColorTransform{}});
        tween(flash, 0.8, {.alpha = 0}, {.ease = Ease::Linear});
        co_await seconds(0.9);
        leaves.start(50);
        co_await until([this] { return quiet(); });
        tween(mother, 0.6, {.color = white});
        // The delay lets her turn fully white first. She then vanishes under the new flash.
        tween(mother, 0.2, {.alpha = 0}, {.delay = 0.6});
        co_await seconds(0.6);
        flash.alpha = 1;
        tween(flash, 0.8, {.alpha = 0}, {.ease = Ease::Linear});
        co_await seconds(0.9);
    }
    void frame() override {
        if (leaves.due()) {
            shower(target.opaque());
            shower(target.opaque());
            screen.startNow(10);
        }
        // The mother is a particle herself, so more than one means that leaves or stings are
        // about.
        if (particles.size() > 1) tint.blink();
        sweep([&](Particle& p) {
            if (!p.dead) return;
            if (p.is(Leaf)) put(Sting, target.outerFront, p.at());
            // Reached for dead stings as well as leaves, so the tint is lit a second time as a
            // sting ends.
            tint.alpha = 0.6;
        });
    }
};

static const Moves here{{"Mothernature", cast<EffectImpactMothernature>}};

}  // namespace tamlings::battle
