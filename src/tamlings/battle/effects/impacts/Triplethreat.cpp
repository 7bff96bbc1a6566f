/*
 * Three effects share one way of making flames: flare() builds a kind whose alpha follows its age,
 * and add() places it at random round the target with its own size and brightness. The effects
 * differ in when they spawn flames, what a hit does, and what else is shown.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Flames flare up before and behind both fighters.
struct Flares : Effect {
    static constexpr Kind flare(const char* sheet, int width = 125, int height = 195) {
        return Kind(sheet, width, height).frames("0-4*2", 3).foot().unseen().moves([](Particle& p) {
            // Rises by 0.2 a step up to phase, holds, and sinks by 0.2 a step after age 24. With
            // phase 0.7 it is 0.4 at age 2, 0.7 from age 4, 0.3 at age 26, and below 0 at age 28.
            p.alpha = float(std::min(p.phase, 0.2 * p.age) - 0.2 * std::max(p.age - 24, 0));
        });
    }
    Particle& add(const Kind& kind) {
        Particle& p =
            put(kind, coin() ? stage.front : stage.back, target.x + real(-150, 151), target.y + real(10, 60));
        p.scale(real(0.4, 1.1)).mirror(coin()).phase = real(0.4, 1.1);  // phase: its greatest alpha
        return p;
    }
};

// Twenty flames, in four colours.
struct EffectImpactTriplethreat : Flares {
    static constexpr Kind Flames[] = {
        flare("TriplethreatBlueSheet").hits(5), flare("TriplethreatBlackSheet").hits(5),
        flare("TriplethreatRedSheet").hits(5), flare("TriplethreatPurpleSheet").hits(5)};
    Tint tint{0xFF3300, 0.05};
    Shake shaken{target};
    Spawns flames{20, 3};

    void frame() override {
        onHit([&] {
            shaken.start(25);
            // While the tint still glows from an earlier hit it keeps its colour; a new one is
            // drawn only once it has faded out. The shake is started by each hit.
            if (tint.alpha > 0) return;
            static constexpr uint32_t colours[] = {0xFF3300, 0x006666, 0x00CCFF, 0xFF33FF};
            tint.color(colours[whole(0, 3)]);
            tint.alpha = 0.7;
        });
        if (flames.due()) add(Flames[whole(0, 3)]);
    }
};

// Ten white flames; the target bobs and burns.
struct EffectImpactWhitehot : Flares {
    static constexpr Kind Flame = flare("WhitehotFireSheet");
    Spawns flames{10, 7};

    Script play() override {
        Shape& fire = tiles("WhitehotFillSheet", target.masked, 2 * target.width, 2 * target.height);
        // The fill is twice the target's size and slides one width sideways and one height up. It
        // covers -1.5 to 0.5 widths at first and -0.5 to 1.5 at last, so the target's own width
        // stays covered throughout.
        fire.x = -1.5f * target.width;
        fire.y = -target.height;
        tween(fire, 3, {.x = -0.5f * target.width, .y = -2 * target.height}, {.ease = Ease::Linear});
        tween(fire, 0.3, {.alpha = 0.7}, {.ease = Ease::Linear});
        // The delay equals the length of the slide, so the fire fades only when that is over.
        tween(fire, 0.3, {.alpha = 0}, {.ease = Ease::Linear, .delay = 3});
        co_await tween(target, 0.5, {.y = target.y - 30}, {.repeat = 5, .back = true});
    }
    void frame() override {
        sweep();
        if (flames.due()) add(Flame).color = {1, 1, 1, 1, 150, 150, 150};
    }
};

// Ten flames, which strike twice, over a glow on the ground.
struct EffectImpactFlickeringFlames : Flares {
    static constexpr Kind Glow = Kind("FlickeringFlamesBottomSheet", 291, 109).fadesIn(0.2).fadesOut(0.2, 74);
    // The frames 0-4 run twice, so places 3 and 8 both show frame 3, once in each pass.
    static constexpr Kind Flame = flare("FlickeringFlamesFireSheet", 208, 325).hits("3,8");
    Blow blow{0x61D7EB};
    Spawns flames{10, 2};

    void begin() override { put(Glow, stage.back, target.feet()); }
    void frame() override {
        onHit([&] { blow.strike({.colour = 0.8, .light = 0.8, .screen = 0}); });
        if (flames.due()) add(Flame);
    }
};

static const Moves here{
    {"Triplethreat", cast<EffectImpactTriplethreat>},
    {"Whitehot", cast<EffectImpactWhitehot>},
    {"FlickeringFlames", cast<EffectImpactFlickeringFlames>},
};

}  // namespace tamlings::battle
