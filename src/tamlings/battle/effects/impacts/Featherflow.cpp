/*
 * Drops feathers as the spawner falls due, and turns a hit into a hurt and a burst. frame() does
 * this for both moves and leaves launch() and burst() virtual. The heavier move replaces both, but
 * still drops its feathers through sink().
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Seven feathers sway down onto the target, and burst.
struct EffectImpactFeatherflow : Effect {
    static constexpr auto drifting = [](const char* sheet, int width, int height) {
        return Kind(sheet, width, height).frames("0-3", 3).loops().fadesIn(0.1).drops();
    };
    static constexpr Kind Feather = drifting("FeatherflowFeatherSheet", 99, 58);
    static constexpr Kind Burst = Kind("FeatherflowExplosionSheet", 135, 113).frames("0-2", 3).grows(0.1);
    Hurt hurt{0xFF0000};
    Spawns feathers{7, 6};

    void sink(const Kind& feather, double speed) {
        // The sign is drawn apart from the size, so the sway is at least 14 to one side or the
        // other.
        drop(feather, target.spot(), 100).fling(0, speed, 0).wave = real(14, 19) * sign();
    }
    virtual void launch() { sink(Feather, real(4, 6)); }
    virtual void burst(Point at) { put(Burst, stage.front, at); }
    void frame() override {
        onHit([&](Particle& p) {
            hurt.strike(0.6, 25);
            burst(p.at());
        });
        if (feathers.due()) launch();
    }
};

// Larger feathers, which burst in three colours and shake the stage.
struct EffectImpactWidowmaker : EffectImpactFeatherflow {
    static constexpr Kind Feather = drifting("WidowmakerFeatherSheet", 252, 133);
    static constexpr Kind Explosion = Kind("WidowmakerExplosionSheet", 185, 185).frames("0-4", 3);
    // The empty last entry is a default transform. burst() draws an index from 0 to 2, so the
    // range and this list must change together.
    static constexpr ColorTransform colours[] = {
        {1, 1, 1, 1, -50, 75, 150}, {1, 1, 1, 1, 100, -50, -100}, {}};
    Shake screen;

    void launch() override {
        sink(Feather, real(3, 5));
        // sink() returns nothing, so the new feather is taken from the end of particles; nothing
        // may be put in between.
        particles.back()->scale(real(0.4, 0.8));
    }
    void burst(Point at) override {
        screen.start(20);
        put(Explosion, stage.front, at).color = colours[whole(0, 2)];
    }
};

static const Moves here{{"Featherflow", cast<EffectImpactFeatherflow>},
                        {"Widowmaker", cast<EffectImpactWidowmaker>}};

}  // namespace tamlings::battle
