/*
 * Sends whirls or puffs up around the target, each climbing faster from frame to frame, and
 * colours the target whenever one of them hits. Two of the effects share one struct and differ
 * only in its Details, while the dark puffs have their own simpler version without fixed places.
 * In the shared one the constructor lays out as many places as there are whirls, and rise() uses
 * up one for each.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Ten whirls rise round the target's feet, each from a place of its own.
struct EffectImpactAirdance : Effect {
    static constexpr Kind Whirl =
        Kind("AirdanceSheet", 129, 116).frames("0-10", 2).hits(5).foot().moves([](Particle& p) {
            p.y += p.vy;
            p.vy -= 0.6f;
        });
    struct Details {
        const Kind& whirl = Whirl;
        Shade colour = {0xFFFFFF, 0x000000};
        int count = 10, every = 6;
        double smallest = 0.8, largest = 1.2;
    };
    // Must stay above tint and whirls: members are initialized in the order they are declared, and
    // both read from it.
    const Details its;
    Tint tint{its.colour, 0.1};
    Spawns whirls{its.count, its.every};
    std::vector<double> places;  // angles

    explicit EffectImpactAirdance(const Details& details) : its(details) {
        // The places divide the circle evenly: ten whirls stand 36 degrees apart.
        for (int i = 0; i < its.count; ++i) places.push_back(i * 2 * M_PI / its.count);
    }

    void rise() {
        const auto place = places.begin() + whole(0, int(places.size()) - 1);
        // The circle is seen from the side, 90 pixels to each side but only 15 in depth. At 90
        // degrees a whirl stands at x = 0 and depth 15.
        const double angle = *place, depth = 15 * std::sin(angle);
        // A used place is removed, so no two whirls share one. There are as many places as turns,
        // so one is left for the last whirl.
        places.erase(place);
        Particle& whirl = put(its.whirl, target.around(depth), 90 * std::cos(angle), depth);
        whirl.scale(real(its.smallest, its.largest)).mirror(coin());
        // Counts the whirls in the same layer that started further back, and puts this one right
        // above them. Nearer whirls thus cover those behind, in whatever order they appear.
        whirl.under(int(std::count_if(particles.begin(), particles.end(), [&](auto& other) {
            return other->parent() == whirl.parent() && other->home.y < whirl.home.y;
        })));
    }
    void frame() override {
        if (whirls.due()) rise();
        onHit([&] { tint.alpha = 0.6; });
    }
};

// Twenty puffs of poison.
struct EffectImpactToxicPuff : EffectImpactAirdance {
    static constexpr Kind Puff =
        Kind("ToxicPuffSheet", 136, 41).frames("0-5", 3).hits(5).foot().moves([](Particle& p) {
            p.y += p.vy;
            p.vy -= 0.8f;
        });
    EffectImpactToxicPuff()
        : EffectImpactAirdance(
              {.whirl = Puff, .colour = 0x993399, .count = 20, .every = 3, .smallest = 1, .largest = 2}) {}
};

// Twenty dark puffs rise ever faster from the ground before the target, which turns grey as each of them
// fades.
struct EffectImpactDarkToxicPuff : Effect {
    static constexpr Kind Puff =
        Kind("ToxicPuffSheet", 136, 41).frames("0-6", 3).hits(7).fadesOut(0.2, 21).moves([](Particle& p) {
            p.y += p.vy;
            p.vy -= 1;
        });
    Tint tint{0x666666, 0.05};
    Spawns puffs{20, 3};

    void frame() override {
        onHit([&] { tint.alpha = 0.7; });
        // The puff starts with a speed of 2 upward, and Puff adds 1 each frame: it climbs 2, 3, 4
        // pixels and so on.
        if (puffs.due())
            put(Puff, stage.front, target.spot().x, target.y + real(-20, 30)).scale(real(1, 2)).vy = -2;
    }
};

static const Moves here{
    {"ToxicPuff", cast<EffectImpactToxicPuff>},
    {"DarkToxicPuff", cast<EffectImpactDarkToxicPuff>},
    {"Airdance", cast<EffectImpactAirdance>},
};

}  // namespace tamlings::battle
