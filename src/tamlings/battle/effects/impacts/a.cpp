/*
 * Plays a group of impacts, most of them split in two: a script in play() sets the stages and
 * waits between them, while frame() fades the lights, steps the shakes, sends new particles and
 * answers those that hit or die. The two halves meet in the particles, tints, shakes and spawn
 * counters they share. The acid effects are one class and a variant that replaces three of its
 * hooks. The stat effect has no script: its constructor reads the ability and prepares everything
 * that frame() then runs. The table at the end ties the names to the effects.
 */
#include "tamlings/battle/effects/impacts/Jolt.h"

namespace tamlings::battle {

// One sheet with a cloud, a drop and its splash.
struct AcidSheet {
    // All three are cut from one sheet at fixed places, so another sheet with the same layout
    // gives a new variant.
    Kind cloud, drop, splash;
    constexpr AcidSheet(const char* s)
        : cloud(Kind(s, 183, 100).cut(0, 0).frames("0-2", 0).foot()),
          drop(Kind(s, 8, 17).cut(21, 334).foot().moves([](Particle& p) {
              p.y += 17;
              // Here phase is the height at which the drop lands. From -230 with a phase of -10,
              // it goes down by 17 a frame and lands after 13 frames, at -9.
              p.dead = p.y > p.phase;
          })),
          splash(Kind(s, 31, 17).cut(12, 366).frames("0-2", 2).foot()) {}
};

// A cloud gathers over the target and rains acid on it.
struct EffectImpactAcidRain : Effect {
    static constexpr AcidSheet Water{"AcidRainSheet"};
    static constexpr ColorTransform acid{1, 1, 1, 1, 50, -150, 100};
    // A reference: the sheet must outlive the effect, as the static ones do.
    const AcidSheet& sheet;
    // Where drops and splashes go; a variant may point it elsewhere.
    Container* layer = &target.outerFront;
    Tint tint;
    Spawns rain;

    explicit EffectImpactAcidRain(const AcidSheet& s = Water, uint32_t color = 0x0000FF, int time = 60)
        : sheet(s), tint(color), rain(time, 1, 9) {}

    Script play() override {
        Particle& cloud = put(sheet.cloud, target.outerFront, 0, -target.height);
        cloud.color = {1, 1, 1, 1, -60, -60, -60};
        cloud.visible = false;
        for (int i = 0; i < 3; ++i) {
            // The cloud does not change pictures by itself, so the script shows 0, 1 and 2 in
            // turn, and later goes back the same way.
            co_await frames(i ? 3 : 2);
            cloud.frame = i;
            cloud.visible = true;
        }
        // Just the cloud is left. Whatever else is put up, such as the flames of the variant,
        // holds the cloud until it dies.
        co_await until([this] { return !rain.left && particles.size() == 1; });
        tint.visible = false;
        co_await frames(2);
        cloud.frame = 1;
        co_await frames(3);
        cloud.frame = 0;
        co_await frames(3);
        remove(cloud);
    }
    // One drop in three lights the tint.
    virtual void lands() {  // a drop
        if (!whole(0, 2)) tint.alpha = 0.3;
    }
    // Called in every frame; the variant blinks here instead of fading.
    virtual void glow() { tint.fade(0.15); }
    virtual void dries(Particle&) {}  // a splash
    void frame() override {
        if (rain.due())
            for (int i = 0; i < 2; ++i) {
                Particle& drop = put(sheet.drop, *layer, whole(-75, 80), -target.height - whole(26, 50));
                drop.under().scale(real(0.6, 0.9)).color = acid;
                drop.phase = whole(-11, -6);
            }
        glow();
        // A drop's death makes its splash, and a splash's death calls dries(), so the chain runs
        // on from frame to frame.
        sweep([&](Particle& p) {
            if (!p.dead) return;
            if (p.is(sheet.splash)) dries(p);
            if (!p.is(sheet.drop)) return;
            // The splash is as large as its drop.
            Particle& splash = put(sheet.splash, *layer, p.x, p.y).scale(p.scaleX);
            splash.color = acid;
            splash.update();
            lands();
        });
    }
};

// The same, and where a drop has splashed a flame burns.
struct EffectImpactAcidBurn : EffectImpactAcidRain {
    static constexpr AcidSheet Acid{"AcidBurnRainSheet"};
    static constexpr Kind Flame =
        Kind("AcidBurnFireSheet", 78, 99).frames("0-1", 2).loops().foot(0, 10).moves([](Particle& p) {
            // Up by 0.2 a frame from 0 to 1, steady until age 11, then down by 0.1 a frame, so it
            // is dead at 21.
            p.alpha = p.age > 11 ? exact(p.alpha - 0.1) : p.alpha < 1 ? exact(p.alpha + 0.2) : p.alpha;
            p.dead = p.age > 11 && p.alpha <= 0;
            if (p.age % 2 == 0) {
                // vx is no speed here but 1 or -1, and keeps the flame facing one way while its
                // size flickers.
                p.scaleX = real(0.6, 1.2) * p.vx;
                p.scaleY = real(0.5, 1.1);
            }
        });
    EffectImpactAcidBurn() : EffectImpactAcidRain(Acid, 0x660099, 45) {
        layer = &target.front;
        tint.alpha = 0.6;
        // Hidden, but with its strength set: glow() makes it blink and does not fade it.
        tint.visible = false;
    }
    // No light when a drop lands; the flames bring it.
    void lands() override {}
    void dries(Particle& splash) override {
        Particle& flame = put(Flame, target.outerFront, splash.x, splash.y);
        flame.vx = coin() ? 1 : -1;
        flame.alpha = 0;
        flame.filters = {Filter::glow(0xB2FF0000, 15), Filter::innerGlow(0xB2FF0000, 20)};
        flame.update();
    }
    void glow() override {
        // Blinks while a flame burns. However the blinking ends, play() hides the tint afterwards.
        if (std::any_of(particles.begin(), particles.end(), [](auto& p) { return p->is(Flame); }))
            tint.blink();
    }
};

// Three slides of snow crash onto the target.
struct EffectImpactAvalanche : Effect {
    static constexpr Kind Snow = Kind("AvalancheSheet", 483, 482).frames("0-8", 3).hits(5).foot(-30, 150);
    Tint tint{0xB8D0E7, 0xB3C2C2}, flash{stage.front, 0xFFFFFF};
    Shake screen, shaken{target};
    Spawns slides{3, 5};

