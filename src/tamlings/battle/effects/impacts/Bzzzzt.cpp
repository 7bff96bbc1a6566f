/*
 * play() darkens the target in six steps, waits for the bolts to end and lightens it again, while
 * frame() puts bolts at random turns on the target's masked layer.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Twenty bolts crackle over the target, which goes dark.
struct EffectImpactBzzzzt : Effect {
    static constexpr Kind Bolt = Kind("BzzzztSheet", 211, 90).frames("0-4", 2);
    Tint tint{0x000000};
    Shake shaken{target};
    Spawns bolts{20, 2};

    Script play() override {
        for (int i = 1; i <= 6; ++i) {
            co_await frames(1);
            tint.alpha = 0.1f * i;
        }
        // Both checks are needed: the list is also empty before the first bolt.
        co_await until([this] { return !bolts.left && particles.empty(); });
        for (int i = 2; i >= 0; --i) {
            co_await frames(1);
            tint.alpha = 0.2f * i;
        }
    }
    void frame() override {
        sweep();
        if (bolts.due()) put(Bolt, target.masked, target.opaque()).rotation = real(0, 360);
        // Renewed while any bolt is left, so the shaking runs on without a gap.
        if (!particles.empty()) shaken.start(5);
    }
};

static const Moves here{{"Bzzzzt", cast<EffectImpactBzzzzt>}};

}  // namespace tamlings::battle
