/*
 * Sends in waves at the spawner's beat, and answers a hit with a tint, a shake and two splashes.
 * The base takes its kinds and colour through the constructor, so a variant can swap them and keep
 * frame(). The slime move calls that frame() first and then adds its bubbles.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Three waves crash over the target. With each wave two splashes open on it, one a little later.
struct EffectImpactFinwave : Effect {
    static constexpr Kind Wave =
        Kind("FinwaveWaterSheet", 417, 358).frames("0-6", 2).hits(4).corner(-367, -179);
    static constexpr Kind Splashes[] = {Kind("FinwaveExplosionSheet", 185, 185).frames("0-4", 2, 1),
                                        Kind("FinwaveExplosionSheet", 185, 185).frames("0-4", 2, 3)};
    // splashes carries no length: frame() reads two entries, so an array passed in needs at least
    // two, and must outlive the effect.
    const Kind &wave, *const splashes;
    Tint tint;
    Shake screen;
    Spawns waves{3, 26};

    explicit EffectImpactFinwave(const Kind& wave = Wave, const Kind* splashes = Splashes,
                                 Shade colour = 0x0000FF)
        : wave(wave), splashes(splashes), tint(colour, 0.05) {}
    void frame() override {
        onHit([&] {
            tint.alpha = 1;
            screen.start(20);
            for (int i = 0; i < 2; ++i) put(splashes[i], stage.front, target.spot());
        });
        if (waves.due()) put(wave, target.front, 0, target.y).mirror(way < 0);
    }
};

// Waves of slime, and bubbles round its feet.
struct EffectImpactSerpentslime : EffectImpactFinwave {
    static constexpr Kind Jet = Kind(Wave).of("SerpentslimeWaterSheet");
    // The bubble has a hit of its own, and the base onHit() does not ask for the kind, so bubbles
    // tint, shake and splash just as waves do.
    static constexpr Kind Bubble = Kind("SerpentslimeBubbleSheet", 94, 106).frames("0-9", 2).hits(8).foot();
    static constexpr Kind Bursts[] = {Kind(Splashes[0]).of("SerpentslimeExplosionSheet"),
                                      Kind(Splashes[1]).of("SerpentslimeExplosionSheet")};
    Spawns bubbles{20, 4};

    EffectImpactSerpentslime() : EffectImpactFinwave(Jet, Bursts, 0x00FF00) {}
    void frame() override {
        EffectImpactFinwave::frame();
        if (bubbles.due()) put(Bubble, target.outerFront, real(-150, 150), real(10, 40));
    }
};

static const Moves here{{"Finwave", cast<EffectImpactFinwave>},
                        {"Serpentslime", cast<EffectImpactSerpentslime>}};

}  // namespace tamlings::battle
