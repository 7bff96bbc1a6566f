#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Ten whirls rise round the target's feet, each from a place of its own.
struct EffectImpactAirdance : Effect {
    static constexpr Kind Whirl =
        Kind("AirdanceSheet", 129, 116).frames("0-10", 2).hits(5).foot().moves([](Particle& p) {
            p.y += p.vy;
            p.vy -= 0.6f;
        });
    Tint tint{0xFFFFFF, 0x000000};
    Spawns whirls{10, 6};
    std::vector<int> places{0, 1, 2, 3, 4, 5, 6, 7, 8, 9};

    void rise() {
        const auto place = places.begin() + whole(0, int(places.size()) - 1);
        const double angle = *place * M_PI / 5, depth = 15 * std::sin(angle);
        places.erase(place);
        Particle& whirl = put(Whirl, target.around(depth), 90 * std::cos(angle), depth);
        whirl.scale(real(0.8, 1.2)).mirror(coin()).phase = depth;
        whirl.under(int(std::count_if(particles.begin(), particles.end(), [&](auto& other) {
            return other->parent() == whirl.parent() && other->phase < depth;
        })));
    }
    void frame() override {
        tint.fade(0.1);
        if (whirls.due()) rise();
        sweep([&](Particle& p) {
            if (p.hit) tint.alpha = 0.6;
        });
    }
};

static const Moves moves{
    {"Airdance", cast<EffectImpactAirdance>},
    {"DarkAirdance", cast<EffectImpactAirdance>},
};

}  // namespace tamlings::battle
