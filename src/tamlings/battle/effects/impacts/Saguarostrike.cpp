/*
 * frame() plants cactuses on a timer, and they stay because their kinds hold. The script waits for
 * the last to finish growing, lets them stand half a second, then clears them all under a flash.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Twenty cactuses burst out of the ground round the target, and stand; a flash wipes them away.
struct EffectImpactSaguarostrike : Effect {
    static constexpr Kind Tall =
        Kind("SaguarostrikeSheet1", 202, 199).frames("0-5", 2).hits(2).holds().foot(0, 20);
    static constexpr Kind Wide =
        Kind("SaguarostrikeSheet2", 250, 229).frames("0-5", 2).hits(2).holds().foot(0, 20);
    Blow blow{0xE2A951, 0.2, 0xFFFFFF, 0.3};
    Spawns cactuses{20, 3};
    bool grown = false;

    Script play() override {
        // The count is tested first: at zero all twenty have been put, so back() is not asked of
        // an empty list and gives the last one.
        co_await until([this] { return !cactuses.left && particles.back()->done; });
        grown = true;
        co_await seconds(0.5);
        blow.flash.alpha = 1;
        blow.screen.start(25);
        removeAll();
    }
    void frame() override {
        // A short shake renewed each frame lasts until grown is set, and then the script's longer
        // one takes over.
        if (!grown && !particles.empty()) blow.screen.start(2);  // it never stops
        onHit([&] {
            blow.tint.alpha = 0.8;
            blow.shaken.start(10);
        });
        if (!cactuses.due()) return;
        Particle& cactus = put(coin() ? Tall : Wide, cactuses.left % 2 ? stage.back : stage.front,
                               target.x + real(-150, 150), target.y + real(10, 30));
        cactus.mirror(coin()).scaleY = real(1, 1.5);
    }
};

static const Moves here{{"Saguarostrike", cast<EffectImpactSaguarostrike>}};

}  // namespace tamlings::battle
