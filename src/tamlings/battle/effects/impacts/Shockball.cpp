#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Four balls circle the target. Whenever one comes to the front, lightning strikes.
struct EffectImpactShockball : Effect {
    static void circle(Particle& p, double by) {  // done: is in front of the target
        p.phase += by;
        p.x = 150 * std::sin(p.phase);
        p.y = p.home.y + 75 * std::cos(p.phase);
        const bool front = p.y >= p.home.y;
        p.hit = front != p.done;
        p.done = front;
    }
    static constexpr Kind Ball =
        Kind("ShockballBallSheet", 50, 49).fadesIn(0.2).fadesOut(0.1, 61).moves([](Particle& p) {
            p.rotation -= 5;
            circle(p, 0.2);
        });
    static constexpr Kind Lightning = Kind("ShockballLightningSheet", 436, 281).frames("0-6", 2);
    Shape& light = bands(0x0000CC);
    Shake shaken{target};

    void begin() override {
        for (int i = 0; i < 4; ++i) {
            Particle& ball = put(Ball, target.back, 0, -target.height / 2);
            ball.phase = i * M_PI / 2;
            circle(ball, 0.1);
            if (ball.done) target.front.add(Ref(&ball));
        }
    }
    void frame() override {
        light.y -= std::trunc(target.height / 20);
        sweep([&](Particle& p) {
            if (!p.hit || p.dead) return;
            (p.done ? target.front : target.back).add(Ref(&p));
            if (!p.done) return;
            put(Lightning, target.outerFront, 0, -target.height / 2).rotation = real(0, 360);
            shaken.start(20);
        });
    }
};

static const Moves here{{"Shockball", cast<EffectImpactShockball>}};

}  // namespace tamlings::battle
