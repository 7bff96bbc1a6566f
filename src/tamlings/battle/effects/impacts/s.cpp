/*
 * Plays battle effects, one struct for each, built from particles, colour tints and shakes round a
 * caster and a target. The constant Kinds describe how a sort of particle looks, moves and dies;
 * put() makes particles of them, and frame() advances them through sweep(), whose callback turns a
 * landing, hit or death into the next particle, flash or shake. Where the order of events matters,
 * a play() coroutine waits for frames, seconds, tweens or particles and steers frame() through
 * shared members such as Spawns and flags. The table at the end ties move names to the effects.
 */
#include "tamlings/battle/effects/impacts/Flame.h"
#include "tamlings/battle/effects/impacts/Jolt.h"

namespace tamlings::battle {

// Flames and puffs of smoke spring up round the target.
struct EffectImpactScorcher : Effect {
    static constexpr Kind Flame =
        Kind("ScorcherFlamesSheet", 50, 30).frames("0-1", 2).loops().foot().moves([](Particle& p) {
            flicker(p, 20);
        });
    static constexpr Kind Smoke =
        Kind("ScorcherSmokeSheet", 141, 120).frames("0-7", 2).falls().fadesOut(0.05, 0);
    Tint tint{0xFF0000};
    Shake shaken{target, {-3, 1}, {-3, 2}};
    Spawns fires{25, 2};

    EffectImpactScorcher() {
        tint.alpha = 0.6;
        tint.visible = false;
    }
    void frame() override {
        if (!particles.empty()) tint.blink();
        if (fires.due()) {
            shaken.start(15);
            for (int i = 0; i < 2; ++i) {
                const double x = real(-100, 100), y = real(-25, 25);
                // Flame and smoke share a layer picked from y, so both stand on the same side of
                // the target. The smoke starts 30 higher and gets a negative vy, which is upwards.
                Container& layer = target.around(y + 10);
                put(Flame, layer, x, y);
                put(Smoke, layer, x, y - 30).scale(real(0.6, 1)).vy = -real(3, 6);
            }
        }
        sweep();
        shaken.step();
    }
};

// The target spins down into a hole in the ground, and comes out of another one.
struct EffectImpactSinkHole : Effect {
    // Pictures 0 to 3 take 2 frames each, 8 in all, so the hit at 8 comes as picture 4 starts, the
    // one held for 33. play() moves the creature on this hit, so keep the two numbers together.
    static constexpr Kind Hole =
        Kind("SinkHoleSheet1", 298, 90).frames("0*2,1*2,2*2,3*2,4*33,5*2,6*2,7*2,8*2,9*2", 1).hits(8);
    static constexpr Kind Ground = Kind("SinkHoleSheet2", 225, 238).foot().scenery();
    // Only references are kept, so the Kinds handed to the constructor must outlive the effect;
    // the static ones used here do.
    const Kind &hole, &ground;
    const double size;  // of the first hole when it opens
    Tint tint{0xFFFFFF};
    Shake upDown{{0, 0}, {0, 5}}, sideways{{-6, 6}, {0, 0}}, landing{{-10, 10}, {0, 9}};
    // While this is set, frame() leaves out sweep(), which holds the second hole still at its open
    // picture until the creature is out of it.
    bool rising = false;

