/*
 * Fires shots at the target in rounds and sets off a burst where each one ends, with a flash, a
 * shake and a flicker of the target. frame() is shared by all the effects here: it calls launch()
 * when a round is due and, for dead particles, jolt() and flicker(). Derived effects choose
 * pictures, colours and counts through Details, and override those virtual methods or goal() where
 * the behaviour differs. Colours and light are not in Details, so constructors set them
 * afterwards.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Ten fireballs spin in from the edge of the stage and burst on the target, which flickers.
struct EffectImpactFuego : Effect {
    static constexpr Kind Ball = Kind("FuegoSheet", 137, 135).corner(-137, -135).flies(25).spins();
    static constexpr Kind Explosion = Kind("FuegoExplosionSheet", 146, 151).frames("0-2", 2);
    struct Details {
        const Kind &shot = Ball, &burst = Explosion;
        Shade flash = 0xFF0000;
        int times = 5, every = 2, together = 2;  // `together`: fireballs at a time
    };
    // It must stay above flash and shots: members are initialised in the order they are declared,
    // and both read it.
    const Details its;
    // coin() serves as the index, so flicker() picks one of the two at random.
    std::array<uint32_t, 2> colours{0x96C94E, 0xFFFFFF};  // that the target flickers in
    Tint tint{0xFFFF00, 0.1}, flash{stage.front, its.flash, 0.5};
    float light = 0.8;  // of the flash
    Shake screen{{-5, 5}, {0, 5}}, shaken{target};
    Spawns shots{its.times, its.every};

    explicit EffectImpactFuego(const Details& details) : its(details) {}
    // The default launch() aims here: the target's middle, up to 25 higher or lower.
    virtual Point goal() { return target.middle() + Point{0, float(real(-25, 25))}; }
    virtual void jolt() { target.sprite.shake(whole(-2, 2), whole(-2, 2)); }
    // flicker() sets the alpha after blink(), so 0.6 is the value that stays.
    virtual void flicker() {
        tint.color(colours[coin()]);
        tint.blink();
        tint.alpha = 0.6;
    }
    // The shot goes into the target's own layer, up to 400 to either side and 300 above or below
    // its middle. Whoever aims it must therefore give a point relative to the target, not to the
    // stage.
    Particle& fromAround() {
        return put(its.shot, target.front, real(0, 400) * sign(), -target.height / 2 + real(-300, 300));
    }
    virtual void launch() {
        const Point to = goal();
        // Shots enter at the edge behind the caster: way = 1 gives the left edge, way = -1 the
        // right.
        Particle& p = put(its.shot, stage.front, -way * stage.top.width() / 2,
                          caster.y - target.height + real(-300, 100));
        p.scale(real(0.2, 0.9)).aim(to).spin = -10 * way;
        // It multiplies, because scaleY already holds the random size; assigning way would lose
        // it.
        p.scaleY *= way;
    }
    void frame() override {
        sweep([&](Particle& p) {
            if (!p.dead) return;
            // Bursts pass through here as well when they die. They skip this block but still reach
            // flicker(), so each shot makes the target flicker twice: when it strikes and when its
            // burst ends.
            if (p.is(its.shot)) {
                flash.alpha = light;
                screen.startNow(15);
                jolt();
                // The burst joins the layer its shot was in, because at() is a position within
                // that layer, be it the stage's or the target's.
                put(its.burst, *p.parent(), p.at()).scale(real(1, 2));
            }
            flicker();
        });
        if (shots.due())
            for (int i = 0; i < its.together; ++i) launch();
    }
};

// Burning stones. The bursts of the dark ones stay a moment longer.
struct EffectImpactBrimstone : EffectImpactFuego {
    static constexpr Kind Stone =
        Kind("BrimstoneSheet", 335, 128).frames("0-2", 2).loops(1).rightEnd().flies(50);
    static constexpr Kind Burst = Kind("BrimstoneExplosionSheet", 146, 151).frames("0-2", 2);
    static constexpr Kind DarkBurst = Kind(Burst).frames("0-2,2", 2);
    // The burst is a parameter so that the dark move can pass its own.
    explicit EffectImpactBrimstone(const Kind& burst = Burst)
        : EffectImpactFuego({.shot = Stone, .burst = burst}) {}
};

// Small turtles, from all around, one by one.
struct EffectImpactTurtleterror : EffectImpactFuego {
    static constexpr Kind Turtle = Kind("TurtleterrorSheet", 343, 224).flies(25);
    static constexpr Kind Burst = Kind("TurtleterrorExplosionSheet", 146, 151).frames("0-2,2", 2);
    EffectImpactTurtleterror()
        : EffectImpactFuego(
              {.shot = Turtle, .burst = Burst, .flash = 0x145421, .times = 10, .every = 3, .together = 1}) {}
    void launch() override {
        Particle& turtle = fromAround().scale(0.2);
        // The goal is relative to the target, like the turtle's start: near its centre line,
        // within 50 of half its height.
        turtle.aim(whole(-50, 49), -target.height / 2 + real(-50, 50));
        // Beyond 90 degrees either way the turtle heads left, and turning alone would leave it on
        // its back.
        if (std::abs(turtle.rotation) > 90) turtle.scaleY *= -1;  // never upside down
    }
};

// Needles hail on it from all sides.
struct EffectImpactNeedlerifle : EffectImpactFuego {
    static constexpr Kind Needle = Kind("NeedlerifleSheet", 244, 75).frames("0-3", 2, 3).loops().flies(50);
    static constexpr Kind Burst = Kind("NeedlerifleExplosionSheet", 146, 151).frames("0-2", 2);
    explicit EffectImpactNeedlerifle(const Kind& needle = Needle, const Kind& burst = Burst)
        : EffectImpactFuego({.shot = needle, .burst = burst, .times = 25, .every = 3, .together = 1}) {
        colours = {0xFFFFFF, 0xFF0000};
    }
    void launch() override {
        // The goal lies anywhere between the target's feet and its full height, up to 50 to either
        // side.
        fromAround().scale(real(0.5, 1)).aim(real(-50, 50), -real(0, 1) * target.height);
    }
};

// Gems; the screen does not light up.
struct EffectImpactGemjive : EffectImpactNeedlerifle {
    static constexpr Kind Gem = Kind("GemjiveSheet", 59, 37).frames("0-3", 2, 3).loops().flies(50);
    static constexpr Kind Shards = Kind("GemjiveExplosionSheet", 146, 151).frames("0-2", 2);
    // The flash is still set on each strike, but to an alpha of 0.
    EffectImpactGemjive() : EffectImpactNeedlerifle(Gem, Shards) { light = 0; }
};

// Twisters, which come tail first.
struct EffectImpactTrickyTwister : EffectImpactFuego {
    static constexpr Kind Twister = Kind("TrickyTwisterSheet", 363, 200).frames("0-7", 2).loops(5).flies(25);
    static constexpr Kind Burst = Kind("TrickyTwisterExplosionSheet", 146, 151).frames("0-2", 2);
    EffectImpactTrickyTwister()
        : EffectImpactFuego({.shot = Twister, .burst = Burst, .times = 10, .together = 1}) {
        // The second colour stays white, so the target flickers in red and white.
        colours[0] = 0xFF0000;
    }
    Point goal() override { return target.spot(); }
    void launch() override {
        EffectImpactFuego::launch();
        // The base launch() has just put the twister, so it is the last in the list. This holds
        // only while launch() puts one particle and new ones are added at the end.
        Particle& twister = *particles.back();
        // Half a turn makes it fly tail first, and the flip of scaleY keeps it from being upside
        // down after that turn.
        twister.rotation += 180;
        twister.scaleY = -twister.scaleY;
    }
};

// Wings.
struct EffectImpactFlappingfight : EffectImpactFuego {
    static constexpr Kind Wing = Kind("FlappingfightSheet", 138, 137).corner(-138, -137).flies(25).spins();
    static constexpr Kind Burst = Kind("FlappingfightExplosionSheet", 146, 151).frames("0-2", 2);
    EffectImpactFlappingfight() : EffectImpactFuego({.shot = Wing, .burst = Burst}) {}
};

// Hooves hit the target all over, and harder. Here, too, dark bursts stay longer.
struct EffectImpactFlinginghooves : EffectImpactFuego {
    static constexpr Kind Hoof =
        Kind("FlinginghoovesProjectileSheet", 235, 75).frames("0-2", 2).loops(1).rightEnd().flies(30);
    static constexpr Kind Burst = Kind("FlinginghoovesExplosionSheet", 322, 303).frames("0-3", 2);
    static constexpr Kind DarkBurst = Kind(Burst).frames("0-3,3", 2);
    explicit EffectImpactFlinginghooves(const Kind& burst = Burst)
        : EffectImpactFuego({.shot = Hoof, .burst = burst, .flash = {0xFF3300, 0x856CB7}}) {
        // The details are fixed before this runs; only the flicker colours are changed for the
        // dark stage.
        if (dark) colours = {0xAC9AD3, 0xD0BEF4};
    }
    Point goal() override { return target.spot(); }
    // This replaces the single random nudge with a shake that goes on for 20 frames.
    void jolt() override { shaken.startNow(20); }
};

// Long flames: the target turns yellow with each.
struct EffectImpactFlamingprojectile : EffectImpactFuego {
    static constexpr Kind Flame =
        Kind("FlamingprojectileSheet", 784, 180).frames("0-2", 2).loops(1).rightEnd().flies(70);
    static constexpr Kind Burst = Kind("FlamingprojectileExplosionSheet", 146, 151).frames("0-2", 2);
    EffectImpactFlamingprojectile() : EffectImpactFuego({.shot = Flame, .burst = Burst, .times = 3}) {}
    void jolt() override {
        EffectImpactFuego::jolt();
        // The tint keeps its yellow from the base, as nothing recolours it here.
        tint.alpha = 0.8;
    }
    // Left empty on purpose of the order in frame(): flicker() runs right after jolt() and would
    // change the colour and put the alpha back to 0.6.
    void flicker() override {}
};

// Rings, one by one.
struct EffectImpactRingsofpower : EffectImpactFuego {
    static constexpr Kind Ring =
        Kind("RingsofpowerSheet", 91, 167).frames("0-2", 2).loops(1).rightEnd().flies(25);
    static constexpr Kind Burst = Kind("RingsofpowerExplosionSheet", 146, 151).frames("0-2", 2);
    EffectImpactRingsofpower()
        : EffectImpactFuego({.shot = Ring, .burst = Burst, .times = 10, .every = 3, .together = 1}) {}
    // The rings enter at the same edge as the default shots, but keep their full size, do not spin
    // and each get a spot of their own.
    void launch() override {
        put(Ring, stage.front, -way * stage.top.width() / 2, caster.y - target.height + real(-300, 100))
            .aim(target.spot());
    }
};

// Jets of steam, which swell where they strike; the screen darkens.
struct EffectImpactSteamgun : EffectImpactFuego {
    static constexpr Kind Jet =
        Kind("SteamgunProjectileSheet", 213, 64).frames("0-2", 2).loops(1).rightEnd().flies(35);
    static constexpr Kind Puff = Kind("SteamgunExplosionSheet", 146, 151).grows(0.1).fadesOut(0.1, 0);
    // The flash is black, so the same alpha that lights the stage elsewhere darkens it here.
    EffectImpactSteamgun() : EffectImpactFuego({.shot = Jet, .burst = Puff, .flash = 0x000000, .times = 3}) {
        tint.color(dark ? 0x660000 : 0xFF0000);
    }
    void launch() override {
        // The jet is mirrored to suit way and given a point to stop at, instead of being aimed
        // with a flip of scaleY.
        put(Jet, stage.front, -way * stage.top.width() / 2, caster.y - target.height + real(-300, 100))
            .mirror(way < 0)
            .stopAt(target.spot());
    }
    void jolt() override {
        EffectImpactFuego::jolt();
        tint.alpha = 0.8;
    }
    // As with the long flames, this keeps the 0.8 and the red that jolt() relies on.
    void flicker() override {}
};

// cast takes only a type, so the two dark moves use a lambda to hand their longer burst to the
// constructor.
static const Moves here{
    {"Ringsofpower", cast<EffectImpactRingsofpower>},
    {"Steamgun", cast<EffectImpactSteamgun>},
    {"TrickyTwister", cast<EffectImpactTrickyTwister>},
    {"Brimstone", cast<EffectImpactBrimstone>},
    {"DarkBrimstone", [] { return make<EffectImpactBrimstone>(EffectImpactBrimstone::DarkBurst); }},
    {"Turtleterror", cast<EffectImpactTurtleterror>},
    {"Needlerifle", cast<EffectImpactNeedlerifle>},
    {"Gemjive", cast<EffectImpactGemjive>},
    {"Fuego", cast<EffectImpactFuego>},
    {"Flappingfight", cast<EffectImpactFlappingfight>},
    {"Flinginghooves", cast<EffectImpactFlinginghooves>},
    {"DarkFlinginghooves",
     [] { return make<EffectImpactFlinginghooves>(EffectImpactFlinginghooves::DarkBurst); }},
    {"Flamingprojectile", cast<EffectImpactFlamingprojectile>},
};

}  // namespace tamlings::battle