    // The lights go at different speeds: from 1, the flash is out after 3 frames and the tint
    // after 50.
    void frame() override {
        flash.fade(0.4);
        tint.fade(0.02);
        screen.step();
        shaken.step();
        sweep([&](Particle& p) {
            if (p.hit) {
                tint.alpha = flash.alpha = 1;
                screen.start(20);
                shaken.start(25);
            }
        });
        // After the sweep, so a new slide is first looked at in the next frame.
        if (slides.due()) put(Snow, target.front, real(-50, 50)).mirror(target.isPlayer);
    }
};

// A ball of lightning swells over the target in the dark, and strikes it while the caster hops about.
struct EffectImpactBallLightning : Effect {
    static constexpr Kind Ball = Kind("BalllightningSheet", 200, 200);
    static constexpr Kind Spark =
        Kind("BalllightningSheet", 200, 200).frames("1-6", 1).loops().hits("1,4").moves([](Particle& p) {
            // A new angle at the start of each round of six pictures.
            if (p.age % 6 == 0) p.rotation = real(0, 360);
        });
    static constexpr Kind Strike = Kind("BalllightningStrikeSheet", 102, 538).frames("0-2", 2).foot();
    Tint tint{0xFFFFFF}, flash{stage.front, 0xFFFFFF}, night{stage.back, 0x000000};
    Shake screen{{-4, 4}, {0, 4}}, shaken{target, {-4, 4}, {-4, 4}};
    // -1 for no end; frame() stops the strikes with the shake instead.
    Spawns strikes{-1, 1};
    // The caster's speed in its present hop, negative upwards.
    float hop = 0;

    Script play() override {
        Particle& ball = put(Ball, target.outerFront, 0, -target.height / 2).scale(0);
        ball.alpha = 0.9;
        tween(night, 0.8, {.alpha = 0.7}, {.ease = Ease::Linear});
        co_await tween(ball, 0.8, {.scale = 1}, {.ease = Ease::StrongIn});
        Particle& spark = put(Spark, target.outerFront, ball.x, ball.y).under(1);
        screen.start(90);
        // Sets the length of the whole storm: strikes and new hops go by what is left of this
        // shake, and the wait below must match it.
        shaken.start(90);
        co_await frames(90);
        // It loops, so it has to be taken away.
        remove(spark);
        tween(night, 0.8, {.alpha = 0});
        co_await tween(ball, 0.8, {.scale = 0}, {.ease = Ease::StrongOut});
        remove(ball);
    }
    void frame() override {
        tint.fade(0.1);
        flash.fade(0.1);
        screen.step();
        shaken.step();
        if (caster.y < caster.homeY)
            caster.y = std::min(caster.y + std::exchange(hop, hop + 1.2f), caster.homeY);
        else if (shaken.left) {
            caster.y -= 10;
            hop = -8.8;
        }
        // In this order the counter is not asked once the shake is over.
        if (shaken.left && strikes.due()) {
            // A new random wait before the next strike.
            strikes.wait = whole(2, 4);
            Particle& strike = put(Strike, target.outerFront, 0, -target.height / 2);
            strike.scaleY = real(1.5, 2);
            strike.rotation = whole(-40, 40);
            flash.alpha = 0.5;
        }
        sweep([&](Particle& p) {
            if (p.hit) tint.alpha = 0.6;
        });
    }
};

// A barb drops onto the target and squashes it; at the end it springs back.
struct EffectImpactBarbedbash : Effect {
    static constexpr Kind Barb = Kind("Barbedbash1Sheet", 119, 214).frames("0-2", 2).loops().foot();
    static constexpr Kind Landing = Kind("Barbedbash2Sheet", 184, 175).frames("0-2", 4).foot();
    Tint tint{0x990000, 0x443E66}, flash{stage.front, 0xFFFFFF};
    Shake screen{{-10, 10}, {0, 10}};

