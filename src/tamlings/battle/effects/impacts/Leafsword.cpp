/*
 * begin() puts one sword on the target, and its hit makes frame() flash, shake the screen and add
 * a burst. The tint blinks only while a burst is being swept, so not before the blow.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A sword of leaves comes down on the target, which blinks.
struct EffectImpactLeafsword : Effect {
    static constexpr Kind Sword = Kind("LeafswordSheet", 317, 477).frames("0-5", 2).hits(3);
    static constexpr Kind Burst = Kind("LeafswordExplosionSheet", 170, 170).frames("0-5", 2);
    Tint tint{0xAEEF5C}, flash{stage.front, 0xFFFFFF, 0.5};
    Shake screen{{-5, 5}, {0, 5}};

    void begin() override {
        tint.blinks(1);
        put(Sword, target.front, -way * target.width / 2, -target.height / 2).mirror(target.isPlayer);
    }
    void frame() override {
        sweep([&](Particle& p) {
            // This stands before the hit test because the return there would skip a burst that
            // does not hit.
            if (p.is(Burst)) tint.blink();
            if (!p.hit) return;
            flash.alpha = 0.8;
            screen.startNow(15);
            put(Burst, target.front, 0, -target.height / 2);
        });
    }
};

static const Moves here{{"Leafsword", cast<EffectImpactLeafsword>}};

}  // namespace tamlings::battle
