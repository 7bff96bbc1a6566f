/*
 * Keeps one heart on the stage from the moment the effect is built, and uses its frame as the
 * count of strikes. frame() sweeps the arrows and calls strike(), which cracks and shakes the
 * heart twice and then swaps it for two falling halves.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Three arrows fly at a heart over the target, until it breaks in two.
struct EffectImpactBowstrike : Effect {
    static constexpr Kind Heart = Kind("BowstrikeHeartSheet", 221, 210).frames("0-2", 0).fadesIn(0.2);
    static constexpr Kind Arrow =
        Kind("BowstrikeProjectileSheet", 455, 180).frames("0-2", 2).loops().rightEnd().flies(70);
    static constexpr Kind Explosion = Kind("BowstrikeExplosionSheet", 259, 259).frames("0-4", 2);
    // Moving on odd ages alone lets the halves fall and fade at half speed.
    static void tumble(Particle& p) {
        if (p.age % 2 == 0) return;
        p.fall();
        p.fade(0.05);
    }
    static constexpr Kind Halves[] = {Kind("BowstrikeHeartSheet", 221, 210).frames("3", 0).moves(tumble),
                                      Kind("BowstrikeHeartSheet", 221, 210).frames("4", 0).moves(tumble)};
    Hurt hurt{0xFF0000, 0.1};
    Tint flash{stage.front, 0xFF0000, 0.4};
    Spawns arrows{3, 16};
    Countdown trembling;
    // Must stay declared before heart, whose initializer reads it.
    const Point place{target.x, target.middle().y};
    Ref<Particle> heart = &put(Heart, stage.front, place);

    void strike() {
        flash.alpha = 1;
        put(Explosion, stage.front, place);
        // The frame goes from 0 to 1 to 2 with the first two strikes; the third finds it at 2 and
        // breaks the heart.
        if (heart->frame < 2) {
            ++heart->frame;
            return trembling.start(10);
        }
        heart->dead = true;
        hurt.strike(1, 20);
        for (int i = 0; i < 2; ++i) {
            const int turn = i ? 5 : -5;
            put(Halves[i], stage.front, place).fling(turn, 10, 2, turn);
        }
    }
    void frame() override {
        if (trembling.left) {
            // The last step returns true and sets the heart back exactly on place.
            const bool rest = trembling.step();
            heart->x = place.x + float(rest ? 0 : whole(-10, 9));
            heart->y = place.y + float(rest ? 0 : whole(-6, 5));
        }
        bool struck = false;
        sweep([&](Particle& p) { struck = struck || (p.dead && p.is(Arrow)); });
        if (struck) strike();
        // For a caster 120 high, left is 2, 1, 0 and the arrows start 120, 60 and 0 above
        // caster.y.
        if (arrows.due())
            put(Arrow, stage.front, -way * stage.width / 2, caster.y - caster.height / 2 * arrows.left)
                .aim(place);
    }
};

static const Moves here{{"Bowstrike", cast<EffectImpactBowstrike>}};

}  // namespace tamlings::battle