    Script play() override {
        Particle& barb = put(Barb, target.outerFront, 0, -300);
        barb.alpha = 0;
        tween(barb, 0.25, {.alpha = 1}, {.ease = Ease::Linear});
        // Starts after 0.3, just as the barb lands, and the flash shortly before it. These run
        // side by side; the script waits for the fall alone.
        tween(target, 0.05, {.scaleY = 0.3}, {.ease = Ease::Linear, .delay = 0.3});
        after(0.27, [this] { flash.alpha = 0.8; });
        co_await tween(barb, 0.3, {.y = 0}, {.ease = Ease::StrongIn});
        remove(barb);
        put(Landing, target.outerFront);
        tint.alpha = 1;
        screen.start(40);
        co_await until([this] { return quiet(); });
        // The target stays squashed until here, so the script must reach this line.
        co_await tween(target, 1, {.scaleY = target.restY}, {.ease = Ease::ElasticOut, .delay = 0.25});
    }
    void frame() override {
        tint.fade(0.04);
        flash.fade(0.03);
        screen.step();
        sweep();
    }
};

// Rays of sun come down on the caster, and leaves.
struct EffectImpactBask : Effect {
    // Has no sheet; shine() draws the ray as a line on it.
    static constexpr Kind Ray = Kind().flies(15);
    static constexpr Kind Leaf =
        Kind("BaskLeafSheet", 78, 81).frames("0-7", 3).loops().fadesIn(0.1).moves([](Particle& p) {
            p.y += 8;
            // vx is the width of the sway, not a speed.
            p.sway(p.vx);
            if (p.y > 0) {
                p.alpha = exact(p.alpha - 0.1);
                // Below 0, not at 0: from full strength that takes 11 frames under the ground
                // line.
                p.dead = p.alpha < 0;
            }
        });
    Tint tint{caster, 0xFFFF00};
    Spawns rays{10, 6}, leaves{10, 2};
    const double sky = std::trunc(stage.top.height());

    void shine() {
        const double x = std::trunc(real(-150, 150)), y = std::trunc(real(-50, 50)), half = real(25, 50);
        // Starts at the top of the stage and is aimed at a point round the caster, whose depth y
        // also picks the layer.
        Particle& ray = put(Ray, caster.around(y - 1), 0, -sky).aim(x, y);
        ray.add(make<Shape>())
            ->line(real(1, 3), Color::rgb(0xFFFFCC, real(0, 0.6)))
            .path({{float(-half), 0}, {float(half), 0}});
    }
    void frame() override {
        tint.fade(0.1);
        if (rays.due())
            for (int i = 0; i < 10; ++i) shine();
        if (leaves.due()) {
            // The number left is odd and even by turns, which sends leaves before and behind the
            // caster alternately, and mirrors them to match.
            Particle& leaf = put(Leaf, leaves.left % 2 ? caster.outerBack : caster.outerFront, whole(-70, 69),
                                 -caster.height - 200);
            leaf.scale(real(0.3, 1)).mirror(leaves.left % 2 == 0).vx = coin() ? 10 : -10;
        }
        sweep([&](Particle& p) {
            // Leaves die as well, but just the rays light the caster up.
            if (p.dead && p.is(Ray)) tint.alpha = 0.6;
        });
    }
};

// Two arms grab the target, carry it over the caster and slam it down on its head.
struct EffectImpactBodyslam : Effect {
    static constexpr Kind Arm =
        Kind("BodyslamArmSheet", 380, 210).frames("0-2", 3).holds().leftEnd().scenery();
    static constexpr Kind Explosion = Kind("BodyslamExplosionSheet", 878, 470).frames("0-2", 5);
    Shake screen{{-5, 5}, {-3, 3}};

