/*
 * Plays one striking sprite by the target and answers its hit with a tint, a flash and a shake.
 * The fist inherits that handler, and brings its own sheet and twice the range of shake.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A tentacle slaps the target.
struct EffectImpactTentacletide : Effect {
    static constexpr Kind Tentacle = Kind("TentacletideSheet", 358, 300).frames("0-10", 2).hits(5);
    Tint tint{0x81C8C0, 0.1}, flash{stage.front, 0xFFFFFF, 0.5};
    Shake screen;

    explicit EffectImpactTentacletide(Range x = {-5, 5}, Range y = {0, 5}) : screen(x, y) {}
    void begin() override { put(Tentacle, target.front, -80 * way, -target.height / 2).mirror(way < 0); }
    void frame() override {
        onHit([&] {
            tint.alpha = flash.alpha = 0.8;
            screen.start(15);
        });
    }
};

// A fist.
struct EffectImpactThump : EffectImpactTentacletide {
    static constexpr Kind Fist = Kind("ThumpSheet", 243, 314).frames("0-5", 3).hits(2);
    EffectImpactThump() : EffectImpactTentacletide({-10, 10}, {0, 10}) {}
    void begin() override {
        // The offset follows the target's width: for 100 wide and way 1, the fist stands 30 to the
        // left.
        put(Fist, target.front, -0.3 * way * target.width, -target.height / 2).mirror(way < 0);
    }
};

static const Moves here{{"Tentacletide", cast<EffectImpactTentacletide>}, {"Thump", cast<EffectImpactThump>}};

}  // namespace tamlings::battle
