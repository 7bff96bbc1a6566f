#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Ten tall slashes rise, on the target and beside it by turns.
struct EffectImpactSlowslash : Effect {
    static constexpr Kind Tall =
        Kind("SlowslashTopSheet", 143, 610).frames("0-6", 3).hits(5).fadesOut(0.1, 21).foot();
    static constexpr Kind Wide =
        Kind("SlowslashBottomSheet", 293, 354).frames("0-4", 3).hits(3).fadesOut(0.1, 15).foot();
    Hurt hurt{{0x00FF00, 0x003300}};
    Shake screen;
    Spawns slashes{10, 3};

    void frame() override {
        onHit([&] {
            hurt.strike();
            screen.start(20);
        });
        if (!slashes.due()) return;
        if (slashes.left % 2 == 0)
            put(Tall, stage.front, target.spot());
        else
            put(Wide, stage.front, target.x + real(-200, 200), target.y + real(0, 50));
    }
};

static const Moves here{{"Slowslash", cast<EffectImpactSlowslash>}};

}  // namespace tamlings::battle
