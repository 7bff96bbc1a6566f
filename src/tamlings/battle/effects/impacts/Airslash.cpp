/*
 * Sends volleys of projectiles across the stage at the target. Each struct hands Volley a colour,
 * a number of shots and their spacing, then overrides launch(), which sends a single projectile,
 * and, where something breaks on impact, burst(), which shows it. What a projectile does in flight
 * lies in its Kind; launch() only adds what differs from shot to shot, such as height, first frame
 * or spin.
 */
#include "tamlings/battle/effects/impacts/Volley.h"

namespace tamlings::battle {

// Five slashes cross the stage.
struct EffectImpactAirslash : Volley {
    static constexpr Kind Slash = Kind("AirslashSheet", 197, 64).rightEnd().fadesIn(0.2).crosses();
    EffectImpactAirslash() : Volley(0x373737, 5, 11) {}
    void launch() override { send(Slash, 50, whole(30, 49)); }
};

// Five bubbles.
struct EffectImpactBubbleblow : Volley {
    static constexpr Kind Bubble =
        Kind("BubbleblowProjectileSheet", 227, 85).frames("0-5", 3).loops().rightEnd().fadesIn(0.2).crosses();
    static constexpr Kind Burst = Kind("BubbleblowExplosionSheet", 185, 185).frames("0-4", 2);
    EffectImpactBubbleblow() : Volley(0x0099FF, 5, 6) {}
    // Each bubble starts at a random one of its six frames, so they do not wobble in step.
    void launch() override { send(Bubble, 50, whole(20, 39)).frame = whole(0, 5); }
    void burst(Point at) override { put(Burst, stage.front, at); }
};

// Eight bones, faster and faster.
struct EffectImpactBonybludgeon : Volley {
    static constexpr Kind Bone = Kind("BonybludgeonProjectileSheet", 150, 140)
                                     .frames("0-1", 3)
                                     .loops()
                                     .rightEnd()
                                     .fadesIn(0.2)
                                     .crosses(1.1);
    // Acts on every third frame. From a scale of 0.1 it grows by 0.1 each time, fades by 0.2 from
    // 0.7 on, and is dead at 1.1. The limits 0.65 and 1.05 lie between two steps, so a rounding
    // error cannot shift them.
    static constexpr Kind Burst = Kind("BonybludgeonExplosionSheet", 136, 135).foot().moves([](Particle& p) {
        if (p.age % 3) return;
        p.scale(exact(p.scaleX + 0.1));
        if (p.scaleX > 0.65f) p.alpha = exact(p.alpha - 0.2);
        p.dead = p.scaleX > 1.05f;
    });
    // References, not copies: the kinds passed in must outlive the effect, as the static ones here
    // do.
    const Kind &bone, &splinters;

