/*
 * Plays out battle effects on a target, from a burning campfire to ten electric bolts. A play()
 * here is a coroutine that tells the story in order, while a frame() does the work of a single
 * update: it fades tints, steps shakes, puts particles that are due and sweeps the living ones.
 * The two meet in fields such as grown, puffs and drill, so a change to one side must keep to what
 * the other reads. The table at the end ties move names to the effect types.
 */
#include "tamlings/battle/effects/impacts/Flame.h"

namespace tamlings::battle {

// Eighteen logs drop into a ring round the target's feet, burn, and fade away.
struct EffectImpactCampfire : Effect {
    // The step uses the old vy, which then grows by 8, and phase is the floor. From vy 0 the steps
    // are 0, 8, 16 and so on, 528 in twelve updates, enough for the 490 that a lower log has to
    // fall.
    static constexpr Kind Log = Kind("ImpactCampfireSheet1", 158, 77).frames("0-4", 0).moves([](Particle& p) {
        p.y = std::min(p.y + std::exchange(p.vy, p.vy + 8), float(p.phase));
    });
    static constexpr Kind Flame =
        Kind("ImpactCampfireSheet2", 100, 119).frames("0-1", 2).loops().foot().moves([](Particle& p) {
            flicker(p, 10);
        });
    Tint tint{0xFF0000};
    Spawns flames{30, 2, 30};
    std::vector<Ref<Particle>> logs;  // the nearest last

    void lay(int i) {
        const int level = i / 9, angle = (level ? 60 : 40) * (8 - i % 9);
        const double depth = 15 * std::sin(angle);
        Particle& log = *logs.emplace_back(
            &put(Log, target.outerFront, std::cos(angle) * (80 - 20 * level), depth - 500));
        log.frame = i % 5;
        log.phase = depth - 10 - 30 * level;
        log.mirror(level);
        // phase is the depth less 10 on the lower level and less 40 on the upper, mirrored one.
        // Adding that back gives the bare depth, so both levels sort by one measure. Change the
        // lift in phase and these numbers together.
        const auto ring = [](auto& p) { return p->phase + (p->scaleX < 0 ? 40 : 10); };
        std::stable_sort(logs.begin(), logs.end(), [&](auto& a, auto& b) { return ring(a) < ring(b); });
        // A late log can belong between earlier ones, so all are added again each time. Depth runs
        // from -15 to 15; logs at -10 or less go behind the target.
        for (size_t n = logs.size(); n-- > 0;)
            (ring(logs[n]) > -10 ? target.outerFront : target.outerBack).add(logs[n]);
    }
    Script play() override {
        for (int i = 0; i < 18; ++i) {
            lay(i);
            co_await frames(1);
        }
        co_await frames(12);
        for (int i = 1; i <= 69; ++i) {
            co_await frames(1);
            for (auto& log : logs) log->color = ColorTransform::tint(0xFF000000, std::min(0.01f * i, 0.6f));
        }
        for (int i = 9; i >= 0; --i) {
            co_await frames(1);
            for (auto& log : logs) log->alpha = 0.1f * i;
        }
        removeAll();
    }
    void frame() override {
        tint.fade(0.1);
        if (flames.due()) {
            // Mixes the flame in among the lower three quarters of the layer. With 20 children the
            // index is 0 to 14; with one, the sum gives -1 and max() lifts it to 0.
            put(Flame, target.outerFront, real(-50, 50), real(-20, 20))
                .under(whole(0, std::max(target.outerFront.count() * 3 / 4 - 1, 0)));
            if (tint.alpha < 0.4f) tint.alpha = 0.8;
        }
        sweep();
    }
};

// Twenty crystals grow round the target's feet; a white flash wipes them away.
struct EffectImpactCrystalknives : Effect {
    static constexpr Kind Rocks[] = {
        Kind("CrystalknivesRockSheet1", 240, 278).frames("0-7", 2).hits(4).foot(0, 20).holds(),
        Kind("CrystalknivesRockSheet2", 240, 177).frames("0-7", 2).hits(4).foot(0, 20).holds(),
        Kind("CrystalknivesRockSheet3", 240, 319).frames("0-7", 2).hits(4).foot(0, 20).holds(),
        Kind("CrystalknivesRockSheet4", 240, 136).frames("0-7", 2).hits(4).foot(0, 20).holds()};
    Tint tint{0x858EC0}, flash{stage.front, 0xFFFFFF};
    Shake screen, shaken{target};
    Spawns rocks{20, 3};
    int grown = 0;