    Script play() override {
        // Both arms belong to the target's container, so they travel and turn with it.
        Particle& front = put(Arm, target.container, 0, 25).mirror(!target.isPlayer);
        Particle& back = put(Arm, target.container, -25 * way, -25).mirror(!target.isPlayer);
        // To the bottom of the container, so that the target is between the arms.
        target.container.addAt(Ref(&back), 0);
        co_await until([&] { return back.done; });
        tween(target.container, 0.25, {.rotation = -90 * way});
        co_await tween(target, 0.25, {.x = caster.x, .y = caster.y - caster.height - 100});

        tween(target.container, 0.1, {.rotation = 0});
        // Upside down in the same place: a picture 200 high normally starts at -200 and reaches
        // down to 0; flipped, it starts at 0 and reaches up to -200.
        target.picture.scaleY = -1;
        target.picture.y = 0;
        co_await tween(target, 0.1, {.x = target.homeX, .y = target.homeY});

        screen.start(30);
        put(Explosion, stage.front, target.x, target.y);
        tween(front, 0.25, {.alpha = 0});
        tween(back, 0.25, {.alpha = 0});
        co_await tween(target, 0.05, {.scaleY = 0.2f * target.restY});
        tween(target, 0.75, {.scaleY = target.restY}, {.ease = Ease::ElasticOut, .delay = 1});
        // Upright again after 0.95, before the target springs up at 1, while it is still flat.
        co_await tween(target.picture, 0.2, {.y = -target.height, .scaleY = 1}, {.delay = 0.75});
        over = true;
    }
    void frame() override {
        sweep();
        screen.step();
    }
};

// What rises round the target is of the colour of the stat that grows. It sinks when the stat gets worse.
struct EffectImpactBuff : Effect {
    // The kinds below are also told apart by address: frame by frame, rise() compares the chosen
    // one with them.
    static constexpr Kind Blob =
        Kind("BuffBlobSheet", 20, 39).frames("1,0,2,0", 6, 2).loops().falls().fadesOut(0.1, 11);
    static constexpr Kind Bubble = Kind("BuffBubbleSheet", 25, 24).frames("0-5", 3).falls();
    static constexpr Kind Speed = Kind("BuffSpeedSheet", 127, 19).frames("0-2", 3, 2).loops();
    // Faster and faster, as vx grows by 1 a frame.
    static constexpr Kind Faster = Kind(Speed).fadesOut(0.1, 6).moves([](Particle& p) { p.x += p.vx++; });
    static constexpr Kind Slower =
        Kind(Speed).fadesOut(0.1, 35).moves([](Particle& p) { p.x += (p.vx - p.x) / 20; });
    static constexpr Kind Sparkle = Kind("BuffSparkleSheet", 23, 23).oneOf("0-2").falls().fadesOut(0.1, 16);
    const Kind* kind = nullptr;
    uint32_t color = 0xFFFFFF;
    // up is -1 for rising and 1 for sinking, as y grows downwards, and is multiplied into the
    // speeds. A level of -1 sends no particles.
    int up = -1, level = -1;  // level: how much it changes, 0 to 2
    Ref<const Sheet> dyed;
    Countdown run;
    Spawns waves{0, 2, 2};
    Shape& band = show(target.masked, make<Shape>());

