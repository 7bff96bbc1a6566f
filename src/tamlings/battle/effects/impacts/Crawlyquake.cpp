/*
 * A counter walks through a table of places, and each eruption that hits lights the target and
 * shakes it.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Six eruptions crawl across the ground under the target.
struct EffectImpactCrawlyquake : Effect {
    static constexpr Kind Eruption =
        Kind("CrawlyquakeSheet", 148, 161).frames("0-5", 3).hits(3).foot().fadesOut(0.2, 18);
    static constexpr Point places[] = {{100, 0}, {50, 20}, {20, -20}, {-20, 20}, {-50, -20}, {-100, 0}};
    Tint tint{0xFF0000, 0.1};
    Shake shaken{target};
    Spawns eruptions{6, 5};

    void frame() override {
        onHit([&] {
            tint.alpha = 0.8;
            shaken.start(15);
        });
        if (eruptions.due()) {
            // The count runs down from 5 to 0, so the row starts at x = -100 and ends at 100. The
            // table needs as many places as the counter has eruptions.
            const Point at = places[eruptions.left];
            // A negative y lies farther back, so those two eruptions go behind the target.
            put(Eruption, at.y < 0 ? target.back : target.front, at).scaleX = 0.7;
        }
    }
};

static const Moves here{{"Crawlyquake", cast<EffectImpactCrawlyquake>}};

}  // namespace tamlings::battle