    Script play() override {
        // This 20, the one in rocks and the one in frame() must agree, or the wait ends too early
        // or not at all.
        co_await until([this] { return grown == 20; });
        co_await seconds(0.5);
        flash.alpha = 1;
        screen.start(25);
        removeAll();
    }
    void frame() override {
        tint.fade(0.2);
        flash.fade(0.3);
        shaken.step();
        screen.step();
        // grown still holds the count of the last update here. Once removeAll() has emptied the
        // particles this stays quiet, and the shake of 25 from play() runs alone.
        if (!particles.empty() && grown < 20) screen.start(2);
        // Finished crystals stay on the stage, so they are counted afresh in each sweep and not
        // added up.
        grown = 0;
        sweep([&](Particle& p) {
            if (p.hit) {
                tint.alpha = 0.8;
                shaken.start(10);
            }
            grown += p.done;
        });
        if (rocks.due())
            put(Rocks[whole(0, 3)], rocks.left % 2 ? stage.back : stage.front, target.x + real(-150, 150),
                target.y + 30)
                .mirror(coin());
    }
};

// Icons drop onto a ring over the target's head, and run round it ever faster.
struct EffectImpactDizzy : Effect {
    static constexpr Kind Icon = Kind("DizzySheet", 24, 27).oneOf("0-5");
    // Only a reference is kept, so the Kind passed in must outlive the effect, as a static one
    // does.
    const Kind& icons;
    int radius = 66;

    explicit EffectImpactDizzy(const Kind& icons = Icon) : icons(icons) {}
    void turn(Particle& p, double by) {
        p.phase += by;
        p.x = std::cos(p.phase) * radius;
        // radius / 4 is a whole number, 16 for a radius of 66, which flattens the ring into an
        // ellipse seen from the side.
        p.y = std::sin(p.phase) * (radius / 4) - target.height;
    }
    Script play() override {
        std::vector<Ref<Particle>> ring;
        for (int i = 0; i < 6; ++i) {
            Particle& icon = *ring.emplace_back(&put(icons, target.front));
            icon.frame = i;
            turn(icon, i * M_PI / 3);
            // The goal is read while the icon is on the ring; only then is it lifted by 30 and
            // hidden. The sixth icon starts after 0.25 seconds and lands at 0.65, just when the
            // wait below ends.
            tween(icon, 0.4, {.y = icon.y}, {.ease = Ease::BounceOut, .delay = 0.05f * i});
            tween(icon, 0.3, {.alpha = 1}, {.ease = Ease::Linear, .delay = 0.05f * i});
            icon.y -= 30;
            icon.alpha = 0;
        }
        co_await seconds(0.65);
        for (int turns = 1; ring[0]->alpha > 0; ++turns) {
            for (auto& icon : ring) {
                if (turns > 60) {
                    // This runs once for each icon, so the ring widens by 6 a turn. From turn 61
                    // the icons lose 0.05 a turn and are gone after 20 turns. All fade alike, so
                    // the loop need only watch the first.
                    ++radius;
                    icon->alpha = exact(icon->alpha - 0.05);
                }
                turn(*icon, std::min(0.02 * turns, 0.2));
            }
            sortByDepth(target.front);
            co_await frames(1);
        }
        for (auto& icon : ring) remove(*icon);
    }
};

// The same with stars, and a cloud that turns before the target.
struct EffectImpactDizzyingwinds : EffectImpactDizzy {
    static constexpr Kind Star = Kind("DizzyingwindsStarsSheet", 24, 27).oneOf("0-5");
    static constexpr Kind Cloud = Kind("DizzyingwindsCloudSheet", 369, 335)
                                      .fadesIn(0.1)
                                      .moves([](Particle& p) { p.rotation += 10; })
                                      .fadesOut(0.1, 70);
    Tint tint{0x0000FF, 0x000066};
    Ref<Particle> cloud = &put(Cloud, stage.top, target.middle());

