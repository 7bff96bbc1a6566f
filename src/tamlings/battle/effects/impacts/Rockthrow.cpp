/*
 * begin() throws the one rock, and its hit starts the shake and lets twelve pieces fall. What is
 * left of the shake also drives the tint, so frame() needs no other state.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// The caster throws a rock at the target's head, and pieces tumble down.
struct EffectImpactRockthrow : Effect {
    static constexpr Kind Rock = Kind("RockThrowSheet1", 150, 132).whole().flies(35);
    static constexpr Kind Piece = Kind("RockThrowRockSheet1", 40, 33).falls(0);
    static constexpr Kind Pieces[] = {Piece,
                                      Kind(Piece).of("RockThrowRockSheet2"),
                                      Kind(Piece).of("RockThrowRockSheet3"),
                                      Kind(Piece).of("RockThrowRockSheet4"),
                                      Kind(Piece).of("RockThrowRockSheet5"),
                                      Kind(Piece).of("RockThrowRockSheet6")};
    Tint tint{0xFF0000};
    Shake shaken{target, {-3, 1}, {-3, 2}};

    void begin() override {
        put(Rock, stage.front, caster.middle()).stopAt({target.x, target.y - 0.75f * target.height});
    }
    void frame() override {
        // During the shake the tint takes a new random strength each frame, and so flickers;
        // afterwards it fades from the last one. The hit is handled below, so the flicker starts a
        // frame later.
        if (shaken.left)
            tint.alpha = real(0, 0.8);
        else
            tint.fade(0.1);
        onHit([&] {
            shaken.start(15);
            for (int i = 0; i < 12; ++i) {
                const double side = real(-50, 50);
                // Each of the six sheets is used twice. The speed takes the sign of side, so
                // pieces move outwards: a side of -30 and a draw of 3 give -3.
                put(Pieces[i % 6], stage.front, target.x + side, target.y - target.height + real(-25, 75))
                    .fling(std::copysign(real(0, 4), side), 0, 0.9, whole(3, 7) * sign());
            }
        });
    }
};

static const Moves here{{"Rockthrow", cast<EffectImpactRockthrow>}};

}  // namespace tamlings::battle