    explicit EffectImpactSinkHole(const Kind& hole = Hole, const Kind& ground = Ground, double size = 1)
        : hole(hole), ground(ground), size(size) {}
    Script play() override {
        Container& creature = target.container;
        const Point home{creature.x, creature.y};
        Particle& above =
            put(ground, target.sprite, 0, 68).scale(4);  // only its lower edge is to hide something
        // The mask is not to be drawn itself. It is in place before the creature moves, so that
        // the fall to y 400 takes the creature out of view.
        above.visible = false;
        creature.mask = Ref(&above);

        Particle& first = put(hole, target.outerBack, 0, 60).scale(size);
        co_await hit(first);
        // 1080 is three whole turns, and the way back ends at -1080, so the creature stands
        // upright at the end without a reset.
        tween(creature, 1, {.rotation = 1080}, {.ease = Ease::SineIn});
        tween(creature, 1, {.y = 400}, {.ease = Ease::BackIn});
        co_await gone(first);
        target.sprite.shadow->visible = false;
        upDown.start(26);
        co_await frames(31);
        sideways.start(26);
        co_await frames(31);

        Ref<Particle> second = &put(hole, target.outerBack, 90, -100).scale(0.4);
        above.scale(1.6);
        above.x = 90;
        above.y = -92;
        co_await hit(*second);
        rising = true;
        creature.scaleX = creature.scaleY = 0.4;
        creature.x += 90;
        creature.y = -50;
        // The way back takes 0.8 s: x runs evenly home from 90 beside it, while y rises to -600 in
        // 0.4 s and drops home in the next 0.4 s, which makes an arc. Squash, landing shake and
        // white tint are delayed by 0.8 s to meet the landing.
        tween(creature, 0.8, {.x = home.x, .scale = 1, .rotation = -1080}, {.ease = Ease::Linear});
        tween(creature, 0.4, {.y = -600}, {.ease = Ease::SineOut});
        tween(creature, 0.4, {.y = home.y}, {.ease = Ease::SineIn, .delay = 0.4});
        tween(target, 0.1, {.scaleX = 1, .scaleY = 0.2}, {.ease = Ease::SineOut, .delay = 0.8});
        tween(target, 1, {.scaleX = target.restX, .scaleY = target.restY},
              {.ease = Ease::ElasticOut, .delay = 0.9});
        after(0.8, [this] {
            landing.start(31);
            tint.alpha = 1;
            tween(tint, 1.4, {.alpha = 0}, {.ease = Ease::Linear});
            after(1, [this] { over = true; });
        });
        // The creature starts at y -50 and counts as out of the hole above -100. The mask must go
        // then, or it would hide the creature on its way down, and sweep() may run again so that
        // the hole closes.
        co_await until([&creature] { return creature.y < -100; });
        creature.mask = nullptr;
        rising = false;
        target.sprite.shadow->visible = true;
    }
    void frame() override {
        upDown.step();
        sideways.step();
        landing.step();
        if (!rising) sweep();
    }
};

// The same, and the holes turn.
struct EffectImpactRockyroad : EffectImpactSinkHole {
    static constexpr Kind Hole =
        Kind("RockyroadSheet", 450, 190).frames("0-2*5,3-5*5,3-5,3", 2).hits(15).moves([](Particle& p) {
            // On even ages the hole grows by 0.2 up to 1, and after age 60 it shrinks by 0.2 down
            // to 0.3. Opened at 0.3 it goes 0.5, 0.7, 0.9, 1; the second hole starts at 0.4 and
            // goes 0.6, 0.8, 1.
            if (p.age % 2 == 0) p.scale(std::clamp(p.scaleX + (p.age > 60 ? -0.2 : 0.2), 0.3, 1.));
        });
    static constexpr Kind Ground = Kind("RockyroadMaskSheet", 448, 439).foot(0, 17).scenery();
    EffectImpactRockyroad() : EffectImpactSinkHole(Hole, Ground, 0.3) {}
};

// A claw rises out of a puddle and squeezes the target.
struct EffectImpactSnappingclaw : Effect {
    static constexpr Kind Puddle = Kind("SnappingclawPuddleSheet", 241, 120)
                                       .frames("0-10,5-10*3,11-16", 3)
                                       .hits("4-10,12-16,18-22,24-28");
    // vx is no speed here: it holds the height at which the bubble bursts. With vx 180, a bubble
    // that starts at y 300 with vy -11 is at 179 after 11 steps, and dies.
    static constexpr Kind Bubble =
        Kind("SnappingclawBubbleSheet", 40, 40).fadesIn(0.2).moves([](Particle& p) {
            p.y += p.vy;
            p.sway(p.wave);
            p.dead = p.y < p.vx;
        });
    static constexpr Kind Splash = Kind("SnappingclawSplashSheet", 77, 78).frames("0-1", 3);
    static constexpr Kind Claw = Kind("SnappingclawClampSheet", 259, 187)
                                     .frames("0-3", 4, 15)
                                     .hits(2)
                                     .fadesOut(0.1, 27)
                                     .corner(-119, -177)
                                     .moves([](Particle& p) {
                                         // The claw slides up by 10 a frame: 94 at age 0, 4 at age
                                         // 9, and the lower bound stops it at -10 from age 11 on.
                                         if (p.age < 12) p.slide.y = std::max(94 - 10 * p.age, -10);
                                     });
    Tint flash{stage.front, 0xFFFFFF};
    Shake screen;

