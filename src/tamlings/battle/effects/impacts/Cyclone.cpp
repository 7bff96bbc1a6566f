/*
 * whirl() puts three particles a third of a turn apart, run() steers each one by its age, and
 * frame() sorts them behind or before the target as they circle. The variants swap the picture,
 * add shaking or colour, or put off the start. One of them mixes in a particle of another kind, so
 * frame() has to tell them apart.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Three whirlwinds run round the target, and light it up when they pass its side.
struct EffectImpactCyclone : Effect {
    // Turns 8 degrees a frame. The distance swings between 45 and 135, but is 90 at age 1: phase 0
    // begins at (90, 0), and phase 120 at about (90, -78). The alpha must start at 0, as whirl()
    // sets it: nine steps raise it to 0.9, and the last ten frames of its life lower it again.
    static void run(Particle& p) {  // phase: the angle at which it began
        const double rad = M_PI / 180, turned = p.phase + 8 * (p.age - 1);
        const double far = p.age == 1 ? 90 : 90 + 45 * std::cos((turned + p.phase) * rad);
        p.x = far * std::cos((turned + 5 * p.phase) * rad);
        p.y = far * std::sin((turned + p.phase) * rad);
        if (p.age < 10) p.alpha = exact(p.alpha + 0.1);
        if (p.age > p.kind.life - 10) p.alpha = exact(p.alpha - 0.1);
    }
    static constexpr Kind Tornado =
        Kind("TornadoSheet", 180, 180).frames("0-3", 1).loops().foot(0, 5).moves(run).lives(90);
    Tint light{0xFFFFFF, 0.1};

    void whirl(const Kind& tornado, double size = 1) {
        for (int i = 0; i < 3; ++i) {
            Particle& p = put(tornado, target.outerFront).scale(size);
            p.phase = 120 * i;
            p.alpha = 0;
            if (!tornado.again) p.frame = whole(0, 3);  // the others begin with pictures of their rise
        }
    }
    void begin() override { whirl(Tornado); }
    void frame() override {
        sweep([&](Particle& p) {
            // Other particles, such as the tooth, have no place in the circle, and their death
            // must not end the effect.
            if (p.kind.move != run) return;
            target.around(p.y).add(Ref(&p));
            // Near y = 0 the whirlwind is level with the target and so beside it.
            if (std::abs(p.y) < 4) light.alpha = 0.7;
            // The last whirlwind visited decides. That works because the three are put together
            // and have the same life.
            over = p.dead;
        });
        // After the sweep, since it has changed both the positions and the layers.
        sortByDepth(target.outerBack);
        sortByDepth(target.outerFront);
    }
};

// Larger whirlwinds, which shake the target three times.
struct EffectImpactMaulingwinds : EffectImpactCyclone {
    static constexpr Kind Large =
        Kind("MaulingwindsSheet", 266, 266).frames("0-7", 1).loops(6).foot(0, 5).moves(run).lives(90);
    Shake shaken{target};
    Spawns gusts{3, 20, 10};

    void begin() override { whirl(Large); }
    void frame() override {
        // Still needed: the base moves the whirlwinds and sorts them.
        EffectImpactCyclone::frame();
        if (gusts.due()) shaken.start(15);
    }
};

// The same with muck.
struct EffectImpactCycloneofcrud : EffectImpactMaulingwinds {
    static constexpr Kind Muck =
        Kind("CycloneofcrudSheet", 266, 266).frames("0-7", 1).loops(6).foot(0, 5).moves(run).lives(90);

    void begin() override {
        light.color(0x4DA240);
        whirl(Muck);
    }
};

// A tooth flies at the target, ever faster; the whirlwinds begin where it strikes.
struct EffectImpactTuskyterror : EffectImpactCyclone {
    static constexpr Kind Tooth = Kind("TuskyterrorToothSheet", 620, 189)
                                      .frames("0-2", 3)
                                      .loops()
                                      .fadesIn(0.2)
                                      .corner(-520, -94)
                                      .moves([](Particle& p) {
                                          // The tooth dies on arrival, which is what play() waits
                                          // for. Its speed grows by a tenth each frame: 20, 22,
                                          // 24.2.
                                          p.dead = p.fly(p.vx);
                                          p.vx *= 1.1;
                                      });
    static constexpr Kind Small =
        Kind("TuskyterrorTornadoSheet", 180, 180).frames("0-3", 1).loops().foot(0, 5).moves(run).lives(50);
    Blow blow{0xFF0000, 0.3, 0xFFFFFF, 0.5};

    // Empty on purpose: the base would start the whirlwinds at once, before the tooth has struck.
    void begin() override {}
    Script play() override {
        Particle& tooth = swoop(Tooth).mirror(way < 0);
        tooth.vx = 20;
        co_await gone(tooth);
        whirl(Small, 0.6);
        blow.strike({.colour = 0.8, .light = 0.8, .screen = 15, .target = 20});
    }
};

static const Moves here{
    {"Cyclone", cast<EffectImpactCyclone>},
    {"Cycloneofcrud", cast<EffectImpactCycloneofcrud>},
    {"Maulingwinds", cast<EffectImpactMaulingwinds>},
    {"Tuskyterror", cast<EffectImpactTuskyterror>},
};

}  // namespace tamlings::battle
