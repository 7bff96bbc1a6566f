/*
 * The script raises seven stones one after another, keeps them in ring, then bursts them all at
 * once and later sends them down. Each raise builds a container at its place round the target and
 * puts the stone and its rubble in it. A stone reports a hit when it is fully up, and frame
 * answers with a rumble.
 */
#include "tamlings/battle/effects/impacts/Spike.h"

namespace tamlings::battle {

// Seven stalagmites rise round the target's feet, burst together, and sink back into the ground.
struct EffectImpactGemStrike : Effect {
    // Whole, and bursting. They slide up in a frame whose lower edge is the ground.
    static constexpr int height = 458;
    // slide.y runs from 458, hidden, to 0, fully up. At vy -60 it falls to 38 in seven steps, and
    // the eighth is clamped to 0. There done keeps the hit from being reported again while the
    // stone stands. A positive vy later takes it back to 458, where it dies.
    static constexpr Kind Stalagmite = Kind(nullptr, 258, height).oneOf("0-1").foot().moves([](Particle& p) {
        p.slide.y = std::clamp(p.slide.y + p.vy, 0.f, float(height));
        p.hit = !p.done && p.slide.y == 0;
        p.done = p.done || p.hit;
        p.dead = p.slide.y == height;
    });
    static constexpr Kind Rubble = Kind("GemStrikeSheet2", 91, 54).oneOf("0-4").scenery().through([] {
        return std::vector{Filter::shadow(4, 90, 0x80000000, 3)};
    });
    static constexpr Kind Flying = Kind("GemStrikeSheet2", 91, 54).oneOf("0-4").falls(0);
    Tint tint{0xFF0000, 0.05}, flash{stage.front, 0xFFFFFF, 0.05};
    Shake rumble{{-5, 5}, {0, 4}}, blast{{-2, 2}, {0, 1}}, shaken{target, {-4, 4}, {-4, 4}};
    std::vector<Ref<Particle>> ring;

    Script play() override {
        for (int i = 0; i < 7; ++i) {
            raise(i);
            co_await frames(i < 6 ? 9 : 8);
        }
        co_await frames(25);
        for (auto& stone : ring) ++stone->frame;
        blast.start(16);
        shaken.start(16);
        flash.alpha = 0.5;
        tint.alpha = 1;
        co_await frames(26);
        for (auto& stone : ring) stone->vy = 50;
    }
    void raise(int i) {
        const double angle = i * 2 * M_PI / 7 - 5;
        // A negative sine is the far side, behind the target. For i = 0 the angle is -5 radians,
        // so x is about 43 and y about 61, in front.
        Container& place =
            show(std::sin(angle) < 0 ? target.outerBack : target.outerFront, make<Container>());
        place.x = std::cos(angle) * 150;
        place.y = std::sin(angle) * 48 + 15;
        place.rotation = -place.x / 15;
        if (place.y < 15) place.color = {1, 1, 1, 1, -25, -25, -25};
        sortByDepth(*place.parent());
        Particle& stone = *ring.emplace_back(&put(Stalagmite, place));
        stone.pictures = spikePictures(Stalagmite, *picture("GemStrikeSheet1"), (i + 1) % 5);
        stone.frame = 0;
        // This is also the value at which a stone dies, so vy must be negative before its first
        // move.
        stone.slide.y = height;
        stone.vy = -60;
        for (int n = 0; n < 5; ++n)
            put(Rubble, place, 30 * n - 60, whole(-10, 10)).scale(real(0.8, 1)).rotation = 20 - whole(0, 40);
        for (int n = 0; n < 5; ++n)
            put(Flying, place, whole(-30, 30))
                .scale(real(0.6, 0.9))
                .fling(whole(-3, 3), -real(15, 25), 2, whole(-10, 0))
                .rotation = 20 - whole(0, 40);
        rumble.start(11);
    }
    void frame() override {
        onHit([&] { rumble.start(11); });
    }
};

static const Moves here{{"GemStrike", cast<EffectImpactGemStrike>}};

}  // namespace tamlings::battle
