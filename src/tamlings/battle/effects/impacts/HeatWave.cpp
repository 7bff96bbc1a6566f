/*
 * Two courses run side by side: play() colours the stage, and frame() lets puffs rise from the
 * ground. The colour climbs, the tint then pulses for 61 frames, and at last the air turns white
 * and clears.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// The whole stage gets hot, until everything turns white.
struct EffectImpactHeatWave : Effect {
    static constexpr Kind Puff =
        Kind("ImpactHeatwaveSheet2", 70, 67).oneOf("0-2").unseen().fadesOut(0.05, 30).moves([](Particle& p) {
            p.fall();
            // The rise stops when the fading out begins, or the two steps of 0.05 would cancel
            // each other.
            if (p.age <= p.fadeAfter) p.alpha = std::min(exact(p.alpha + 0.05), 0.5f);
        });
    Tint tint{0xFF0000}, air{stage.front, 0xFF0000};
    Spawns puffs{85, 1};

    Script play() override {
        while (tint.alpha < 0.5f) {
            co_await frames(1);
            air.alpha = std::min(exact(air.alpha + 0.02), 0.4f);
            tint.alpha = exact(tint.alpha + 0.02);
        }
        double pulse = -0.025;
        for (int i = 0; i < 61; ++i) {
            co_await frames(1);
            tint.alpha = exact(tint.alpha + pulse);
            // From about 0.5 the tint sinks by 0.025 a frame, and turns whenever it leaves the
            // range 0.2 to 0.5.
            if (tint.alpha > 0.5f || tint.alpha < 0.2f) pulse = -pulse;
        }
        tint.alpha = 0;
        air.color(0xFFFFFF);
        air.alpha = 1;
        // The step itself grows, 0.005, 0.01, 0.015, so the white lingers and then goes quickly,
        // in about 20 frames.
        for (double step = 0.005; air.alpha > 0; step += 0.005) {
            co_await frames(1);
            air.alpha = exact(air.alpha - step);
        }
    }
    void frame() override {
        if (puffs.due()) {
            Particle& puff = atFeet(Puff, 90, 10).scale(real(0.8, 1.3));
            puff.fling(0, real(-3, -1), 0, real(-5, 5)).fadeAfter = whole(30, 44);
        }
    }
};

static const Moves here{{"HeatWave", cast<EffectImpactHeatWave>}};

}  // namespace tamlings::battle
