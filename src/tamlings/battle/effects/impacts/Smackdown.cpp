/*
 * Sets four fists round the target's middle at once and lets their kind move them. A hit leaves a
 * bubble and colours the target, while play sleeps until fists and bubbles are all gone, then sets
 * off flash and shake.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Four fists round the target punch it four times each; at last everything shakes.
struct EffectImpactSmackdown : Effect {
    static constexpr Kind Fist = Kind("SmackdownFistSheet", 109, 74).rightEnd().moves([](Particle& p) {
        if (p.age % 3) return;  // done: stretched out; phase: punches so far
        p.done = !p.done;
        // The fist at rotation 90 jumps 100 up from its home, then back.
        const double angle = p.rotation * M_PI / 180, out = p.done ? 100 : 0;
        p.x = p.home.x - std::cos(angle) * out;
        p.y = p.home.y - std::sin(angle) * out;
        p.hit = p.done;
        // The phase grows only on the way out, so the fourth stretch ends the fist.
        p.dead = p.done && ++p.phase == 4;
    });
    static constexpr Kind Bubble = Kind("SmackdownBubbleSheet", 157, 177).grows(0.1).lives(4);
    Blow blow{{0xFF0000, 0x880000}, 0.05, 0xFFFFFF, 0.3};

    Script play() override {
        const Point at = target.middle();
        const float dx = target.width / 4, dy = target.height / 4;
        for (const Point side : {Point{-dx, 0}, {0, -dy}, {dx, 0}, {0, dy}}) {
            Particle& fist = put(Fist, stage.front, at + side);
            // The list holds 1 to 4 fists here, giving 0, 90, 180 and 270 degrees. Waiting inside
            // this loop would let bubbles into the count.
            fist.rotation = 90.f * int(particles.size() - 1);
            fist.done = coin();
        }
        co_await until([this] { return particles.empty(); });
        blow.flash.alpha = 1;
        blow.screen.start(20);
    }
    void frame() override {
        onHit([&](Particle& p) {
            put(Bubble, stage.front, p.home).scale(0.6);
            blow.strike({.colour = 0.8, .light = 0, .screen = 0});
        });
    }
};

static const Moves here{{"Smackdown", cast<EffectImpactSmackdown>}};

}  // namespace tamlings::battle