    EffectImpactBuff() {
        // The first stat that changes wins, in this order: defense, attack, speed.
        choose(Blob, Stat::MagicalDefense, Stat::PhysicalDefense);
        choose(Bubble, Stat::MagicalAttack, Stat::PhysicalAttack);
        choose(Speed, Stat::Speed, Stat::Speed);
        // 30, 45 or 60 frames for levels 0 to 2, with 14, 22 or 29 waves.
        run.start(30 + 15 * level);
        waves.left = (run.left - 1) / 2;
        const Color clear = Color::rgb(color, 0), full = Color::rgb(color, 0.8f);
        Gradient stripes =
            Gradient::linear({0, 0}, {0, target.height / 2}, {{0, clear}, {0.5f, full}, {1, clear}});
        stripes.repeat = true;
        // The stripes repeat at half the height, so the band has two. It starts below a target
        // that gains, or well above one that loses, and passes over it.
        band.fill(stripes).rect(-target.width / 2, up < 0 ? 0 : -2 * target.height, target.width,
                                target.height);
    }
    void choose(const Kind& k, int magical, int physical) {
        // Without an ability there are no changes, and nothing is chosen.
        const Value changes = with.ability ? with.ability->attributes : Value();
        const int m = changes[STATS[magical].key].toInt(), p = changes[STATS[physical].key].toInt();
        if (kind || !m && !p) return;
        // Speed is passed twice, and must not count as two stats.
        const bool both = m && p && magical != physical;
        color = &k == &Speed ? 0xFFFF00 : both ? 0x8800AA : m ? 0xCC0000 : 0x0000FF;
        const int by = m ? m : p;
        up = by < 0 ? 1 : -1;
        for (int i = 0; i < 3; ++i)
            if (std::abs(by) == (both ? 5 : 7) + 3 * i) level = i;
        dye(*(kind = &k));
    }
    void dye(const Kind& k) {
        const Ref<const Bitmap> plain = picture(k.sheet);
        // A copy is coloured, so the plain picture stays as it is for others.
        const Ref<Bitmap> b = plain->clone(), ink = make<Bitmap>(b->width(), b->height(), Color::rgb(color));
        // 25 is the width of one bubble, so its first picture alone gets the bright blend; 1000
        // covers the other sheets whole.
        const float bright = &k == &Bubble ? 25 : 1000;  // a bubble gets darker when it bursts
        const Rect first{0, 0, bright, 1000}, rest{bright, 0, 1000, 1000};
        b->draw(*ink, {.blend = Blend::Overlay, .clip = &first});
        b->draw(*ink, {.blend = Blend::Multiply, .clip = &rest});
        // The ink is opaque and covers the empty parts too, so the outline is taken back from the
        // plain picture.
        b->setAlpha(*plain, {0, 0, b->width(), b->height()}, 0, 0);
        dyed = make<Sheet>(b, k.width, k.height);
    }
    void rise() {
        const double x = whole(-80, 80), low = whole(0, 19);
        const bool blob = kind == &Blob;
        Container& layer = coin() ? target.outerFront : target.outerBack;
        if (kind == &Speed) {
            Particle& p = put(up < 0 ? Faster : Slower, layer, -150 - low, -real(0, target.height));
            p.sheet = dyed;
            p.vx = up < 0 ? 15 + 5 * level : -p.x / 2;
            p.scaleX = real(0.5, 1.5);
            p.scaleY = real(0.6, 1);
            p.alpha = real(0.6, 1);
            return;
        }
        // A rising one starts near the ground, a sinking one above the target.
        Particle& p = put(*kind, layer, x, up < 0 ? -low : blob ? low - 270 : -target.height - low);
        p.sheet = dyed;
        p.vy = up * (blob ? 5 : 6);
        // Pulls the way it already goes, so blobs gather speed and bubbles keep theirs.
        p.gravity = blob ? up * 0.9 : 0;
        p.scale(blob ? real(0.6, 1) : real(1, 1.4)).alpha = 0.7;
        if (blob && up > 0) p.scaleY = -p.scaleY;
    }
    void sparkle() {
        Particle& p = put(Sparkle, target.outerFront, whole(-80, 80), -real(0, target.height / 2));
        // Sinking sparkles start in the upper half, rising ones in the lower, so both have room to
        // move.
        if (up > 0) p.y -= target.height / 2;
        p.vy = 2 * up;
        p.spin = whole(5, 14);
        p.scale(real(0.5, 0.9)).alpha = 0.9;
    }
    void frame() override {
        run.step();
        // Twice the target's height over the whole run: for a height of 200 at level 0, about 13.3
        // a frame for 30 frames.
        band.y += up * 2 * target.height / (30 + 15 * level);
        if (waves.due())
            for (int i = 0; i <= level; ++i) {
                rise();
                if (i) sparkle();
            }
        sweep();
    }
};

// Bodyslam names Jolt for onSelf, as its own script carries the target over to a separate caster.
static const Moves moves{
    {"AcidBurn", cast<EffectImpactAcidBurn>},
    {"AcidRain", cast<EffectImpactAcidRain>},
    {"BallLightning", cast<EffectImpactBallLightning>, {.soundFrom = 200}},
    {"Bask", cast<EffectImpactBask>},
    {"Avalanche", cast<EffectImpactAvalanche>},
    {"DarkAvalanche", cast<EffectImpactAvalanche>},
    {"Barbedbash", cast<EffectImpactBarbedbash>},
    {"DarkBarbedbash", cast<EffectImpactBarbedbash>},
    {"Buff", cast<EffectImpactBuff>},
    {"Bodyslam", cast<EffectImpactBodyslam>, {.onSelf = cast<Jolt>}},
};

}  // namespace tamlings::battle
