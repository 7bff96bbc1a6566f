#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A flurry of leaves: half of them fall from above, half are tossed up from the ground.
struct EffectImpactLeafbash : Effect {
    static constexpr Kind Falling =
        Kind("LeafbashSheet", 59, 57).oneOf("0-13").fadesIn(0.2).moves([](Particle& p) {
            p.x += float(3 * std::sin(0.2 * (p.age - 1)));
            p.y += 8;
            p.rotation += p.spin;
            p.hit = p.y > -100;
            if (p.hit) p.fade(0.2);
        });
    static constexpr Kind Tossed =
        Kind("LeafbashSheet", 59, 57).oneOf("0-13").fadesIn(0.2).moves([](Particle& p) {
            p.fall();
            p.hit = p.y > 0 && p.vy > 0;
            if (p.hit) p.fade(0.2);
        });
    Tint tint{0x00FF00, 0.1};
    Shake shaken{target};
    Spawns pairs{23, 2};

    void blow(const Kind& kind, double y) {
        put(kind, coin() ? target.front : target.back, real(-100, 100), y)
            .fling(real(-5, 5), real(-15, -10), 0.8, whole(3, 9) * sign())
            .rotation = whole(0, 359);
    }
    void frame() override {
        onHit([&] {
            tint.alpha = 0.6;
            shaken.start(10);
        });
        if (pairs.due()) {
            blow(Falling, -target.height - 100);
            blow(Tossed, 0);
        }
    }
};

static const Moves here{{"Leafbash", cast<EffectImpactLeafbash>}};

}  // namespace tamlings::battle
