/*
 * play() lays the logs one a frame, lets them drop, chars them and fades them out, while frame()
 * independently adds flames among them and keeps the tint flickering. The two are matched only by
 * their frame counts, so a change to one needs a look at the other.
 */
#include "tamlings/battle/effects/impacts/Flame.h"

namespace tamlings::battle {

// Eighteen logs drop into a ring round the target's feet, burn, and fade away.
struct EffectImpactCampfire : Effect {
    static constexpr Kind Log =
        Kind("ImpactCampfireSheet1", 158, 77).frames("0-4", 0).moves([](Particle& p) { p.land(); });
    static constexpr Kind Flame = flickering<10>("ImpactCampfireSheet2", 100, 119);
    static constexpr int high = 500;  // from which the logs fall
    Tint tint{0xFF0000, 0.1};
    // The 30 at the end matches the 18 frames of laying logs and the 12 of waiting in play().
    Spawns flames{30, 2, 30};
    std::vector<Ref<Particle>> logs;  // the nearest last

    void lay(int i) {
        const int level = i / 9, angle = (level ? 60 : 40) * (8 - i % 9);
        const double depth = 15 * std::sin(angle);
        Particle& log = *logs.emplace_back(
            &put(Log, target.outerFront, std::cos(angle) * (80 - 20 * level), depth - high));
        log.frame = i % 5;
        log.gravity = 8;
        // The second nine logs rest 30 higher and in a narrower ring, on top of the first.
        log.goal.y = depth - 10 - 30 * level;
        log.mirror(level);
        // Every new log may belong between earlier ones, so all are sorted and put into their
        // layers again. A depth of 5 goes in front of the target, -12 behind it.
        std::stable_sort(logs.begin(), logs.end(), [](auto& a, auto& b) { return a->home.y < b->home.y; });
        for (size_t n = logs.size(); n-- > 0;)
            (logs[n]->home.y > -10 - high ? target.outerFront : target.outerBack).add(logs[n]);
    }
    Script play() override {
        for (int i = 0; i < 18; ++i) {
            lay(i);
            co_await frames(1);
        }
        co_await frames(12);
        for (int i = 1; i <= 69; ++i) {
            co_await frames(1);
            // The charring stops at 0.6, reached in the 60th of the 69 frames.
            for (auto& log : logs) log->color = ColorTransform::tint(0xFF000000, std::min(0.01f * i, 0.6f));
        }
        for (int i = 9; i >= 0; --i) {
            co_await frames(1);
            for (auto& log : logs) log->alpha = 0.1f * i;
        }
        removeAll();
    }
    void frame() override {
        if (flames.due()) {
            // The flame slips in at random among the lower three quarters of the layer: with 20
            // there, at 0 to 14. The outer max keeps the range valid when there are few.
            put(Flame, target.outerFront, whole(-50, 49), whole(-20, 19))
                .under(whole(0, std::max(target.outerFront.count() * 3 / 4 - 1, 0)));
            if (tint.alpha < 0.4f) tint.alpha = 0.8;
        }
    }
};

static const Moves here{{"Campfire", cast<EffectImpactCampfire>}};

}  // namespace tamlings::battle