    Script play() override {
        put(Puddle, stage.front, target.x, target.y);
        return {};
    }
    void frame() override {
        // Fading and shaking come before sweep(), so a flash set to 1 in there is not weakened
        // until the next frame.
        flash.fade(0.5);
        screen.step();
        sweep([&](Particle& p) {
            if (p.is(Bubble) && p.dead)
                put(Splash, stage.front, std::trunc(p.x), std::trunc(p.y)).scale(1.25);
            if (!p.hit) return;
            if (p.is(Claw)) {
                flash.alpha = 1;
                screen.start(20);
                target.scaleX = 0.2;
                tween(target, 0.5, {.scaleX = target.restX}, {.ease = Ease::ElasticOut, .delay = 1.5});
            } else if (p.frame == 4) {
                // Picture 4 comes once in the puddle's sequence, before the repeats of 5 to 10, so
                // a hit on it means the claw, and the puddle's other hits make bubbles. slide.y
                // starts at 94 to match the claw's first step.
                put(Claw, stage.front, target.x, target.y + 10).under(stage.front.indexOf(&p)).slide.y = 94;
            } else {
                Particle& bubble = put(Bubble, stage.front, target.x + real(-100, 100), target.y);
                bubble.scale(real(0.5, 1.1)).vy = -real(10, 13);
                bubble.wave = coin() ? 3 : -3;
                bubble.vx = target.y - real(50, 200);
            }
        });
    }
};

// Six blobs of water fly in an arc to the target, and burst.
struct EffectImpactSplash : Effect {
    static constexpr Kind Blob = Kind("SplashSheet", 255, 215).frames("0-1", 4).loops();
    static constexpr Kind Burst = Kind("SplashSheet", 255, 215).frames("3-5", 2);
    Tint tint{0x0000FF};
    Spawns shots{6, 6, 6};

    // Runs by itself for each blob: frame() does not wait for it, so blobs can be in the air
    // together. The blob lies in a layer of the caster, hence its path is relative to the caster.
    Script shoot() {
        const Point offset(whole(-40, 39), whole(-40, 39));
        const Point to = Point{target.x - caster.x, target.y - caster.y - target.height / 2} + offset;
        Particle& blob =
            put(Blob, target.isPlayer ? caster.outerFront : caster.outerBack, 0, -caster.height / 2);
        blob.scale(real(0.7, 1)).alpha = 0.8;
        blob.scaleY = way;
        // Taking caster.x away turns a stage position into one relative to the caster: with the
        // caster at -200 the top is at 230, which is x 30 on the stage.
        const Point top(30 - caster.x, (target.isPlayer ? 0 : target.y - caster.y) + whole(-280, -220));
        co_await tween(blob, 0.8, {.x = to.x, .y = to.y, .through = {top}},
                       {.ease = Ease::Linear, .turn = true});
        remove(blob);
        tint.alpha = 0.6;
        // The same offset is used again, now relative to the target, so the burst is where the
        // blob arrived.
        Particle& burst = put(Burst, target.outerFront, offset.x, offset.y - target.height / 2);
        burst.scale(real(0.4, 0.8)).rotation = whole(0, 359);
        burst.alpha = 0.8;
    }
    void frame() override {
        tint.fade(0.1);
        if (shots.due()) shoot();
        sweep();
    }
};

// Three clouds and a rainbow, and it pours.
struct EffectImpactSpringshower : Effect {
    static constexpr Kind Cloud =
        Kind("SpringshowerSheet", 200, 100).cut(0, 0).frames("0-2", 3).holds().scenery();
    static constexpr Kind Rainbow =
        Kind("SpringshowerSheet", 200, 100).cut(0, 0).frames("3-7", 2).holds().scenery();
    static constexpr Kind Drop = Kind("SpringshowerSheet", 28, 32).cut(0, 800).rightEnd().falls(-12);
    static constexpr Kind Splash = Kind("SpringshowerSheet", 40, 18).cut(0, 831).frames("0-4", 2).foot();
    Tint tint{0x0000FF};
    Spawns showers{26, 2, 23};

