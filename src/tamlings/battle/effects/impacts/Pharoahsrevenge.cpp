/*
 * frame() raises the rocks, keeps the screen trembling and answers hits. Meanwhile play() waits
 * for the last rock to be done, then flashes white, shakes the screen harder and clears the stage.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Rocks burst out of the ground round the target, until a white flash takes them all.
struct EffectImpactPharoahsrevenge : Effect {
    static constexpr Kind Large =
        Kind("PharoahsrevengeRockSheet1", 364, 192).frames("0-4", 2).hits(2).holds().foot(0, 20);
    static constexpr Kind Small =
        Kind("PharoahsrevengeRockSheet2", 200, 148).frames("0-3", 2).hits(2).holds().foot(0, 20);
    Tint tint{0xE2A951, 0.2}, flash{stage.front, 0xFFFFFF, 0.3};
    Shake screen, shaken{target};
    Spawns rocks{20, 3};
    bool trembles = true;

    Script play() override {
        co_await until([this] {
            // Both halves are needed: all_of() is true for an empty list, so without the count the
            // wait would end before the first rock.
            return !rocks.left &&
                   std::all_of(particles.begin(), particles.end(), [](auto& p) { return p->done; });
        });
        trembles = false;
        co_await seconds(0.5);
        // The flash is at its full alpha before the rocks are removed, which covers their sudden
        // end.
        flash.alpha = 1;
        screen.start(25);
        removeAll();
    }
    void frame() override {
        // A short shake, renewed each frame until play() clears the flag.
        if (trembles && !particles.empty()) screen.start(2);
        onHit([&] {
            tint.alpha = 0.8;
            shaken.start(10);
        });
        if (rocks.due())
            put(coin() ? Large : Small, rocks.left % 2 ? stage.back : stage.front, target.x + real(-150, 150),
                target.y + real(20, 40))
                .scale(real(0.6, 1));
    }
};

static const Moves here{{"Pharoahsrevenge", cast<EffectImpactPharoahsrevenge>}};

}  // namespace tamlings::battle
