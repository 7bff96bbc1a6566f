/*
 * Runs a script for the flower beside a frame() that launches petals from it and bursts them where
 * they hit. The two share petals.left, whose fall to 0 tells play() to fade and remove the flower.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A flower opens over the caster's head, and sends a petal with each step.
struct EffectImpactBlossomblast : Effect {
    static constexpr Kind Flower = Kind("BlossomblastSheet", 231, 198).frames("0-3", 0);
    static constexpr Kind Petal = Kind("BlossomblastPetalSheet", 116, 54).fadesIn(0.1).flies(40);
    static constexpr Kind Explosion =
        Kind("BlossomblastExplosionSheet", 150, 150).grows(0.1).fadesOut(0.05, 0);
    Tint tint{0xCC145E, 0.2};
    Shake shaken{target, {-3, 1}, {-3, 2}};
    Spawns petals{4, 11};

    Script play() override {
        Particle& flower = put(Flower, stage.front, caster.x, caster.y - caster.height);
        co_await until([this] { return !petals.left; });
        co_await fade(flower.alpha, -0.2);
        remove(flower);
    }
    void frame() override {
        onHit([&](Particle& p) {
            tint.alpha = 0.8;
            shaken.startNow(15);
            put(Explosion, stage.front, p.at());
        });
        if (petals.due()) {
            // Relies on the flower being first in particles: play() puts it there before any petal
            // and keeps it until petals.left is 0.
            Particle& flower = *particles.front();
            put(Petal, stage.front, flower.x, flower.y)
                .aim(target.x + real(-50, 50), target.y - real(0, target.height));
            // due() has already counted the petal, so left is 3, 2, 1, 0 and the frame 1, 2, 3, 3;
            // uncapped, the last would be 4, past the end of 0-3.
            flower.frame = std::min(4 - petals.left, 3);
        }
    }
};

static const Moves here{{"Blossomblast", cast<EffectImpactBlossomblast>}};

}  // namespace tamlings::battle
