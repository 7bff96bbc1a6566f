/*
 * Sends clouds from the caster's side over the target and strikes as they pass. The base effect
 * owns the loop, and the others replace launch() for the kind, height and speed, and strike() for
 * what a hit does. They share the cloud() recipe, race() and the base's hurt, whose colours come
 * in through the constructor.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Clouds of dust sweep from the caster across the target.
struct EffectImpactDuststorm : Effect {
    static constexpr auto cloud = [](const char* sheet) {
        return Kind(sheet, 421, 191).frames("0-2", 3).loops().fadesIn(0.2).moves([](Particle& p) {
            // Looks at passed before pass() is called in this step, so a cloud is not faded until
            // the step after it has gone by.
            if (p.passed) p.fade(0.05);
            p.hit = p.pass();
        });
    };
    static constexpr Kind Dust = cloud("DuststormSheet").hits();
    Hurt hurt;
    // Lies idle here; the Tempest effect starts it in strike().
    Shake screen;
    Spawns clouds{15, 3};

    explicit EffectImpactDuststorm(Shade colour = 0xF2E1C2, double fades = 0.04) : hurt(colour, fades) {}
    void race(const Kind& kind, double y, int slowest) {
        // Multiplied by way, so clouds run with the attack. A slowest of 15 gives speeds from 15
        // to 19.
        put(kind, stage.front, caster.x, y).stopAt(target.feet()).vx = whole(slowest, slowest + 4) * way;
    }
    virtual void launch() { race(Dust, target.middle().y + real(-100, 100), 15); }
    virtual void strike(const Particle&) { hurt.strike(0.8, 15); }
    void frame() override {
        onHit([&](Particle& p) { strike(p); });
        if (clouds.due()) launch();
    }
};

// Storm clouds, which shake the stage.
struct EffectImpactTempest : EffectImpactDuststorm {
    static constexpr Kind Storm = cloud("TempestCloudSheet");
    EffectImpactTempest() : EffectImpactDuststorm({0xFFFFFF, 0x000000}, 0.1) {}
    void launch() override { race(Storm, target.y - real(0, target.height), 25); }
    void strike(const Particle& p) override {
        EffectImpactDuststorm::strike(p);
        screen.start(10);
    }
};

// Sand, which also swirls at the target's feet; only this strikes.
struct EffectImpactSeasand : EffectImpactDuststorm {
    // Hits are positions in the 20-step list, as the pictures stop at 4. They lie five steps
    // apart, like the repeated run of 4 and 1-4, so each round of the swirl strikes once.
    static constexpr Kind Swirl =
        Kind("SeasandSheet", 359, 403).frames("0-4,4,1-4,4,1-4,4,1-4", 3).hits("4,9,14,19").foot();
    static constexpr Kind Sand = cloud("SeasandCloudSheet");
    EffectImpactSeasand() : EffectImpactDuststorm(0xE5B198, 0.2) {}
    void launch() override { race(Sand, target.y - 0.75 * target.height + real(-100, 100), 25); }
    void strike(const Particle& p) override {
        // Clouds report hits too, when they pass, and are left out here.
        if (p.is(Swirl)) EffectImpactDuststorm::strike(p);
    }
    void begin() override { put(Swirl, target.front).alpha = 0.5f; }
};

static const Moves here{
    {"Duststorm", cast<EffectImpactDuststorm>},
    {"Tempest", cast<EffectImpactTempest>},
    {"Seasand", cast<EffectImpactSeasand>},
};

}  // namespace tamlings::battle
