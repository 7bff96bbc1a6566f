/*
 * The script plays the cloud to its end, hides the target and fades it back in, while frame()
 * answers the cloud's hits with a blink and a shake.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A cloud billows under the target and pulses; when it ends, the target is gone for a moment.
struct EffectImpactRapidpuffs : Effect {
    // The list has 8 + 9 * 2 = 26 entries, counted from 0. So nine hits fall on the start of a 6-7
    // pair, and the last, 26, comes as the cloud ends.
    static constexpr Kind Cloud = Kind("RapidpuffsCloudSheet", 278, 389)
                                      .frames("0-7,6-7,6-7,6-7,6-7,6-7,6-7,6-7,6-7,6-7", 3)
                                      .hits("8,10,12,14,16,18,20,22,24,26")
                                      .foot(0, 30);
    Tint tint{{0xFF0000, 0x450C21}}, flash{stage.front, 0xFFFFFF, 0.4};
    Shake screen, shaken{target};

    Script play() override {
        tint.blinks(1);
        Particle& cloud = put(Cloud, target.front);
        co_await gone(cloud);
        target.container.alpha = 0;
        tint.alpha = 0;
        flash.alpha = 1;
        screen.start(15);
        co_await frames(14);
        co_await fade(target.container.alpha, 0.05);
    }
    void frame() override {
        onHit([&](Particle& p) {
            tint.blink();
            shaken.start(p.dead ? 1 : 15);
        });
    }
};

static const Moves here{{"Rapidpuffs", cast<EffectImpactRapidpuffs>}};

}  // namespace tamlings::battle
