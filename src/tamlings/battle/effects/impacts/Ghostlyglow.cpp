/*
 * The script whitens the caster, fades it out, puts a ghost on either side of the target, and
 * brings the caster back once both are gone. Meanwhile frame answers their hits with tint and
 * shake.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// The caster fades away, and two ghosts strike the target from both sides.
struct EffectImpactGhostlyglow : Effect {
    static constexpr Kind Large = Kind("GhostlyglowLSheet", 371, 132).frames("0-3*2", 3).hits("2,6");
    static constexpr Kind Small = Kind("GhostlyglowSSheet", 325, 444).frames("0-3*2", 3).hits("1,5");
    Tint tint{0xFF0000, 0.3}, white{caster, 0xFFFFFF};
    Shake shaken{target};

    Script fade(int frameCount, double light, double body) {
        for (int i = 0; i < frameCount; ++i) {
            co_await frames(1);
            white.alpha = exact(white.alpha + light);
            caster.container.alpha = exact(caster.container.alpha + body);
        }
    }
    Script play() override {
        white.alpha = 1;
        // Twenty steps of -0.05 take the body from 1 to 0, while the white only sinks to about 0.8
        // and is then cleared.
        co_await fade(20, -0.01, -0.05);
        white.alpha = 0;
        co_await frames(1);
        put(Large, stage.front, target.x + 100, target.middle().y);
        put(Small, stage.front, target.x - 100, target.middle().y).mirror();
        co_await until([this] { return particles.empty(); });
        co_await fade(10, 0.1, 0.1);
        // Takes off only the white; three steps of 0.4 are more than the 1 it has reached.
        co_await fade(3, -0.4, 0);
    }
    void frame() override {
        onHit([&] {
            tint.alpha = 0.8;
            shaken.startNow(20);
        });
    }
};

static const Moves here{{"Ghostlyglow", cast<EffectImpactGhostlyglow>}};

}  // namespace tamlings::battle
