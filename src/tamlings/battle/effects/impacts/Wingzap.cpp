/*
 * Beats two wings in time, one behind the target and one before it. begin() puts up the pair;
 * frame() adds a blast and an explosion at each beat, and a flash with a screen shake when the
 * front wing is done.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Wings beat three times beside the target, and zap it.
struct EffectImpactWingzap : Effect {
    // Shared by both wings, which keeps them in step. Entries 3, 11 and 19 are picture 3, and 19
    // is the last, so the wings end on a beat.
    static constexpr Frames beats = "0-3,2-0,0,0-3,2-0,0,0-3";
    static constexpr Kind Behind = Kind("WingzapWingBackSheet", 250, 228).frames(beats, 2);
    // The hits are on this wing alone, or each beat would strike twice.
    static constexpr Kind Before = Kind("WingzapWingFrontSheet", 332, 265).frames(beats, 2).hits("3,11,19");
    static constexpr Kind Blast = Kind("WingzapBlastSheet", 332, 226).frames("0-2", 2).corner(-50, -113);
    static constexpr Kind Explosion = Kind("WingzapExplosionSheet", 259, 259).frames("0-4", 2);
    Blow blow{{0xFFFFFF, 0x006600}};

    void begin() override {
        put(Behind, target.back, -50 * way, -target.height / 2 - 50).mirror(way > 0);
        put(Before, target.outerFront, -175 * way, -target.height / 2).mirror(way > 0);
    }
    void frame() override {
        sweep([&](Particle& p) {
            if (p.hit) {
                blow.tint.alpha = 1;
                blow.shaken.start(15);
                put(Blast, target.front, 0, -target.height / 2).scale(0.7).mirror(way > 0).rotation = -30;
                put(Explosion, target.front, 0, -target.height / 2);
            }
            // Other particles die too, so the kind is checked.
            if (p.dead && p.is(Before)) {
                blow.flash.alpha = 1;
                blow.screen.start(20);
            }
        });
    }
};

static const Moves here{{"Wingzap", cast<EffectImpactWingzap>}};

}  // namespace tamlings::battle