    Script play() override {
        std::vector<Particle*> sky;
        for (const Point at : {Point{0, -30}, {-70, -15}, {50, 0}}) {
            sky.push_back(&put(Cloud, target.outerFront, at.x, at.y - target.height));
            co_await frames(2);
        }
        co_await frames(5);
        sky.push_back(&put(Rainbow, target.outerFront, 0, -target.height - 70).under(1));
        co_await until([this] { return quiet(); });
        for (Particle* p : sky) tween(*p, 0.5, {.alpha = 0});
        co_await seconds(0.6);
    }
    void frame() override {
        tint.fade(0.1);
        if (showers.due())
            for (int i = 0; i < 10; ++i) {
                Particle& p = put(Drop, target.outerFront, whole(-100, 100), whole(-10, 10) - target.height);
                // The anchor is the picture's right end, and the turn by 90 points that end down.
                // So p.x and p.y are the drop's lower tip, and the splash can be put there
                // unchanged.
                p.under().scale(real(0.7, 1)).rotation = 90;
                p.vy = 18;
            }
        sweep([&](Particle& p) {
            // A drop is still handed over in the step in which it dies, which is the moment for
            // its splash.
            if (!p.dead || !p.is(Drop)) return;
            put(Splash, target.outerFront, p.x, p.y).under();
            if (!whole(0, 2)) tint.alpha = 0.3;
        });
    }
};

// Stalactites drop round the target, and break into dust and stones.
struct EffectImpactStalactite : Effect {
    static constexpr Kind Stone =
        Kind("StalactiteSheet", 131, 45).frames("0-2", 2, 1).loops().rightEnd().moves([](Particle& p) {
            p.fall();
            p.dead = p.y >= 0;
        });
    static constexpr Kind Dust = Kind("ExplosionSheet", 175, 120).frames("0-6", 2, 3).foot();
    static constexpr Kind Chip = Kind("RockSheet", 17, 16).oneOf("0-3").falls().lives(26);
    Tint tint{0xFFFFFF};
    // A count of -1 goes on without end, so stones keep coming until play() sets left to 0 after
    // 1.2 s; those already in the air still come down and break.
    Spawns stones{-1, 3, 2};

    Script play() override {
        co_await seconds(1.2);
        stones.left = 0;
    }
    void land(const Particle& p) {
        tint.alpha = 0.6;
        put(Dust, target.outerFront, std::trunc(p.x)).scale(p.scaleX);
        // The chips fly up in a fan. Their starts, i % 3 * 5 - 5, are -5, 0 and 5, six of each. At
        // -90 degrees a chip goes straight up with vy -10, at -135 vx and vy are both about -7.
        for (int i = 0; i < 18; ++i) {
            const double angle = real(-135, -45) * M_PI / 180;
            Particle& chip =
                put(Chip, target.outerFront, std::trunc(p.x + i % 3 * 5 - 5)).scale(real(0.5, 1));
            chip.rotation = angle * 180 / M_PI;
            chip.vx = 10 * std::cos(angle);
            chip.vy = 10 * std::sin(angle);
            chip.gravity = 0.6;
        }
    }
    void frame() override {
        tint.fade(0.1);
        if (stones.due()) {
            Particle& p = put(Stone, target.outerFront, whole(-60, 60), -300).scale(real(0.5, 1));
            p.rotation = 90;
            p.vy = 10;
            p.gravity = 0.9;
        }
        sweep([&](Particle& p) {
            if (p.dead && p.is(Stone)) land(p);
        });
    }
};

// The caster springs at the target and knocks it to the edge of the stage.
struct EffectImpactStrike : Effect {
    static constexpr Kind Star = Kind("StrikeStarSheet", 58, 58);
    Tint tint{0xFF0000};
    Shake screen{{-5, 5}, {0, 5}};

