#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Eight tusks drop into a ring round the target's feet, and a large one into the middle.
struct EffectImpactMassiveTusks : Effect {
    // Two pictures of it falling, and the same two stuck in the ground.
    static constexpr Kind Tusk =
        Kind("MassiveTusksSheet", 88, 279).frames("0-3", 0).foot().fadesIn(0.2).moves([](Particle& p) {
            if (p.done || !p.land()) return;
            p.hit = p.done = true;
            p.frame += 2;
        });
    Tint tint{{0xFFFFFF, 0x333333}, 0.05};
    Shake screen{{-4, 4}, {0, 4}};

    Particle& drop(double x, double y, double size, double speed) {
        Particle& tusk = put(Tusk, target.around(y), x, y - 400);
        tusk.scale(size).mirror(coin()).fling(0, speed, 5).goal.y = y;
        tusk.frame = whole(0, 1);
        // A tusk that will stand nearer is in front of the others even while it falls.
        const auto farther = [&](auto& other) {
            return other->parent() == tusk.parent() && other->home.y < tusk.home.y;
        };
        return tusk.under(int(std::count_if(particles.begin(), particles.end(), farther)));
    }
    Script play() override {
        std::vector<int> places{0, 1, 2, 3, 4, 5, 6, 7};
        while (!places.empty()) {
            const auto place = places.begin() + whole(0, int(places.size()) - 1);
            const double angle = *place * M_PI / 4;
            drop(90 * std::cos(angle), 15 * std::sin(angle), real(0.6, 0.8), 12);
            places.erase(place);
            co_await frames(3);
        }
        co_await frames(18);
        Particle& last = drop(0, 10, 1.2, 6);
        co_await hit(last.under());
        tint.alpha = 1;
        screen.start(40);
        co_await frames(39);
        for (int i = 9; i >= 0; --i) {
            co_await frames(1);
            for (auto& tusk : particles) tusk->alpha = 0.1f * i;
        }
        removeAll();
    }
};

static const Moves here{{"MassiveTusks", cast<EffectImpactMassiveTusks>, {.soundFrom = 150}}};

}  // namespace tamlings::battle
