/*
 * The drop's own move function handles both the fall and the splash, with done as the switch
 * between them; frame() only spawns the groups and lights the tint on hits.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Twelve heavy drops fall on the target, three at a time.
struct EffectImpactTorrent : Effect {
    static constexpr Kind Drop = Kind("TorrentSheet", 120, 75).frames("0-5", 0).moves([](Particle& p) {
        if (!p.done) {
            p.hit = p.done = p.land();
            return;
        }
        const int lain = int(++p.phase);
        // Lain 1 and 2 show frame 1, 3 and 4 frame 2, and 9 to 11 frame 5; without the min, 11
        // would ask for frame 6.
        p.frame = std::min((lain + 1) / 2, 5);
        p.dead = lain == 11;
    });
    Tint tint{{0x0000FF, 0x1A476A}, 0.04};
    Spawns groups{4, 2};

    void frame() override {
        onHit([&] { tint.alpha = 0.6; });
        if (groups.due())
            for (int i = 0; i < 3; ++i) {
                const Point to = target.opaque();
                put(Drop, target.front, to.x, target.y - stage.top.height()).stopAt(to).fling(0, 3);
            }
    }
};

static const Moves here{{"Torrent", cast<EffectImpactTorrent>}};

}  // namespace tamlings::battle
