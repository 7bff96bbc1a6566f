#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Five bolts of lightning strike the target.
struct EffectImpactVoltage : Effect {
    static constexpr Kind Bolt = Kind("VoltageSheet1", 294, 846).frames("0,1*2", 3).corner(-147, 0);
    static constexpr Kind Spark = Kind("VoltageSparkSheet", 333, 287).frames("0-3,4*2", 2);
    Tint tint{0xFFFFFF}, flash{stage.front, 0xFFFFFF, 0.5};
    Shake screen{{-5, 5}, {0, 5}};
    Spawns bolts{5, 3};

    void add(const Kind& kind, double y, double slim, double high) {
        Particle& p = put(kind, stage.front, target.x + real(-60, 60), y).mirror(coin());
        p.scaleX *= real(slim, slim + 0.5);
        p.scaleY = real(high, high + 0.5);
        p.rotation = real(-30, 30);
    }
    void begin() override { tint.blinks(0.6); }
    void frame() override {
        sweep([&](Particle&) { tint.blink(); });
        if (bolts.due()) {
            // The layer grows with each bolt: from its upper edge the last ones would not reach the ground.
            add(Bolt, -stage.height - 50, 0.3, 0.7);
            add(Spark, target.y - real(20, 25), 0.5, 0.5);
            flash.alpha = 0.8;
            screen.startNow(15);
        }
    }
};

static const Moves here{{"Voltage", cast<EffectImpactVoltage>}};

}  // namespace tamlings::battle
