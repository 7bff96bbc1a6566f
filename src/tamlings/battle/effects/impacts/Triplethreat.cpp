#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Flares up before and behind both fighters. phase: how bright it gets.
static constexpr Kind flare(const char* sheet) {
    return Kind(sheet, 125, 195).frames("0-4*2", 3).hits(5).foot().unseen().moves([](Particle& p) {
        p.alpha = float(std::min(p.phase, 0.2 * p.age) - 0.2 * std::max(p.age - 24, 0));
    });
}

// Twenty flames of four colours.
struct EffectImpactTriplethreat : Effect {
    static constexpr Kind Flames[] = {flare("TriplethreatBlueSheet"), flare("TriplethreatBlackSheet"),
                                      flare("TriplethreatRedSheet"), flare("TriplethreatPurpleSheet")};
    Tint tint{0xFF3300, 0.05};
    Shake shaken{target};
    Spawns flames{20, 3};

    void add(const Kind& kind) {
        put(kind, coin() ? stage.front : stage.back, target.x + real(-150, 151), target.y + real(10, 60))
            .scale(real(0.4, 1.1))
            .mirror(coin())
            .phase = real(0.4, 1.1);
    }
    void frame() override {
        onHit([&] {
            shaken.start(25);
            if (tint.alpha > 0) return;
            static constexpr uint32_t colours[] = {0xFF3300, 0x006666, 0x00CCFF, 0xFF33FF};
            tint.color(colours[whole(0, 3)]);
            tint.alpha = 0.7;
        });
        if (flames.due()) add(Flames[whole(0, 3)]);
    }
};

// Ten white ones; the target bobs and burns.
struct EffectImpactWhitehot : EffectImpactTriplethreat {
    static constexpr Kind Flame = flare("WhitehotFireSheet");
    Spawns white{10, 7};

    EffectImpactWhitehot() { flames.left = 0; }
    Script play() override {
        Shape& fire = tiles("WhitehotFillSheet", target.masked, 2 * target.width, 2 * target.height);
        fire.x = -1.5f * target.width;
        fire.y = -target.height;
        tween(fire, 3, {.x = -0.5f * target.width, .y = -2 * target.height}, {.ease = Ease::Linear});
        tween(fire, 0.3, {.alpha = 0.7}, {.ease = Ease::Linear});
        tween(fire, 0.3, {.alpha = 0}, {.ease = Ease::Linear, .delay = 3});
        co_await tween(target, 0.5, {.y = target.y - 30}, {.repeat = 5, .back = true});
    }
    void frame() override {
        sweep();
        if (!white.due()) return;
        add(Flame);
        particles.back()->color = {1, 1, 1, 1, 150, 150, 150};
    }
};

static const Moves here{{"Triplethreat", cast<EffectImpactTriplethreat>},
                        {"Whitehot", cast<EffectImpactWhitehot>}};

}  // namespace tamlings::battle