    EffectImpactDizzyingwinds() : EffectImpactDizzy(Star) {
        tint.alpha = 0.6;
        tint.visible = false;
    }
    void frame() override {
        // Flips the tint on and off in each update while the cloud lives, then leaves it off. The
        // Ref lets the cloud be asked after it has died.
        tint.visible = !cloud->dead && !tint.visible;
        sweep();
    }
};

// A drill goes down through the target, and smokes.
struct EffectImpactDrill : Effect {
    static constexpr Kind Drill = Kind("DrillSheet", 159, 180).frames("0,2,1", 2).loops().foot();
    static constexpr Kind Smoke = Kind("DrillSmokeSheet", 90, 90).fadesOut(0.05, 0).moves([](Particle& p) {
        p.fall();
        p.vx *= 0.9f;
        p.scale(p.scaleX + 0.1);
    });
    Tint tint{0xFFFFFF};
    // Starts with none left, so frame() does not touch drill before play() has set it. -1 later
    // means no end, and 0 stops the smoke before the drill is removed.
    Spawns puffs{0, 2};
    Ref<Particle> drill;

    Script play() override {
        tint.alpha = 0.6;
        tint.visible = false;
        drill = &put(Drill, target.outerFront, 0, -2 * target.height);
        drill->alpha = 0;
        tween(*drill, 0.2, {.alpha = 1}, {.ease = Ease::Linear});
        co_await tween(*drill, 0.4, {.y = -target.height / 2}, {.ease = Ease::SineIn});
        puffs.start(-1);
        co_await tween(*drill, 2, {.y = 0}, {.ease = Ease::Linear});
        puffs.left = 0;
        co_await tween(*drill, 0.5, {.alpha = 0});
        remove(*drill);
    }
    void frame() override {
        if (puffs.left) tint.blink();
        if (puffs.due())
            for (int i = 0; i < 2; ++i) {
                Particle& p = put(Smoke, target.outerFront, 0, drill->y).scale(real(0.3, 0.6));
                p.vx = real(-6, 6);
                p.vy = -3;
                p.spin = whole(-20, 20);
                p.alpha = 0.8;
                if (coin()) p.under();
            }
        sweep();
    }
};

// The caster, thrown back by each, shoots ten bolts that burst where they land on the target.
struct EffectImpactElectrozap : Effect {
    static constexpr Kind Lightning = Kind("ElectrozapSheet", 177, 49).frames("0-3", 3).loops().flies(50);
    static constexpr Kind Explosion = Kind("ElectrozapExplosionSheet", 333, 287).frames("0-4", 3);
    Tint tint{0xFFFF00};
    Shake recoil{caster, {-10, 9}, {0, 0}}, shaken{target};
    Spawns bolts{10, 3};

    void frame() override {
        tint.fade(0.2);
        sweep([&](Particle& p) {
            // Explosions die in this sweep too; without the test for Lightning each would set off
            // another.
            if (!p.dead || !p.is(Lightning)) return;
            tint.alpha = 0.8;
            shaken.start(10);
            put(Explosion, stage.front, p.x, p.y).scale(real(0.5, 1)).rotation = -90 * way;
        });
        if (bolts.due()) {
            put(Lightning, stage.front, caster.x + 75 * way, caster.y - caster.height / 4)
                .aim(std::trunc(target.x + real(-20, 20)), std::trunc(target.y - target.height * real(0, 1)));
            recoil.start(15);
        }
        recoil.step();
        shaken.step();
    }
};

// static keeps the name moves to this file, so the tables of the other files do not clash with it.
static const Moves moves{
    {"Campfire", cast<EffectImpactCampfire>},
    {"Crystalknives", cast<EffectImpactCrystalknives>},
    {"Dizzy", cast<EffectImpactDizzy>},
    {"Dizzyingwinds", cast<EffectImpactDizzyingwinds>},
    {"DarkDizzyingwinds", cast<EffectImpactDizzyingwinds>},
    {"Drill", cast<EffectImpactDrill>, {.soundFrom = 150}},
    {"Electrozap", cast<EffectImpactElectrozap>},
};

}  // namespace tamlings::battle
