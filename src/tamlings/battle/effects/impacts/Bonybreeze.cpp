/*
 * Streams things and gusts past the target while a script pushes it aside, waits for quiet() and
 * brings it back. EffectImpactWhooshingleaves and EffectImpactWindstorm change the sheets and the
 * shake, while EffectImpactVelthane replaces the script and the frames and keeps add().
 * EffectImpactComablast stands apart, with the same push, wait and return round its blasts.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A gale of bones blows across the target and drives it before it.
struct EffectImpactBonybreeze : Effect {
    // Moves by the vx that add() sets; bones and leaves also get a spin and a phase in frame(),
    // which gusts go without.
    static void blow(Particle& p) {
        p.x += p.vx;
        p.bob(3);
        p.rotation += p.spin;
    }
    static constexpr Kind Bone =
        Kind("BonybreezeBoneSheet", 63, 100).frames("0-8", 3, 2).loops().fadesIn(0.2).lives(26).moves(blow);
    static constexpr Kind Gust =
        Kind("BonybreezeWindSheet", 87, 120).frames("0-7", 3, 2).fadesIn(0.2).moves(blow);
    const Kind &thing, &gust;
    Shake screen{{-5, 5}, {0, 5}};
    const int rumble;  // frames that the stage shakes with each gust
    Spawns gusts{30, 2};

    explicit EffectImpactBonybreeze(const Kind& thing = Bone, const Kind& gust = Gust, int rumble = 0)
        : thing(thing), gust(gust), rumble(rumble) {}
    // A heading of 1 starts left of the target and blows right, -1 the reverse and mirrored. With
    // a target 100 wide, 1 gives x -200 and vx 20.
    Particle& add(const Kind& kind, float heading) {
        Particle& p = put(kind, coin() ? target.front : target.back, -heading * (target.width / 2 + 150),
                          -real(0, target.height + 150));
        p.vx = 20 * heading;
        return p.mirror(heading < 0);
    }
    Script play() override {
        blowAway(50 * way, 0.25, 0.25);  // to the right, whichever side the target is on
        co_await until([this] { return quiet(); });
        co_await blowBack();
    }
    void frame() override {
        sweep();
        if (gusts.due()) {
            Particle& p = add(thing, 1);
            // A random place in the order, a random turn and a random phase keep things from
            // tumbling in step. whole() counts its upper end in, hence the - 1.
            p.frame = whole(0, thing.order.count - 1);
            p.rotation = whole(0, 359);
            p.spin = whole(3, 9) * sign();
            p.phase = real(0, 3);
            add(gust, 1);
            screen.startNow(rumble);
        }
    }
};

// Leaves; the stage trembles.
struct EffectImpactWhooshingleaves : EffectImpactBonybreeze {
    static constexpr Kind Leaf = Kind("WhooshingleavesLeafSheet", 96, 118)
                                     .frames("0-13", 3, 2)
                                     .loops()
                                     .fadesIn(0.2)
                                     .lives(26)
                                     .moves(blow);
    // Copies Gust with its frames, fade and movement, and swaps in another sheet.
    static constexpr Kind Wind = Kind(Gust).of("WhooshingleaveswindSheet");
    EffectImpactWhooshingleaves() : EffectImpactBonybreeze(Leaf, Wind, 15) {}
};

// Smaller leaves.
struct EffectImpactWindstorm : EffectImpactBonybreeze {
    static constexpr Kind Leaf =
        Kind("WindstormLeafSheet", 21, 24).frames("0-4", 3, 2).loops().fadesIn(0.2).lives(26).moves(blow);
    static constexpr Kind Wind = Kind(Gust).of("WindstormwindSheet");
    EffectImpactWindstorm() : EffectImpactBonybreeze(Leaf, Wind, 15) {}
};

// The caster puffs nothing but wind.
struct EffectImpactVelthane : EffectImpactBonybreeze {
    static constexpr Kind Puff = Kind("VelthanePuffSheet", 279, 169).frames("0-7", 3, 2).hits(3).leftEnd();
    static constexpr Kind Wind = Kind(Gust).of("VelthaneWindSheet");

    // Stops the thirty gusts that the base has set up; frame() starts twenty instead when the puff
    // hits.
    EffectImpactVelthane() { gusts.left = 0; }
    Script play() override {
        co_await hit(put(Puff, stage.front, caster.x, caster.y - target.height / 2).mirror(way < 0));
        // No factor of way here, unlike the base: this wind blows by add(Wind, way), so the target
        // is pushed away from the caster and with the gusts.
        co_await blowAway(50, 0.25, 0.25);
        co_await until([this] { return quiet(); });
        co_await blowBack();
    }
    void frame() override {
        onHit([&] { gusts.start(20); });
        if (gusts.due()) {
            add(Wind, way);
            screen.startNow(15);
        }
    }
};

// hits() is given places in the order: the pictures go from 0 to 4, yet the hits fall at 6 and 14,
// twice in each blast.
static constexpr Kind blast(const char* sheet, int width, int height) {
    return Kind(sheet, width, height).frames("0-4*4", 3).hits("6,14").leftEnd();
}
// Five blasts, each wider than the one before, reach from the caster over the target.
struct EffectImpactComablast : Effect {
    static constexpr Kind Blasts[] = {
        blast("Comablast1Sheet", 1029, 654), blast("Comablast2Sheet", 1032, 280),
        blast("Comablast3Sheet", 1135, 670), blast("Comablast4Sheet", 1061, 508),
        blast("Comablast5Sheet", 807, 285)};
    Blow blow{0xFFFFFF, 0.03};
    Spawns blasts{5, 3};

    Script play() override {
        co_await blowAway(100, 0.5, 0.5);
        blow.flash.alpha = 1;
        co_await until([this] { return quiet(); });
        co_await blowBack();
    }
    void frame() override {
        onHit([&] { blow.strike({.target = 0}); });
        // due() counts first, so left runs from 4 to 0 and the sheets are shown from the last to
        // the first.
        if (blasts.due())
            put(Blasts[blasts.left], stage.front, caster.x, caster.y - 100).mirror(caster.looks < 0);
    }
};

static const Moves here{
    {"Bonybreeze", cast<EffectImpactBonybreeze>},
    {"Velthane", cast<EffectImpactVelthane>},
    {"Whooshingleaves", cast<EffectImpactWhooshingleaves>},
    {"Windstorm", cast<EffectImpactWindstorm>},
    {"Comablast", cast<EffectImpactComablast>},
};

}  // namespace tamlings::battle
