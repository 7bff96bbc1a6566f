/*
 * Plays battle effects that lob, maul, heal, sting, beam and haunt. Scripted ones move their main
 * figure in play(), while frame() lets tints and shakes run down and sweeps the particles. The
 * blow is tied to the picture: a particle reports a hit, a landing or its death, and the sweep
 * answers with light, shaking and new particles. Some scripts hold their last steps back until the
 * particles are finished, so whatever is put on the stage also decides how long the effect lasts.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// The caster lobs ten mallows; each bursts where it touches the target.
struct EffectImpactMallowbarrage : Effect {
    static constexpr Kind Mallow = Kind("MallowbarrageProjectileSheet", 77, 61).fadesIn(0.2).falls();
    static constexpr Kind Burst = Kind("MallowbarrageExplosionSheet", 136, 41).frames("0-6", 3);
    // Both are references, so the kinds must outlive the effect. A subclass passes its own static
    // ones and inherits all the rest.
    const Kind &shot, &burst;
    Tint tint{0xBEED8D};
    Shake shaken{target};
    Spawns shots{10, 3};

    explicit EffectImpactMallowbarrage(const Kind& shot = Mallow, const Kind& burst = Burst)
        : shot(shot), burst(burst) {}
    void frame() override {
        tint.fade(0.04);
        shaken.step();
        sweep([&](Particle& p) {
            // The kind is tested first, so that lands() is asked about shots only and not about
            // the bursts in the same sweep.
            if (!p.is(shot) || !lands(p)) return;
            tint.alpha = 0.6;
            shaken.start(15);
            // Compares addresses, not contents: only the default Burst is shown at full size, and
            // any other kind passed in is shrunk to 0.6.
            put(burst, stage.front, std::trunc(p.x), std::trunc(p.y)).scale(&burst == &Burst ? 1 : 0.6);
        });
        if (shots.due()) lob(shot);
    }
};

// The same with leeches. Bite is not the default Burst, so its picture of 276 is shown about 166
// wide.
struct EffectImpactLeechdrain : EffectImpactMallowbarrage {
    static constexpr Kind Leech =
        Kind("LeechdrainProjectileSheet", 56, 55).frames("0-6", 3).loops().fadesIn(0.2).falls();
    static constexpr Kind Bite = Kind("LeechdrainExplosionSheet", 276, 276).frames("0-4", 3);
    EffectImpactLeechdrain() : EffectImpactMallowbarrage(Leech, Bite) {}
};

// A paw rears back and comes down on the target four times.
struct EffectImpactMauler : Effect {
    static constexpr Kind Paw = Kind("MaulerPawSheet", 192, 129).oneOf("0-1").corner(30, -64);
    static constexpr Kind Explosion = Kind("MaulerExplosionSheet", 196, 196).frames("0-4", 2);
    static constexpr Kind Splat = Kind("MaulerSplatSheet", 71, 67).frames("0-2", 2).fadesOut(0.1, 37);
    Tint tint{0xFF0000}, flash{stage.front, 0xFFFFFF};
    Shake screen;

    Script play() override {
        Particle& paw =
            put(Paw, stage.front, target.x - 200 * way, target.middle().y).mirror(target.isPlayer);
        for (int swipe = 0; swipe < 4; ++swipe) {
            // The last swing leaves the paw low, turned and faded, so each swipe first puts all of
            // this back.
            paw.y = std::trunc(target.middle().y);
            paw.rotation = 0;
            paw.alpha = 1;
            paw.frame = 0;
            co_await swing(paw, 9, -5, 0);
            co_await frames(1);
            // One swipe turns the paw by -45 degrees, then by 50, and then by 40 twice. The blow
            // falls between the two quick swings, as the picture changes.
            co_await swing(paw, 2, 25, 4);
            co_await frames(1);
            paw.frame = 1;
            strike();
            co_await swing(paw, 2, 20, 4);
            co_await swing(paw, 4, 10, 0, 0.3);
        }
        remove(paw);
    }
    Script swing(Particle& paw, int updates, float turn, float down, double fade = 0) {
        // updates must not be negative, or the countdown would miss 0. The paw is held by
        // reference across each wait, so it may be removed only after the swing has ended.
        while (updates--) {
            co_await frames(1);
            paw.rotation += turn * way;
            paw.y += down;
            paw.alpha = exact(paw.alpha - fade);
        }
    }
    void strike() {
        put(Explosion, stage.front, Point{target.x, target.y} + target.opaque());
        put(Splat, target.masked, target.opaque()).scale(real(1, 2)).rotation = real(0, 360);
        tint.alpha = flash.alpha = 1;
        screen.start(20);
        // Squashed to a fifth of its resting height, not to a fixed scale, so it springs back
        // right for a target whose restY is not 1.
        target.scaleY = 0.2 * target.restY;
        tween(target, 0.5, {.scaleY = target.restY}, {.ease = Ease::ElasticOut});
    }
    void frame() override {
        flash.fade(0.4);
        tint.fade(0.05);
        screen.step();
        sweep();
    }
};

// A ring of light, and a ball of light that rises twice.
struct EffectImpactMend : Effect {
    static constexpr void fade(Particle& p) {
        // The pictures run 24 steps of 3 updates, 72 in all. Fading from age 64 takes five
        // updates, so the light is out before they end.
        if (p.age > 63) p.alpha = exact(p.alpha - 0.2);
    }
    static constexpr Kind Light =
        Kind("MendLightSheet", 498, 601).frames("0-2*8", 3).foot().fadesIn(0.2).moves(fade);
    static constexpr Kind Ground =
        Kind("MendGroundLightSheet", 334, 108).frames("0-2*8", 3).foot().fadesIn(0.2).moves(fade);
    // Hits are counted in steps of the sequence: 3, 9 and 15 are picture 3 in each of the three
    // rounds.
    static constexpr Kind Ring =
        Kind("MendLightRingSheet", 552, 754).frames("0-5*3", 3).hits("3,9,15").foot();
    static constexpr Kind Ball = Kind().lives(40).moves([](Particle& p) {
        const int step = (p.age - 1) % 20 + 1;
        // Twenty updates raise the ball by 300. At age 21 it drops by 285, which puts it at -15,
        // just where the first rise stood after one update, and step starts again at 1.
        p.y += p.age == 21 ? 285 : -15;
        p.scale(0.4 + 0.08 * step).alpha = 1 - 0.01f * step;
    });
    Blow blow{0x61D7EB};

    Script play() override {
        put(Light, stage.front, target.x + 20, target.y + 40);
        put(Ring, stage.front, target.x + 20, target.y + 40);
        put(Ground, stage.front, target.x + 17, target.y + 108);
        put(Ball, stage.front, target.x + 15, target.y)
            .add(make<Shape>())
            ->fill(Gradient::around({0, 0}, 50, {{0.49f, 0xCCFFFFFF}, {1, 0x00FFFFFF}}))
            .circle(0, 0, 50);
        return {};
    }
    void frame() override {
        blow.step();
        sweep([&](Particle& p) {
            if (p.hit) blow.strike();
        });
    }
};

// She appears behind the target in a flash of light, and showers it with leaves that sting.
struct EffectImpactMothernature : Effect {
    static constexpr Kind Mother = Kind("MothernatureSheet", 269, 256).foot(0, 15).scenery();
    static constexpr Kind Leaf = Kind("MothernatureFoliageSheet", 20, 21).oneOf("0-7").moves([](Particle& p) {
        p.fall();
        // phase holds the number of updates the flight takes, so the leaf dies as it reaches its
        // goal.
        p.dead = p.age > p.phase;
    });
    static constexpr Kind Sting =
        Kind("MothernatureStingSheet", 50, 50).fadesOut(0.2, 0).moves([](Particle& p) {
            p.scale(p.scaleX + 0.05);
        });
    // Zero factors and full offsets turn each colour white, while the factor 1 for alpha keeps her
    // outline.
    static constexpr ColorTransform white{0, 0, 0, 1, 255, 255, 255};
    Tint tint{0xFFFFFF}, flash{stage.front, 0xFFFFFF};
    Shake screen{{-4, 4}, {0, 4}};
    Spawns leaves{0, 1};

    Script play() override {
        Particle& mother = put(Mother, target.outerBack, 0, -30).scale(1.3);
        mother.color = white;
        flash.alpha = 1;
        tween(mother, 0.8, {.color = ColorTransform{}});
        tween(flash, 0.8, {.alpha = 0}, {.ease = Ease::Linear});
        co_await seconds(0.9);
        leaves.start(50);
        co_await until([this] { return quiet(); });
        tween(mother, 0.6, {.color = white});
        tween(mother, 0.2, {.alpha = 0}, {.delay = 0.6});
        co_await seconds(0.6);
        flash.alpha = 1;
        tween(flash, 0.8, {.alpha = 0}, {.ease = Ease::Linear});
        co_await seconds(0.9);
    }
    void shower(Point to) {
        // The size of her picture at the scale that play() gives her; change them together. Leaves
        // start in the top 80 pixels of it.
        constexpr double w = 1.3 * 269, h = 1.3 * 256;
        Particle& p = put(Leaf, target.outerFront, real(-w / 2 - 10, w / 2 - 10), real(-h, 80 - h));
        const Point by = to - Point{p.x, p.y};
        // The flight time at 35 pixels an update. A goal 350 away gives 10, and dividing the way
        // by that gives the speed.
        const float far = std::hypot(by.x, by.y) / 35;
        p.vx = by.x / far;
        p.vy = by.y / far;
        p.phase = std::trunc(far);
        p.spin = whole(-10, 10);
    }
    void frame() override {
        tint.fade(0.1);
        if (leaves.due()) {
            shower(target.opaque());
            shower(target.opaque());
            screen.start(10);
        }
        screen.step();
        // She counts as one particle herself, so the tint blinks only while there are leaves or
        // stings as well.
        if (particles.size() > 1) tint.blink();
        sweep([&](Particle& p) {
            if (!p.dead) return;
            // A dying sting lights the tint too, but must not leave a sting, or they would never
            // run out.
            if (p.is(Leaf)) put(Sting, target.outerFront, p.x, p.y);
            tint.alpha = 0.6;
        });
    }
};

// Five beams shoot from the caster's nose.
struct EffectImpactNoseglow : Effect {
    static constexpr Kind Laser =
        Kind("NoseglowLaserSheet", 488, 223).frames("0-9", 3).hits(6).corner(-383, -111);
    Blow blow{0xFF0000};
    Spawns beams{0, 21};

    Script play() override {
        // The nose offsets are in plain pixels, so the caster is brought to scale 1 before the
        // beams start, and back to its resting scale after the last.
        co_await tween(caster, 0.4, {.scaleX = 1, .scaleY = 1}, {.ease = Ease::SineOut});
        beams.start(5);
        co_await until([this] { return quiet(); });
        co_await tween(caster, 0.4, {.scaleX = caster.restX, .scaleY = caster.restY}, {.ease = Ease::SineIn});
    }
    void shoot() {
        struct Nose {
            float x, y, turned;
        };
        static constexpr Nose noses[] = {{40, -85, 0}, {61, -58, 0}, {52, -194, -25}, {57, -57, 0}};
        const int evolution = caster.creature ? caster.creature->evolution : 1;
        // A caster without a creature, or with an evolution outside 1 to 4, uses the first row, so
        // the index stays in range. Evolution 3 has its nose turned, and the beam is tilted by 25
        // degrees.
        const Nose& n = noses[evolution >= 1 && evolution <= 4 ? evolution - 1 : 0];
        put(Laser, stage.front, caster.x + n.x * way, caster.y + n.y).mirror(way > 0).rotation =
            -n.turned * way;
    }
    void frame() override {
        blow.step();
        sweep([&](Particle& p) {
            if (p.hit) blow.strike();
        });
        if (beams.due()) shoot();
    }
};

// It gets dark, the caster is gone, and a phantom strikes three times.
struct EffectImpactPhantomstrike : Effect {
    // Thirteen steps: 0, 1, 2, 1, 0, 1, 2, 1, 0, 1, 2, 1, 0. The hits of Front at 2, 6 and 10 are
    // the three steps that show picture 2.
    static constexpr Frames pulse = "0-2,1-0,1-2,1-0,1-2,1-0";
    static constexpr Kind Front = Kind("PhantomstrikeFrontSheet", 366, 511).frames(pulse, 3).hits("2,6,10");
    static constexpr Kind Back = Kind("PhantomstrikeBackSheet", 421, 374).frames(pulse, 3);
    static constexpr Kind Blood = Kind("PhantomstrikeBloodSheet", 37, 40).frames("0-2", 3).fadesOut(0.2, 49);
    Tint tint{0xBD1D2C}, night{stage.back, 0x000000};
    Shake shaken{target};

    Script play() override {
        put(Front, stage.front, target.x - 50 * way, target.y - target.height / 2 + 50).mirror(way > 0);
        put(Back, stage.back, target.x, target.y - target.height / 2 - 100).mirror(way > 0);
        while (night.alpha < 1) {
            co_await frames(1);
            night.alpha = exact(night.alpha + 0.1);
            // The caster fades twice as fast as the night falls. If it is its own target it has to
            // stay in sight.
            if (!(caster == target)) caster.container.alpha = exact(caster.container.alpha - 0.2);
        }
        // Waits for the blood too, so the night lifts only when nothing is left to see. The
        // phantom is put before the dark falls, so there is something to wait for.
        co_await until([this] { return particles.empty(); });
        while (night.alpha > 0) {
            co_await frames(1);
            night.alpha = exact(night.alpha - 0.3);
        }
    }
    void frame() override {
        tint.fade(0.05);
        shaken.step();
        sweep([&](Particle& p) {
            if (!p.hit) return;
            tint.alpha = 1;
            shaken.start(25);
            for (int i = 0; i < 2; ++i) put(Blood, target.masked, target.opaque()).rotation = real(0, 360);
        });
    }
};

// An entry names a type and gives no arguments, so each effect must be able to start without any;
// the defaults in the Mallowbarrage constructor serve that.
static const Moves moves{
    {"Leechdrain", cast<EffectImpactLeechdrain>},
    {"Mallowbarrage", cast<EffectImpactMallowbarrage>},
    {"Mauler", cast<EffectImpactMauler>},
    {"Mend", cast<EffectImpactMend>},
    {"Mothernature", cast<EffectImpactMothernature>},
    {"Noseglow", cast<EffectImpactNoseglow>},
    {"Phantomstrike", cast<EffectImpactPhantomstrike>},
    {"DarkPhantomstrike", cast<EffectImpactPhantomstrike>},
};

}  // namespace tamlings::battle