    explicit EffectImpactBonybludgeon(const Kind& bone = Bone, const Kind& splinters = Burst)
        : Volley(0xFFFF00, 8, 5), bone(bone), splinters(splinters) {}
    void launch() override {
        // Turns about half of the bones upside down. This changes the one particle, not the shared
        // kind.
        if (Particle& p = send(bone, 50, whole(20, 39)); coin()) p.scaleY = -1;
    }
    void burst(Point at) override { put(splinters, stage.front, at).scale(0.1); }
};

// Scythes.
struct EffectImpactScythestorm : EffectImpactBonybludgeon {
    // Copied from Bone with only the sheet exchanged, so a change to the bone's timing or flight
    // also changes the scythe.
    static constexpr Kind Scythe = Kind(Bone).of("ScythestormProjectileSheet");
    static constexpr Kind Splinters = Kind(Burst).of("ScythestormExplosionSheet");
    EffectImpactScythestorm() : EffectImpactBonybludgeon(Scythe, Splinters) {}
};

// Eight lumps of ice, from which chips fly.
struct EffectImpactIceblast : Volley {
    static constexpr Kind Ice = Kind("IceblastProjectileSheet", 126, 73)
                                    .frames("0-1", 3)
                                    .loops()
                                    .rightEnd()
                                    .fadesIn(0.2)
                                    .crosses(1.1);
    static constexpr Kind Chip = Kind("IceblastExplosionSheet", 41, 40).falls(0).fadesOut(0.02, 0);
    EffectImpactIceblast() : Volley(0x00CCFF, 8, 5) {}
    void launch() override { send(Ice, 50, whole(20, 39)); }
    // The point of impact is ignored. Two chips start within 20 pixels of the target's middle, 16
    // for the whole volley.
    void burst(Point) override {
        for (int i = 0; i < 2; ++i)
            put(Chip, stage.front, target.middle() + Point(whole(-20, 20), whole(-20, 20)))
                .scale(real(0.3, 1))
                .scatter();
    }
};

// Thirty feathers, at random heights.
struct EffectImpactWingedfury : Volley {
    static constexpr Kind Feather =
        Kind("WingedfuryFeatherSheet", 138, 52).frames("0,4,8", 3).loops().rightEnd().fadesIn(0.2).crosses();
    // The four kinds share one sheet. Each takes every fourth frame, beginning with 0, 1, 2 or 3,
    // so a feather keeps to its own three.
    static constexpr Kind Feathers[] = {Feather, Kind(Feather).frames("1,5,9", 3),
                                        Kind(Feather).frames("2,6,10", 3), Kind(Feather).frames("3,7,11", 3)};
    static constexpr Kind Explosion = Kind("WingedfuryExplosionSheet", 185, 185).frames("0-4", 2);
    EffectImpactWingedfury() : Volley({0xD1F7F8, 0xD95031}, 30, 2) {}
    // Replaces the height that send() gave the feather with one up to 350 pixels above the
    // caster's y.
    void launch() override { send(Feathers[whole(0, 3)], 50, whole(30, 49)).y = caster.y - real(0, 350); }
    void burst(Point at) override { put(Explosion, stage.front, at); }
};

// Six jets of water, at random heights.
struct EffectImpactWaterjets : Volley {
    static constexpr Kind Jet = Kind("WaterjetsFlyingSheet", 325, 73)
                                    .frames("0-2", 4)
                                    .loops()
                                    .corner(-225, -36)
                                    .fadesIn(0.2)
                                    .crosses();
    static constexpr Kind Explosion = Kind("WaterjetsExplosionSheet", 185, 185).frames("0-4", 2);
    EffectImpactWaterjets() : Volley({0xD1F7F8, 0x5573FF}, 6, 7) {}
    void launch() override { send(Jet, 150, 40).y = caster.y - real(0, 325); }
    void burst(Point at) override { put(Explosion, stage.front, at); }
};

// Ten stones, faster and faster.
struct EffectImpactStonyeclipse : Volley {
    static constexpr Kind Stone = Kind("StonyeclipseProjectileSheet", 111, 25)
                                      .frames("0-2", 3)
                                      .loops()
                                      .rightEnd()
                                      .fadesIn(0.2)
                                      .crosses(1.1)
                                      .moves([](Particle& p) {
                                          // Holds the stone at its goal once it has hit, since it
                                          // would otherwise fly on past the target.
                                          if (p.hit) p.x = p.goal.x;
                                      });
    static constexpr Kind Other = Kind(Stone).frames("3-5", 3);
    static constexpr Kind Burst = Kind("StonyeclipseExplosionSheet", 153, 105).frames("0-4", 2).leftEnd();
    EffectImpactStonyeclipse() : Volley(0x0099FF, 10, 6) {}
    // Both kinds loop over three frames, so a first frame from 0 to 2 suits either.
    void launch() override { send(coin() ? Stone : Other, 50, whole(20, 39)).frame = whole(0, 2); }
    // The burst is anchored at its left end and so spreads to one side. It is mirrored when the
    // volley flies the other way.
    void burst(Point at) override { put(Burst, stage.front, at).mirror(way < 0); }
};

// Five wings, which reel.
struct EffectImpactReelingwing : Volley {
    static constexpr Kind Wing = Kind("ReelingwingSheet", 225, 221).rightEnd().fadesIn(0.2).crosses().spins();
    EffectImpactReelingwing() : Volley(0x373737, 5, 11) {}
    // The sign follows the direction of flight, so a volley from the other side turns the other
    // way round.
    void launch() override { send(Wing, 50, whole(30, 49)).spin = 15 * way; }
};

static const Moves here{
    {"Scythestorm", cast<EffectImpactScythestorm>}, {"Stonyeclipse", cast<EffectImpactStonyeclipse>},
    {"Waterjets", cast<EffectImpactWaterjets>},     {"Iceblast", cast<EffectImpactIceblast>},
    {"Wingedfury", cast<EffectImpactWingedfury>},   {"Airslash", cast<EffectImpactAirslash>},
    {"Bubbleblow", cast<EffectImpactBubbleblow>},   {"Bonybludgeon", cast<EffectImpactBonybludgeon>},
    {"Reelingwing", cast<EffectImpactReelingwing>},
};

}  // namespace tamlings::battle
