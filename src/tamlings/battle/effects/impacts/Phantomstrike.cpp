/*
 * Two phantoms pulse before and behind the target while play() darkens the stage and fades out the
 * caster. When the particles are gone, the night lifts. The front phantom's hits hurt the target
 * and draw blood in frame().
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// It gets dark, the caster is gone, and a phantom strikes three times.
struct EffectImpactPhantomstrike : Effect {
    static constexpr Frames pulse = "0-2,1-0,1-2,1-0,1-2,1-0";
    static constexpr Kind Front = Kind("PhantomstrikeFrontSheet", 366, 511).frames(pulse, 3).hits("2,6,10");
    // It shares the front's pulse but has no hits, so a strike isn't counted twice.
    static constexpr Kind Back = Kind("PhantomstrikeBackSheet", 421, 374).frames(pulse, 3);
    static constexpr Kind Blood = Kind("PhantomstrikeBloodSheet", 37, 40).frames("0-2", 3).fadesOut(0.2, 44);
    Hurt hurt{0xBD1D2C};
    Tint night{stage.back, 0x000000};

    Script play() override {
        put(Front, stage.front, target.x - 50 * way, target.y - target.height / 2 + 50).mirror(way > 0);
        put(Back, stage.back, target.x, target.y - target.height / 2 - 100).mirror(way > 0);
        // At 0.1 a frame the night is full after ten frames, while a caster at full alpha is gone
        // after five.
        while (night.alpha < 1) {
            co_await frames(1);
            night.alpha = exact(night.alpha + 0.1);
            // A caster that is its own target has to stay visible.
            if (caster != target) caster.container.alpha = exact(caster.container.alpha - 0.2);
        }
        co_await until([this] { return particles.empty(); });
        co_await fade(night.alpha, -0.3);
    }
    void frame() override {
        onHit([&] {
            hurt.strike();
            for (int i = 0; i < 2; ++i) {
                Particle& drop = put(Blood, target.masked, target.opaque());
                drop.rotation = real(0, 360);
                // Adds 0 to 9 to the kind's 44, so the drops don't all fade at once.
                drop.fadeAfter += whole(0, 9);
            }
        });
    }
};

static const Moves here{{"Phantomstrike", cast<EffectImpactPhantomstrike>}};

}  // namespace tamlings::battle
