/*
 * The caster grows to scale 1, shoots its beams, and shrinks to its rest scale. play() keeps this
 * order, while frame() fires the beams and answers their hits.
 */
#include "core/console/Console.h"
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Five beams shoot from the caster's nose.
struct EffectImpactNoseglow : Effect {
    static constexpr Kind Laser =
        Kind("NoseglowLaserSheet", 488, 223).frames("0-9", 3).hits(6).corner(-383, -111);
    Blow blow{0xFF0000};
    // The count begins at 0, so the beams wait for play() to start them.
    Spawns beams{0, 21};
    const int evolution = caster.creature ? caster.creature->evolution : 1;

    void shoot() {
        struct Nose {
            float x, y, turned;
        };
        static constexpr Nose noses[] = {{40, -85, 0}, {61, -58, 0}, {52, -194, -25}, {57, -57, 0}};
        // Evolution 3 picks the third entry, {52, -194, -25}; a value outside 1 to 4 takes the
        // first, which keeps the index within the table.
        const Nose& n = noses[evolution >= 1 && evolution <= 4 ? evolution - 1 : 0];
        put(Laser, stage.front, caster.x + n.x * caster.looks, caster.y + n.y)
            .mirror(caster.looks > 0)
            .rotation = -n.turned * caster.looks;
    }
    void begin() override { core::Console::log("caster.tamling.evolution " + std::to_string(evolution)); }
    Script play() override {
        co_await tween(caster, 0.4, {.scaleX = 1, .scaleY = 1}, {.ease = Ease::SineOut});
        // This has to come before the wait on quiet(), or there would be nothing to wait for.
        beams.start(5);
        co_await until([this] { return quiet(); });
        co_await tween(caster, 0.4, {.scaleX = caster.restX, .scaleY = caster.restY}, {.ease = Ease::SineIn});
    }
    void frame() override {
        onHit([&] { blow.strike(); });
        if (beams.due()) shoot();
    }
};

static const Moves here{{"Noseglow", cast<EffectImpactNoseglow>}};

}  // namespace tamlings::battle
