#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Letters and notes drop onto the target's head, and it dozes off.
struct EffectImpactSleep : Effect {
    static void sink(Particle& p) {  // done: low enough
        if (p.done)
            p.fade(0.2);
        else
            p.alpha = std::min(exact(p.alpha + 0.2), 1.f);
        p.fall();
        p.vy = std::min(p.vy, 20.f);
        p.done = p.y >= p.goal.y;
    }
    static constexpr Kind Letter = Kind("SleepZSheet", 107, 82).unseen().hits().moves(sink);
    static constexpr Kind Note = Kind("SleepNoteSheet", 58, 67).oneOf("0-2").unseen().hits().moves(sink);
    Tint tint{0x0FFFFF, 0.05};
    Spawns sounds{10, 6};

    void frame() override {
        if (sounds.due()) {
            const bool letter = !whole(0, 2);
            Particle& p = put(letter ? Letter : Note, target.outerFront, whole(-50, 50), -target.height - 80);
            p.scale(letter ? real(0.3, 0.6) : real(0.6, 0.9)).goal.y = whole(-119, -90);
            p.fling(0, 2.4, 0.4, whole(2, 5) * sign());
        }
        onHit([&] { tint.alpha = 0.6; });
    }
};

static const Moves here{{"Sleep", cast<EffectImpactSleep>}};

}  // namespace tamlings::battle
