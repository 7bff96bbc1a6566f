/*
 * Grows a tree behind the target, sends up vines in threes round its feet, and shrinks the tree
 * again when they are done. play() starts the vines and waits for quiet; frame() brings them out
 * and answers their hits with a shake and a tint.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A willow grows behind the target, and lashes it with its vines.
struct EffectImpactWickedWillow : Effect {
    static constexpr Kind Tree = Kind("ImpactWickedWillowSheet1", 363, 367).foot().scenery();
    // Comes out of the ground as far as its phase says, and goes back.
    static constexpr Kind Vine = Kind("ImpactWickedWillowSheet2", 19, 334).foot().moves([](Particle& p) {
        if (p.age % 2) return;
        // The slide is how much of the vine is still hidden, down from 334, its full height. With
        // phase 40 it goes 234, 134, 34, is set back to 40 and hits; then 140, 240, 340, and it is
        // gone.
        p.slide.y += p.vy;
        if (p.slide.y <= p.phase) {
            p.slide.y = p.phase;
            p.vy = 100;
            p.hit = true;
        }
        p.dead = p.slide.y > 334;
    });
    Tint tint{0xFF0000, 0.05};
    Shake shaken{target, {-2, 2}, {-2, 2}};
    Spawns vines{0, 3};

    void lash() {
        // A flat ring, 180 wide and 20 deep. The depth y also picks the layer and the shade, so
        // vines at the back are darker by up to 20.
        const double angle = real(0, 2 * M_PI), y = 10 * std::sin(angle);
        const float shade = y * 2;
        Particle& p = put(Vine, target.around(y), 90 * std::cos(angle), y).scale(real(1, 1.6));
        p.rotation = real(-5, 5);
        p.color = {1, 1, 1, 1, shade, shade, shade};
        p.slide.y = 334;
        p.vy = -100;
        p.phase = real(0, 50);
    }
    Script play() override {
        Particle& tree = put(Tree, stage.back, target.x, target.y - 30).scale(0.5);
        tree.alpha = 0;
        co_await tween(tree, 0.5, {.scale = 1, .alpha = 1}, {.ease = Ease::BackOut});
        vines.start(15);
        co_await until([this] { return quiet(); });
        tween(tree, 0.5, {.scale = 0.5, .alpha = 0}, {.ease = Ease::BackIn});
        // Leaves time for the shrinking, which takes 0.5 and is not waited for.
        co_await seconds(0.6);
    }
    void frame() override {
        if (vines.due())
            for (int i = 0; i < 3; ++i) lash();
        sweep([&](Particle& p) {
            if (p.hit) {
                shaken.startNow(5);
                tint.alpha = 0.6;
            }
        });
    }
};

static const Moves here{{"WickedWillow", cast<EffectImpactWickedWillow>}};

}  // namespace tamlings::battle
