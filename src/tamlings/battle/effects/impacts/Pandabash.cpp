/*
 * Stalks start above the stage and fly to spots round the target, where land() first moves them
 * and then fades them. Their landing counts as the hit that throws up dirt. Quartzquake runs the
 * same course with its own kinds and colour, and changes the stalk's turn.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Bamboo shoots down slantwise from above the stage, and sticks in the ground round the target.
struct EffectImpactPandabash : Effect {
    static void land(Particle& p, double fades) {
        // This relies on y being exactly the goal's when the flight ends; a near miss would keep
        // the stalk flying.
        if (p.y == p.goal.y) return p.fade(fades);  // stuck in the ground
        // The result of fly() becomes the hit, which onHit() in frame() picks up.
        p.hit = p.fly(70);
    }
    static constexpr Kind Bamboo =
        Kind("PandabashBambooSheet", 426, 38).rightEnd().moves([](Particle& p) { land(p, 0.05); });
    static constexpr Kind Dirt = Kind("PandabashDirtSheet", 42, 24).frames("0-2", 2).fadesOut(0.05, 6);
    // These are references, so the kinds passed in must outlive the effect, as the static ones do.
    const Kind &stalk, &dirt;
    Tint tint;
    Shake shaken{target, {-10, 9}, {0, 0}};
    Spawns stalks{10, 3};

    explicit EffectImpactPandabash(const Kind& stalk = Bamboo, const Kind& dirt = Dirt,
                                   uint32_t colour = 0xFF0000)
        : stalk(stalk), dirt(dirt), tint(colour, 0.2) {}
    virtual void turn(Particle&) {}
    void frame() override {
        onHit([&](Particle& p) {
            tint.alpha = 0.8;
            shaken.startNow(10);
            // The dirt joins the stalk's own layer, so it stays behind or before the target with
            // it.
            put(dirt, *p.parent(), p.x, p.y - 10).under(p.parent()->indexOf(&p) + 1);
        });
        if (stalks.due()) {
            const double x = target.x + real(-100, 100), y = target.y + real(-10, 10);
            // A spot below the target's y is nearer the viewer and goes in front. A spot on the
            // left gets a start 200 to the right, which gives the slant.
            Particle& p = put(stalk, y > target.y ? stage.front : stage.back,
                              target.x + (x < target.x ? 200 : -200), -stage.top.height());
            p.scale(real(0.6, 1)).aim(x, y);
            turn(p);
        }
    }
};

// Spears of quartz, which glitter and stay longer.
struct EffectImpactQuartzquake : EffectImpactPandabash {
    static constexpr Kind Spear =
        Kind("QuartzquakeSpearSheet", 74, 333).frames("0-1", 6).loops().foot().moves([](Particle& p) {
            land(p, 0.025);
        });
    static constexpr Kind Dust = Kind("QuartzquakeDirtSheet", 61, 42).frames("0-2", 2).fadesOut(0.025, 6);
    EffectImpactQuartzquake() : EffectImpactPandabash(Spear, Dust, 0x54B2C9) {}
    // This corrects the rotation left by aim(), so turn() must run after it.
    void turn(Particle& p) override { p.mirror(coin()).rotation -= 90; }
};

static const Moves here{{"Pandabash", cast<EffectImpactPandabash>},
                        {"Quartzquake", cast<EffectImpactQuartzquake>}};

}  // namespace tamlings::battle