    Script play() override {
        co_await tween(caster, 0.5,
                       {.x = target.x + 0.3f * target.width, .y = target.y - 0.3f * target.height},
                       {.ease = Ease::ElasticIn});
        // Not waited for: the caster goes home while the target is being knocked away.
        tween(caster, 0.25, {.x = caster.homeX, .y = caster.homeY});
        screen.start(15);
        tint.alpha = 0.8;
        for (int i = 0; i < 5; ++i)
            fling(put(Star, stage.front, target.x + real(-50, 50), target.middle().y));
        target.container.rotation += 20 * way;
        co_await tween(target, 0.15, {.x = std::trunc(stage.width / 2) * way, .scaleX = 0.5});
        co_await seconds(0.5);
        target.container.rotation = 0;
        co_await tween(target, 0.25, {.x = target.homeX, .scaleX = target.restX});
    }
    Script fling(Particle& star) {
        co_await tween(star, 1,
                       {.x = star.x + whole(-100, 99),
                        .y = star.y - whole(50, 199),
                        .scale = 3,
                        .rotation = 1.f * whole(-50, 49),
                        .alpha = 0});
        star.dead = true;
    }
    void frame() override {
        tint.fade(0.1);
        sweep();
        screen.step();
    }
};

// The caster vanishes into a spiral; three others open at the target, and it is back.
struct EffectImpactTeleport : Effect {
    static constexpr Kind Opens = Kind("TeleportSheet", 420, 420).frames("0-10", 2);
    static constexpr Kind Closes = Kind("TeleportSheet", 420, 420).frames("10-0", 2);
    static constexpr Kind Back = Kind("TeleportSheet", 420, 420).frames("0-4", 2);
    static constexpr Kind Icon = Kind("TeleportIconsSheet", 50, 50).frames("0-3", 0).moves([](Particle& p) {
        if (!p.done) {  // phase: where the ground is
            p.x += p.vx;
            p.y += p.vy;
            if (p.y >= p.phase) {
                p.y = p.phase;
                // An icon rebounds with 0.4 of its speed and rests when that is below 1.1. One
                // that lands at 10 leaves at -4, lands again at 3, leaves at -1.2, and comes to
                // rest at the third touch; from then on it only fades.
                p.vy *= -0.4f;
                p.done = std::abs(p.vy) < 1.1f;
            }
            ++p.vy;
        }
        if (p.done) {
            p.alpha = exact(p.alpha - 0.05);
            p.dead = p.alpha <= 0;
        }
    });
    Tint tint{0x33CCFF}, flash{stage.front, 0xFFFFFF};
    Shake screen, shaken{target};

