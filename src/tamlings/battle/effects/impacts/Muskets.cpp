/*
 * One looping particle holds the guns, and its hits set the pace: for each shot, frame() strikes
 * the blow and puts an explosion and two leaves on the target.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Muskets fire nine times from where the caster stands, and leaves fly off the target.
struct EffectImpactMuskets : Effect {
    // Three pictures of three updates make a loop of nine with one shot in it. Eight loops fit
    // before the fade at 72, and the ninth shot falls within the fade.
    static constexpr Kind Guns =
        Kind("MusketsMainSheet", 438, 137).frames("0-2", 3).loops().hits(1).fadesOut(0.2, 72);
    static constexpr Kind Explosion = Kind("MusketsExplosionSheet", 303, 261).frames("0-3", 3);
    // Builds the four kinds of leaf, which differ in nothing but their sheet.
    static constexpr auto leaf = [](const char* sheet) {
        return Kind(sheet, 53, 52).frames("0-3", 3).loops().falls().fadesOut(0.1, 30);
    };
    static constexpr Kind Leaves[] = {leaf("MusketsLeafSheet1"), leaf("MusketsLeafSheet2"),
                                      leaf("MusketsLeafSheet3"), leaf("MusketsLeafSheet4")};
    Blow blow{0xFF0000};

    Script play() override {
        co_await frames(1);
        put(Guns, stage.front, caster.middle()).mirror(way > 0);
    }
    void frame() override {
        onHit([&] {
            blow.strike();
            put(Explosion, stage.front, target.spot());
            // Leaves go up without any sideways speed, so it is the random wave that tells them
            // apart.
            for (int i = 0; i < 2; ++i)
                put(Leaves[whole(0, 3)], stage.front, target.spot())
                    .fling(0, real(-15, -10), 0.8, real(-5, 5))
                    .wave = real(-10, 10);
        });
    }
};

static const Moves here{{"Muskets", cast<EffectImpactMuskets>}};

}  // namespace tamlings::battle
