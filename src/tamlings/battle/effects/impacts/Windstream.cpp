/*
 * Sends two halves of a whirl up the target, one before and one behind it, and strikes at each
 * turn. rise() moves both halves in step, and frame() answers their hits. The tongues use the same
 * code with other kinds and colours, passed through the constructor.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A stream of wind winds up round the target, faster and faster.
struct EffectImpactWindstream : Effect {
    static void rise(Particle& p) {
        // A picture lasts 3 frames, then 2, then 1. The parts join without a jump: age 47 gives
        // 15, 48 gives 16; 67 gives 25, 68 gives 26.
        const int age = p.age, steps = age < 48 ? age / 3 : age < 68 ? (age - 16) / 2 : age - 42;
        p.y -= 5;
        // Must come before the picture is changed: it catches the step from 1 to 2, so a turn hits
        // once, at ages 6, 21, 36, 50, 60 and 69.
        p.hit = steps % 5 == 2 && p.frame == 1;
        p.frame = steps % 5;
    }
    static const Kind Front, Back;
    // References, so the kinds passed in must outlive the effect; static ones do.
    const Kind &front, &back;
    Hurt hurt;

    explicit EffectImpactWindstream(const Kind& front = Front, const Kind& back = Back,
                                    Shade colour = 0xFF99CC)
        : front(front), back(back), hurt(colour) {}
    void begin() override {
        put(front, target.front, 0, 30).scaleX = 2;
        put(back, target.back, 0, 30).scaleX = 2;
    }
    void frame() override {
        onHit([&] { hurt.strike(0.6, 25); });
    }
};
constexpr Kind EffectImpactWindstream::Front =
    Kind("WindstreamFrontSheet", 247, 91).frames("0-4", 0).moves(rise).lives(72);
constexpr Kind EffectImpactWindstream::Back = Kind(Front).of("WindstreamBackSheet");

// Tongues instead of wind.
struct EffectImpactTonguetornado : EffectImpactWindstream {
    static constexpr Kind Before =
        Kind("TonguetornadoFrontSheet", 247, 91).frames("0-4", 0).moves(rise).lives(72);
    static constexpr Kind Behind = Kind(Before).of("TonguetornadoBackSheet");
    EffectImpactTonguetornado() : EffectImpactWindstream(Before, Behind, {0x0000FF, 0xCC6666}) {}
};

static const Moves here{{"Tonguetornado", cast<EffectImpactTonguetornado>},
                        {"Windstream", cast<EffectImpactWindstream>}};

}  // namespace tamlings::battle