    Wait<> spiral(const Kind& kind, Container& layer, double x, double y) {
        return gone(put(kind, layer, x, y).mirror(way > 0));
    }
    Script play() override {
        caster.container.alpha = 0;
        co_await spiral(Closes, caster.front, -25 * way, -85);
        for (int i = 0; i < 3; ++i) {
            flash.alpha = 1;
            screen.start(20);
            co_await spiral(Opens, stage.front, target.x, target.y - std::floor(target.height / 2));
        }
        flash.alpha = 1;
        screen.start(20);
        // Started but not waited for: the caster's last spiral runs while the icons spill and the
        // target shakes.
        Script back = appear();
        // i / 3 makes three icons of each of the pictures 0 to 3.
        for (int i = 0; i < 12; ++i) spill(i / 3);
        for (int i = 0; i < 3; ++i) {
            tint.alpha = 1;
            shaken.start(25);
            co_await frames(6);
        }
    }
    Script appear() {
        co_await spiral(Back, caster.front, -25 * way, -85);
        flash.alpha = 1;
        screen.start(20);
        caster.container.alpha = 1;
    }
    void spill(int kind) {
        // Only 0 counts as far, so the front layer is the likelier one. The ground in phase fits
        // the layer: up to 75 below target.y in front, up to 75 above it behind.
        const bool near = whole(0, 2);
        Particle& p =
            put(Icon, near ? stage.front : stage.back, target.x, target.y - std::floor(target.height / 2));
        p.frame = kind;
        p.vx = real(-4, 5);
        p.vy = -real(5, 15);
        p.phase = std::trunc(target.y + (near ? real(0, 75) : real(-75, 1)));
    }
    void frame() override {
        flash.fade(0.4);
        tint.fade(0.05);
        screen.step();
        shaken.step();
        sweep();
    }
};

// Eight spinning rockets, and fireworks over the caster's head.
struct EffectImpactThebigfinale : Effect {
    static constexpr Kind Rocket =
        Kind("ThebigfinaleProjectileSheet", 133, 155).frames("0-2", 3, 2).loops().fadesIn(0.2).falls();
    static constexpr Kind Works[] = {Kind("ThebigfinaleFireworksSheet", 116, 118).frames("0,3,6,9,12", 3),
                                     Kind("ThebigfinaleFireworksSheet", 116, 118).frames("1,4,7,10,13", 3),
                                     Kind("ThebigfinaleFireworksSheet", 116, 118).frames("2,5,8,11,14", 3)};
    static constexpr Kind Burst = Kind("ThebigfinaleExplosionSheet", 179, 264).frames("0-6", 3);
    Tint tint{0xBEED8D}, flash{stage.front, 0xFFFFCC};
    Shake shaken{target};
    Spawns rockets{8, 5}, works{6, 7, 16};

    void frame() override {
        tint.fade(0.02);
        flash.fade(0.04);
        shaken.step();
        sweep([&](Particle& p) {
            if (!p.is(Rocket) || !lands(p)) return;
            tint.alpha = 0.6;
            flash.alpha = 0.8;
            shaken.start(15);
            put(Burst, stage.front, std::trunc(p.x), std::trunc(p.y));
        });
        if (works.due()) {
            static constexpr int places[] = {0, 2, 1, 2, 0, 1};
            // The index relies on due() having counted down first, so that left runs from 5 to 0.
            // The works come as 1, 0, 2, 1, 2, 0, where 0 is 75 left of the caster, 1 above it and
            // 2 is 75 right.
            const int i = places[works.left];
            put(Works[i], stage.front, caster.x + 75 * (i - 1), caster.y - caster.height - real(-40, 60));
        }
        if (rockets.due()) lob(Rocket);
    }
};

// Five bolts of lightning strike the target.
struct EffectImpactVoltage : Effect {
    static constexpr Kind Bolt = Kind("VoltageSheet1", 294, 846).frames("0,1*2", 3).corner(-147, 0);
    static constexpr Kind Spark = Kind("VoltageSparkSheet", 333, 287).frames("0-3,4*2", 2);
    Tint tint{0xFFFFFF}, flash{stage.front, 0xFFFFFF};
    Shake screen{{-5, 5}, {0, 5}};
    Spawns bolts{5, 3};

