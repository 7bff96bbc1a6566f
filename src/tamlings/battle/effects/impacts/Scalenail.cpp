#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Twenty nails fall on the target, each on a point of its own, and burst.
struct EffectImpactScalenail : Effect {
    static constexpr Kind Nail = Kind("ScalenailDropSheet", 16, 17).oneOf("0-5").plunges();
    static constexpr Kind Burst = Kind("ScalenailExplosionSheet", 90, 90).frames("0-6", 3);
    Blow blow;
    Spawns things{20, 3};

    explicit EffectImpactScalenail(Shade colour = 0xE38514) : blow(colour) {}
    virtual void drop(Point to) {
        put(Nail, stage.front, to.x, target.y - target.height - 300)
            .stopAt(to)
            .fling(0, whole(10, 14), 0.8, whole(5, 9) * sign());
    }
    virtual void react(Particle& p) {
        if (!p.hit) return;
        blow.strike();
        put(Burst, stage.front, p.at());
    }
    void frame() override {
        sweep([&](Particle& p) { react(p); });
        if (things.due()) drop(target.spot());
    }
};

// Stones, from the sky, which sparkle where they land.
struct EffectImpactShinystones : EffectImpactScalenail {
    static constexpr Kind Stone = Kind("ShinystonesSheet", 40, 27).foot().drops();
    static constexpr Kind Sparkle = Kind("ShinystonesSheet", 40, 27).frames("0-2", 3, 2).foot();
    EffectImpactShinystones() : EffectImpactScalenail(0x669966) {}
    void drop(Point to) override { Effect::drop(Stone, to, 20).fling(0, 5).rotation = real(0, 360); }
    void react(Particle& p) override {
        if (p.hit)
            put(Sparkle, stage.front, p.at()).rotation = p.rotation;
        else if (p.dead)
            blow.strike();
    }
};

static const Moves here{{"Scalenail", cast<EffectImpactScalenail>},
                        {"Shinystones", cast<EffectImpactShinystones>}};

}  // namespace tamlings::battle
