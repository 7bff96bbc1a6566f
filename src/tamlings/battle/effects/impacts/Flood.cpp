/*
 * Raises a container with a box of colour and a row of waves over the target, keeps it bobbing,
 * then lowers it again. play() builds and moves the water, while frame() adds pulses and bubbles
 * only as long as the flooded countdown, started by play(), is running. The second effect changes
 * the details and puts its waves out of step.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// The whole stage is flooded until the target is under water. It drains when the last bubble has gone.
struct EffectImpactFlood : Effect {
    static constexpr Kind Wave = Kind("FloodSheet", 464, 40).frames("0-1", 7).loops().leftEnd().scenery();
    static constexpr Kind Bubble = Kind("FloodBubbleSheet", 18, 18).fadesOut(0.025, 0).moves([](Particle& p) {
        p.x += p.vx;
        p.vx *= 0.9;
        p.y -= 2;
    });
    struct Details {
        const Kind& wave = Wave;
        Shade colour = {0x118899, 0x58E7AE};
        float depth = 0;        // how far below the waves the body of water begins
        float thickness = 0.6;  // its alpha
    };
    const Details its;
    Tint pulse{{0xFFFFFF, 0x000000}, 0.1};
    Container& water = show(stage.front, make<Container>());
    Shake shaken{target};
    int shakes = 0;  // how long the target shakes with each pulse, in frames
    Countdown flooded;
    Spawns pulses{-1, 11}, bubbles{-1, 0};

    explicit EffectImpactFlood(const Details& details) : its(details) {}
    // Six tweens of 0.6 seconds move the surface between 40 and 60 above top, starting with 40.
    // play() does not wait for them.
    Script bob(float top) {
        for (int i = 0; i < 6; ++i)
            co_await tween(water, 0.6, {.y = top - (i % 2 ? 60 : 40)},
                           {.ease = i ? Ease::SineInOut : Ease::QuadInOut});
    }
    Script play() override {
        // The water ends 60 above the target's head: with top = -200, deep is 260 and the
        // container rises to y = -260.
        const float top = target.y - target.height, deep = 60 - top;
        const float wide = stage.width + 4 * float(its.wave.width);  // a window may grow
        const auto body = water.add(
            make<Box>(wide, deep, Color::rgb(dark ? its.colour.dark : its.colour.normal, its.thickness)));
        body->x = -wide / 2;
        body->y = its.depth;
        // The waves start at the left edge of the box, one picture width apart, until they span
        // it.
        for (float x = -wide / 2; x < wide / 2; x += float(its.wave.width))
            put(its.wave, water, x).alpha = 0.9;

        co_await tween(water, 0.8, {.y = -deep});
        flooded.start(60);
        Script bobbing = bob(top);
        co_await until([this] { return quiet(); });
        // The script is stopped first so that it starts no further tween, then the tween under way
        // is stopped; otherwise it would pull at y while the water drains.
        bobbing.stop();
        stopTweens(&water);
        co_await tween(water, 0.8, {.y = 0}, {.ease = Ease::QuadIn});
    }
    void frame() override {
        if (flooded.left) {
            if (pulses.due()) {
                pulse.alpha = 0.6;
                shaken.startNow(shakes);
            }
            if (bubbles.due()) {
                // The interval is renewed after each bubble, so they come at irregular times.
                bubbles.wait = whole(7, 12);
                Particle& p = put(Bubble, way < 0 ? target.outerBack : target.outerFront,
                                  whole(-3, 3) - 20 * way, -0.75 * target.height);
                p.scale(real(0.4, 1.1)).alpha = 0.7;
                p.vx = -way;
            }
        }
        flooded.step();
    }
};

// Higher waves; the target shakes.
struct EffectImpactSwellsplash : EffectImpactFlood {
    static constexpr Kind Swell =
        Kind("SwellsplashSplashSheet", 655, 219).frames("0-4", 5, 6).loops().leftEnd().scenery();
    EffectImpactSwellsplash()
        : EffectImpactFlood({.wave = Swell, .colour = 0x34C9EB, .depth = 108, .thickness = 0.45}) {
        // No bubbles come up here. Pulses are 11 frames apart and each shakes the target for 15,
        // so a new shake begins before the last one has run out.
        bubbles.left = 0;
        shakes = 15;
    }
    Script play() override {
        // This relies on the base play() running up to its first co_await within the call, by
        // which time it has put the waves into particles.
        Script flood = EffectImpactFlood::play();
        for (size_t i = 0; i < particles.size(); ++i) particles[i]->frame = int(i % 5);  // out of step
        return flood;
    }
};

static const Moves here{{"Swellsplash", cast<EffectImpactSwellsplash>}, {"Flood", cast<EffectImpactFlood>}};

}  // namespace tamlings::battle