    EffectImpactVoltage() {
        tint.alpha = 0.6;
        tint.visible = false;
    }
    void add(const Kind& kind, double y, double slim, double high) {
        Particle& p = put(kind, stage.front, target.x + real(-60, 60), y).mirror(coin());
        // Multiplied and not set, so that what mirror() did to scaleX is kept; scaleY is set
        // outright.
        p.scaleX *= real(slim, slim + 0.5);
        p.scaleY = real(high, high + 0.5);
        p.rotation = real(-30, 30);
    }
    void frame() override {
        flash.fade(0.5);
        sweep([&](Particle&) { tint.blink(); });
        if (bolts.due()) {
            add(Bolt, -stage.top.height(), 0.3, 0.7);
            add(Spark, target.y - real(20, 25), 0.5, 0.5);
            flash.alpha = 0.8;
            screen.start(15);
        }
        screen.step();
    }
};

// A willow grows behind the target, and lashes it with its vines.
struct EffectImpactWickedWillow : Effect {
    static constexpr Kind Tree = Kind("ImpactWickedWillowSheet1", 363, 367).foot().scenery();
    // It comes out of the ground as far as its phase lets it, and goes back.
    static constexpr Kind Vine = Kind("ImpactWickedWillowSheet2", 19, 334).foot().moves([](Particle& p) {
        // Moves on even ages only. With phase 20, slide.y goes 334, 234, 134, 34, then would be
        // -66 and is held at 20: that is the hit, and vy turns to 100. It sinks over 120, 220 and
        // 320, and at 420 it is past the picture's height and dies.
        if (p.age % 2) return;
        p.slide.y += p.vy;
        if (p.slide.y <= p.phase) {
            p.slide.y = p.phase;
            p.vy = 100;
            p.hit = true;
        }
        p.dead = p.slide.y > 334;
    });
    Tint tint{0xFF0000};
    Shake shaken{target, {-2, 2}, {-2, 2}};
    // Starts with none, so no vine comes before play() has let the tree grow and calls start(15).
    Spawns vines{0, 3};

    Script play() override {
        Particle& tree = put(Tree, stage.back, target.x, target.y - 30).scale(0.5);
        tree.alpha = 0;
        co_await tween(tree, 0.5, {.scale = 1, .alpha = 1}, {.ease = Ease::BackOut});
        vines.start(15);
        co_await until([this] { return quiet(); });
        tween(tree, 0.5, {.scale = 0.5, .alpha = 0}, {.ease = Ease::BackIn});
        co_await seconds(0.6);
    }
    void lash() {
        // The vines stand on a flat ring that reaches 90 to each side and 10 to front and back. y
        // also gives the shade, from -20 at the back, darker, to 20 in front, lighter.
        const double angle = real(0, 2 * M_PI), y = 10 * std::sin(angle);
        const float shade = y * 2;
        Particle& p = put(Vine, target.around(y), 90 * std::cos(angle), y).scale(real(1, 1.6));
        p.rotation = real(-5, 5);
        p.color = {1, 1, 1, 1, shade, shade, shade};
        p.slide.y = 334;
        p.vy = -100;
        p.phase = real(0, 50);
    }
    void frame() override {
        tint.fade(0.05);
        if (vines.due())
            for (int i = 0; i < 3; ++i) lash();
        sweep([&](Particle& p) {
            if (p.hit) {
                shaken.start(5);
                tint.alpha = 0.6;
            }
        });
        shaken.step();
    }
};

// Links move names to effects. Snappingclaw and DarkSnappingclaw share one. Strike also names Jolt
// under onSelf, as its own script moves caster and target as two separate creatures.
static const Moves moves{
    {"Rockyroad", cast<EffectImpactRockyroad>},
    {"Scorcher", cast<EffectImpactScorcher>},
    {"SinkHole", cast<EffectImpactSinkHole>},
    {"Snappingclaw", cast<EffectImpactSnappingclaw>},
    {"DarkSnappingclaw", cast<EffectImpactSnappingclaw>},
    {"Splash", cast<EffectImpactSplash>},
    {"Springshower", cast<EffectImpactSpringshower>, {.soundFrom = 200}},
    {"Stalactite", cast<EffectImpactStalactite>},
    {"Strike", cast<EffectImpactStrike>, {.onSelf = cast<Jolt>}},
    {"Teleport", cast<EffectImpactTeleport>},
    {"Thebigfinale", cast<EffectImpactThebigfinale>},
    {"Voltage", cast<EffectImpactVoltage>},
    {"WickedWillow", cast<EffectImpactWickedWillow>},
};

}  // namespace tamlings::battle
