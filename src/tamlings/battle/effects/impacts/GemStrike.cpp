#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Seven stalagmites rise round the target's feet, burst together, and sink back into the ground.
struct EffectImpactGemStrike : Effect {
    // Its window shows what is above the ground. vx moves it.
    static constexpr Kind Stalagmite =
        Kind("GemStrikeSheet1", 488, 258).oneOf("0-9").corner(0, 0).moves([](Particle& p) {
            p.scroll.x = std::clamp(p.scroll.x + p.vx, 30.f, 488.f);
            p.hit = !p.done && p.scroll.x == 30;
            p.done = p.done || p.hit;
            p.dead = p.scroll.x == 488;
        });
    static constexpr Kind Rubble = Kind("GemStrikeSheet2", 91, 54).oneOf("0-4").scenery().through([] {
        return std::vector{Filter::shadow(4, 90, 0x80000000, 3)};
    });
    static constexpr Kind Flying = Kind("GemStrikeSheet2", 91, 54).oneOf("0-4").moves([](Particle& p) {
        p.fall();
        p.vx -= 2;
        p.dead = p.x <= 0;
    });
    Tint tint{0xFF0000, 0.05}, flash{stage.front, 0xFFFFFF, 0.05};
    Shake rumble{{-5, 5}, {0, 4}}, blast{{-2, 2}, {0, 1}}, shaken{target, {-4, 4}, {-4, 4}};
    std::vector<Ref<Particle>> ring;
    std::vector<Ref<const Sheet>> cracked;

    Script play() override {
        for (int i = 0; i < 7; ++i) {
            raise(i);
            co_await frames(i < 6 ? 9 : 8);
        }
        for (auto& stone : ring) {  // one a frame: it takes a while
            cracked.push_back(crack(*stone));
            co_await frames(1);
        }
        co_await frames(18);
        for (size_t i = 0; i < ring.size(); ++i) {
            ring[i]->sheet = cracked[i];
            ring[i]->frame = 0;
        }
        blast.start(16);
        shaken.start(16);
        flash.alpha = 0.5;
        tint.alpha = 1;
        co_await frames(26);
        for (auto& stone : ring) stone->vx = 50;
    }
    // The stone with its cracks, which lie beside it in the sheet, as one picture: two take twice as long to
    // draw in every frame.
    Ref<const Sheet> crack(const Particle& stone) const {
        const Ref<Bitmap> both = stone.sheet->at(stone.frame)->clone();
        both->put(*stone.sheet->at(stone.frame + 1), 0, 0);
        const auto sheet = make<Sheet>(both, Stalagmite.width, Stalagmite.height);
        sheet->at(0)->trim(true);
        return sheet;
    }
    void raise(int i) {
        const double angle = i * 2 * M_PI / 7 - 5;
        Container& place =
            show(std::sin(angle) < 0 ? target.outerBack : target.outerFront, make<Container>());
        place.x = std::cos(angle) * 150;
        place.y = std::sin(angle) * 48 + 15;
        place.rotation = -90 - place.x / 15;
        if (place.y < 15) place.color = {1, 1, 1, 1, -25, -25, -25};
        sortByDepth(*place.parent());
        Particle& stone = *ring.emplace_back(&put(Stalagmite, place, 0, -129));
        stone.frame = (i + 1) % 5 * 2;
        stone.clipped = true;
        stone.scroll = {488, 0, 458, 258};
        stone.vx = -60;
        for (int n = 0; n < 10; ++n) {  // five lie at its foot, five fly
            Particle& p = n < 5 ? put(Rubble, place, whole(-10, 10), 30 * n - 60)
                                : put(Flying, place, 0, whole(-30, 30));
            p.scale(n < 5 ? real(0.8, 1) : real(0.6, 0.9)).rotation = 110 - whole(0, 40);
            p.vx = real(15, 25);
            p.vy = whole(-3, 3);
            p.spin = whole(-10, 0);
        }
        rumble.start(11);
    }
    void frame() override {
        onHit([&] { rumble.start(11); });
    }
};

static const Moves here{{"GemStrike", cast<EffectImpactGemStrike>}};

}  // namespace tamlings::battle
