/*
 * frame() grows the things one by one, behind and before the target in turn, and strikes when they
 * hit. play() meanwhile waits until the last has finished growing, pauses, and clears them away
 * under a flash. The variants change colour and override grow(), which picks picture and place;
 * the timing stays in the base.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Twenty crystals grow round the target's feet; a white flash wipes them away.
struct EffectImpactCrystalknives : Effect {
    static constexpr Kind Crystals[] = {
        Kind("CrystalknivesRockSheet1", 240, 278).frames("0-7", 2).hits(4).foot(0, 20).holds(),
        Kind("CrystalknivesRockSheet2", 240, 177).frames("0-7", 2).hits(4).foot(0, 20).holds(),
        Kind("CrystalknivesRockSheet3", 240, 319).frames("0-7", 2).hits(4).foot(0, 20).holds(),
        Kind("CrystalknivesRockSheet4", 240, 136).frames("0-7", 2).hits(4).foot(0, 20).holds()};
    Hurt hurt;
    Tint flash{stage.front, 0xFFFFFF, 0.3};
    Shake screen;
    Spawns things{20, 3};
    bool grown = false;

    explicit EffectImpactCrystalknives(Shade colour = 0x858EC0) : hurt(colour, 0.2) {}
    // Overrides must put a particle in each call, since play() takes the last one in the list for
    // the last thing grown.
    virtual void grow(Container& layer, double x) {
        // The range must match the four entries of Crystals.
        put(Crystals[whole(0, 3)], layer, x, target.y + 30).mirror(coin());
    }
    Script play() override {
        // The count is tested first, so back() isn't asked of the empty list at the start. Once
        // the count is 0, the last thing has been put.
        co_await until([this] { return !things.left && particles.back()->done; });
        // Stops the constant shaking in frame(), so the stage can rest for half a second before
        // the flash shakes it again.
        grown = true;
        co_await seconds(0.5);
        flash.alpha = 1;
        screen.start(25);
        removeAll();
    }
    void frame() override {
        // Asked for again in each frame and just 2 long, so it dies down soon after the condition
        // fails.
        if (!grown && !particles.empty()) screen.start(2);  // the stage shakes until they are gone
        onHit([&] { hurt.strike(0.8, 10); });
        // The count after the first spawn is 19, which is odd and goes behind; 18 goes in front,
        // and so on.
        if (things.due()) grow(things.left % 2 ? stage.back : stage.front, target.x + real(-150, 150));
    }
};

// Rocks.
struct EffectImpactPharoahsrevenge : EffectImpactCrystalknives {
    // Kinds used in grow() need a hit for the strike and must hold their last picture, or they
    // would be gone before the flash.
    static constexpr Kind Large =
        Kind("PharoahsrevengeRockSheet1", 364, 192).frames("0-4", 2).hits(2).holds().foot(0, 20);
    static constexpr Kind Small =
        Kind("PharoahsrevengeRockSheet2", 200, 148).frames("0-3", 2).hits(2).holds().foot(0, 20);
    EffectImpactPharoahsrevenge() : EffectImpactCrystalknives(0xE2A951) {}
    void grow(Container& layer, double x) override {
        put(coin() ? Large : Small, layer, x, target.y + real(20, 40)).scale(real(0.6, 1));
    }
};

// Cactuses.
struct EffectImpactSaguarostrike : EffectImpactCrystalknives {
    static constexpr Kind Tall =
        Kind("SaguarostrikeSheet1", 202, 199).frames("0-5", 2).hits(2).holds().foot(0, 20);
    static constexpr Kind Wide =
        Kind("SaguarostrikeSheet2", 250, 229).frames("0-5", 2).hits(2).holds().foot(0, 20);
    EffectImpactSaguarostrike() : EffectImpactCrystalknives(0xE2A951) {}
    void grow(Container& layer, double x) override {
        // Only the height is stretched, by up to half, so the cactuses differ in size but keep
        // their width.
        put(coin() ? Tall : Wide, layer, x, target.y + real(10, 30)).mirror(coin()).scaleY = real(1, 1.5);
    }
};

static const Moves here{
    {"Crystalknives", cast<EffectImpactCrystalknives>},
    {"Pharoahsrevenge", cast<EffectImpactPharoahsrevenge>},
    {"Saguarostrike", cast<EffectImpactSaguarostrike>},
};

}  // namespace tamlings::battle
