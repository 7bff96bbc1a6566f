/*
 * Beetles are thrown up from the top of the target and fall past it, and frame() gives each a
 * chance to settle on the way down. A nonzero life marks a settled beetle: crawl() then stops
 * moving it, and its death brings a sting and a tint. Variants replace only beetle() and sting().
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Thirty beetles fly up from the target. Those that come down on it settle there, and sting.
struct EffectImpactBugout : Effect {
    static void crawl(Particle& p) {
        if (!p.life) p.fall();  // it has not settled on the target
        if (p.y > 0) p.fade(0.2);
    }
    static constexpr Kind Beetle =
        Kind("BeetlesSheet", 45, 62).frames("0-1", 3).loops().fadesIn(0.2).moves(crawl);
    static constexpr Kind Beetles[] = {Beetle, Kind(Beetle).frames("2-3", 3), Kind(Beetle).frames("4-5", 3)};
    static constexpr Kind Sting = Kind("StingSheet", 199, 199).fadesOut(0.1, 0).moves([](Particle& p) {
        // It grows from nothing to half size by age 5, which is why sting() puts it at scale 0.
        p.scale(std::min(0.1 * p.age, 0.5));
    });
    Tint tint{0xFFFFFF, 0.1};
    Spawns beetles{30, 2};

    virtual const Kind& beetle() { return Beetles[whole(0, 2)]; }
    virtual void sting(double x, double y) { put(Sting, target.front, x, y).scale(0); }

    void frame() override {
        if (beetles.due())
            put(beetle(), target.front, real(-20, 20), -target.height)
                .scale(real(0.5, 1))
                .fling(real(-2, 2), -10, 1.1, whole(-10, 10));
        sweep([&](Particle& p) {
            // Stings are in the same list. Testing the move rather than the kind also takes in a
            // variant's beetles, provided they use crawl.
            if (p.kind.move != crawl) return;
            if (p.life && p.dead) {
                sting(p.x, p.y);
                tint.alpha = 0.6;
            }
            // Above the target's top nothing settles. Below it, a beetle has one chance in five
            // each frame.
            if (p.life || p.y <= -target.height || whole(0, 4)) return;
            // Settling at age 12 sets life to 62, so it sits for 50 frames.
            if (target.covers({target.homeX + p.x, target.homeY + p.y})) p.life = p.age + 50;
        });
    }
};

// Young beetles.
struct EffectImpactShootingspawn : EffectImpactBugout {
    static constexpr Kind Spawn =
        Kind("ShootingspawnBugSheet", 51, 49).frames("0,1,3", 3).loops().fadesIn(0.2).moves(crawl);
    static constexpr Kind Mark = Kind("ShootingspawnStingSheet", 152, 148).frames("0-3", 3).fadesOut(0.1, 0);
    const Kind& beetle() override { return Spawn; }
    void sting(double x, double y) override { put(Mark, target.front, x, y); }
};

static const Moves here{{"Shootingspawn", cast<EffectImpactShootingspawn>},
                        {"Bugout", cast<EffectImpactBugout>}};

}  // namespace tamlings::battle
