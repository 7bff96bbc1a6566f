/*
 * Gives each drop a place of its own in the ring, in random order, and turns its hit into a
 * splash.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Six drops fall into a ring round the target's feet.
struct EffectImpactSoak : Effect {
    static constexpr Kind Drop =
        Kind("SoakSheet", 239, 150).frames("0-1", 2).loops().foot(0, 30).fadesIn(0.2).drops();
    static constexpr Kind Splash = Kind("SoakSheet", 239, 150).frames("4-5", 3).foot(0, 30);
    Tint tint{{0x0000FF, 0x327C83}, 0.1};
    Spawns drops{6, 5};
    std::vector<int> places{0, 1, 2, 3, 4, 5};

    void frame() override {
        if (drops.due()) {
            // On the first drop left is 5 with six places, on the last 0 with one. Spawns and
            // places must keep equal counts, or the index could pass the end.
            const auto place = places.begin() + whole(0, drops.left);
            const double angle = *place * M_PI / 3, y = 15 * std::sin(angle);
            // The angle is read first, for erasing invalidates place.
            places.erase(place);
            put(Drop, target.around(y), 60 * std::cos(angle), y - 400).fling(0, 30, 0.9);
        }
        sweep([&](Particle& p) {
            p.alpha = std::min(p.alpha, 0.9f);
            if (!p.hit) return;
            tint.alpha = 0.8;
            // The splash joins the drop's own layer, before or behind the target.
            put(Splash, *p.parent(), p.at()).alpha = 0.9f;
        });
    }
};

static const Moves here{{"Soak", cast<EffectImpactSoak>}};

}  // namespace tamlings::battle
