/*
 * Eruptions break out one after another at places read in order from a fixed table, and each hit
 * hurts the target. The variants pass another picture, colour or count to the same code.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Twelve bolts break out of the ground round the target, before and behind it.
struct EffectImpactBurrowbolt : Effect {
    static constexpr Kind Bolt =
        Kind("BurrowboltSheet", 344, 195).frames("0-4", 3).hits(3).foot().fadesOut(0.2, 15);
    // The first six places run from left to right, and the last six are the same places shuffled.
    // A count of six therefore uses each place once.
    static constexpr Point Places[] = {{-100, 0},  {-50, -20}, {-20, 20}, {20, -20}, {50, 20}, {100, 0},
                                       {-50, -20}, {-100, 0},  {20, -20}, {-20, 20}, {100, 0}, {50, 20}};
    const Kind& bolt;
    float slim = 1;
    Hurt hurt;
    Spawns bolts;
    // This moves on with every bolt and is not checked against the end, so a variant must not ask
    // for more than the 12 places.
    const Point* place = Places;  // of the next bolt

    explicit EffectImpactBurrowbolt(const Kind& bolt = Bolt, Shade colour = 0xFFFF00, int count = 12)
        : bolt(bolt), hurt(colour, 0.1), bolts(count, 5) {}
    void frame() override {
        onHit([&] { hurt.strike(0.8, 15); });
        if (!bolts.due()) return;
        // A place with negative y lies behind the target: {-50, -20} goes to the back layer, {-20,
        // 20} to the front.
        put(bolt, place->y < 0 ? target.back : target.front, *place).scaleX = slim;
        ++place;
    }
};

// Small eruptions.
struct EffectImpactCinderspades : EffectImpactBurrowbolt {
    static constexpr Kind Spade =
        Kind("CinderspadesSheet", 103, 60).frames("0-4", 3).hits(3).foot().fadesOut(0.2, 15);
    EffectImpactCinderspades() : EffectImpactBurrowbolt(Spade, 0xFF0000) {}
};

// Six eruptions, which crawl across the ground.
struct EffectImpactCrawlyquake : EffectImpactBurrowbolt {
    static constexpr Kind Eruption =
        Kind("CrawlyquakeSheet", 148, 161).frames("0-5", 3).hits(3).foot().fadesOut(0.2, 18);
    EffectImpactCrawlyquake() : EffectImpactBurrowbolt(Eruption, 0xFF0000, 6) { slim = 0.7; }
};

static const Moves here{
    {"Burrowbolt", cast<EffectImpactBurrowbolt>},
    {"Cinderspades", cast<EffectImpactCinderspades>},
    {"Crawlyquake", cast<EffectImpactCrawlyquake>},
};

}  // namespace tamlings::battle
