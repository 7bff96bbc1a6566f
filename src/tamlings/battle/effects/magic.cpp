// Spells that fill the stage. No fight uses them yet, only the viewer shows them.
#include "tamlings/battle/effects/impacts/Spike.h"

namespace tamlings::battle {

// ---- water --------------------------------------------------------------------------------------

// A bubble lifts the creature out of sight, bursts, and drops it.
struct EffectMagicWater1 : Effect {
    static constexpr Kind Small =
        Kind("MagicWater1Sheet1", 83, 83).frames("0-2", 0).fadesIn(0.1).moves([](Particle& p) {
            // Age 36 is the turning point. At 38 the picture becomes 1, at 40 it becomes 2, and at
            // 42 the bubble dies. As frame() starts the ages between -27 and 0, a bubble lives for
            // 42 to 69 frames.
            const int bursting = p.age - 36;
            if (bursting <= 0) {
                p.sway(p.wave, 0.1);
                p.y += p.vy;
            } else {
                p.frame = std::min(bursting / 2, 2);
                p.dead = bursting == 6;
            }
        });
    static constexpr Kind Large = Kind("MagicWater1Sheet2", 539, 539).frames("0-2", 0).fadesIn(0.1);
    Tint white{0xFFFFFF};
    Spawns bubbles{-1, 4};
    // The small bubbles have no end of their own, so play() sets this to stop new ones when the
    // large bubble bursts.
    bool falling = false;

    // Raises the scale each frame by a tenth of the size, from 0.1 on. For size 0.7 that is 0.1,
    // 0.17 and so on to 0.66; the line after the loop then sets 0.7 itself, which the loop never
    // does.
    Script grow(Particle& bubble, double size) {
        for (double scale = 0.1; scale < size; scale += size / 10) {
            bubble.scale(scale);
            co_await frames(1);
        }
        bubble.scale(size);
    }
    Script rise() {
        float speed = 0, sway = 0;
        for (int i = 0; i < 46; ++i) {
            co_await frames(1);
            // The speed grows by 1 a frame, so after 46 frames the target has risen by 1 + 2 + ...
            // + 46 = 1081. x is worked out from homeX each time and not added up, so the swaying
            // leaves no drift.
            speed -= 1;
            target.x = target.homeX + std::sin(sway) * 5;
            target.y += speed;
            sway += 0.1f;
        }
    }
    void fall() {
        tween(target.sprite, 0.3, {.x = target.homeX, .y = target.homeY}, {.ease = Ease::SineIn});
        tween(target, 0.2, {.scaleY = 0.5}, {.ease = Ease::StrongOut, .delay = 0.3});
        springBack(0.6, 0.5);
        white.alpha = 0.8;
        tween(white, 0.4, {.alpha = 0}, {.ease = Ease::Linear, .delay = 0.4});
    }
    Script play() override {
        co_await frames(30);
        Particle& bubble = put(Large, target.front, 0, -target.height / 2);
        // The picture is 539 high, so height / 539 fits the bubble to the creature, and 0.2 more
        // gives it a margin: a target 270 high gets about 0.7.
        co_await grow(bubble, target.height / 539 + 0.2);
        co_await rise();
        falling = true;
        fall();
        co_await frames(1);
        bubble.frame = 1;
        co_await frames(2);
        bubble.frame = 2;
        co_await frames(2);
        bubble.dead = true;
    }
    void frame() override {
        if (falling || !bubbles.due()) return;
        Particle& p = put(Small, coin() ? target.outerFront : target.outerBack, whole(-100, 100));
        p.scale(real(0.4, 0.8)).age = -whole(0, 27);  // so that they live for different times
        p.wave = real(0.5, 1);
        p.vy = real(-9, -4);
    }
};

// A snowstorm, with eight flakes as large as the creature.
struct EffectMagicWater2 : Effect {
    static constexpr Kind Shard = Kind("MagicWater2Sheet", 172, 175).oneOf("0-3").falls().fadesOut(0.1, 20);
    static constexpr Kind Flake = Kind(Shard).fadesIn(0.1).fadesOut(0.1, 50);
    static constexpr Kind Giant = Kind("MagicWater2Sheet", 172, 175).oneOf("0-3").fadesIn(0.1).falls(-1);
    Tint ice{0xCCFFFF, 0.05}, air{stage.front, 0xFFFFFF};
    Shake screen{{-5, 5}, {0, 4}};
    Spawns flakes{14, 9}, giants{8, 11, 46};
    // frame() clears it when no giants are left to come, the particles are gone and the screen is
    // still. play() waits for that before it fades the air; frame() does nothing from then on, so
    // the two never work on air.alpha together.
    bool storm = true;

    void shatter(const Particle& giant) {
        ice.alpha = 0.7;
        screen.start(11);
        for (int i = 0; i < 5; ++i)
            put(Shard, target.outerFront, giant.at())
                .scale(real(0.15, 0.4))
                .fling(real(-5, 5), real(-14, -8), 0.4, whole(-10, 10));
    }
    Script play() override {
        co_await until([this] { return !storm; });
        co_await fade(air.alpha, -0.02);
    }
    void frame() override {
        if (!storm) return;
        if (air.alpha < 0.46f) air.alpha += 0.02f;
        if (flakes.due())
            for (int i = 0; i < 2; ++i)
                put(Flake, coin() ? target.outerFront : target.outerBack, whole(-150, 150), -300)
                    .scale(real(0.05, 0.25))
                    .fling(0, real(2, 5), 0, whole(5, 9) * sign())
                    .wave = real(0.5, 1);
        if (giants.due())
            put(Giant, target.outerFront, whole(-100, 100), -500)
                .scale(real(0.8, 1))
                .fling(0, 40, 0, whole(20, 39) * sign());
        sweep([&](Particle& p) {
            if (p.is(Giant) && p.dead) shatter(p);
        });
        storm = giants.left || !particles.empty() || screen.busy();
    }
};

// ---- fire ---------------------------------------------------------------------------------------

// A shell of fire that beats like a heart. What grows in it bursts eleven times.
struct EffectMagicFire1 : Effect {
    // A function and not a list, since a constexpr Kind cannot keep a vector's allocated memory.
    static std::vector<Filter> light() { return {Filter::glow(0xCCFF9900, 20)}; }
    static constexpr Kind Shell = Kind("MagicFire1Sheet1", 294, 287).frames("0-3", 0).through([] {
        return std::vector{Filter::glow(0xCCFFCC00, 25, 3)};
    });
    static constexpr Kind Charge =
        Kind("MagicFire1Sheet2", 500, 500).frames("0-1", 2).loops().fadesIn(0.02).lives(50).through(light);
    static constexpr Kind Burst = Kind("MagicFire1Sheet2", 500, 500).frames("2-3", 2).hits(1).through(light);
    Tint red{0xFF0000, 0.1}, glare{stage.front, 0xFF0000, 0.1};
    Shake screen{{-5, 5}, {0, 4}};
    const double middle = -target.height / 2;
    // Bursts still to come after the first: each one that dies uses one up to start the next, so 1
    // + 10 make eleven.
    int more = 10;

    Script beat(Particle& shell, int pictures) {
        for (int i = 0; i < pictures; ++i) {
            shell.frame = i % 4;
            if (shell.frame == 2) red.alpha = 0.8;
            co_await frames(1);
        }
    }
    Script play() override {
        Particle& shell = put(Shell, target.front, 0, middle);
        for (const int rest : {11, 8, 5, 2}) {
            shell.visible = false;
            co_await frames(rest);
            shell.visible = true;
            co_await beat(shell, 4);
        }
        put(Charge, target.front, 0, middle).under();
        // As long as the life of Charge, 50 frames, so that the charge ends as the shell is
        // removed and the first burst takes over. Picture 2 comes up at i = 2, 6 and on to 46, and
        // lights the red twelve times.
        co_await beat(shell, 50);
        remove(shell);
        put(Burst, target.front, 0, middle);
        screen.start(61);
    }
    void frame() override {
        sweep([&](Particle& p) {
            if (!p.is(Burst)) return;
            if (p.hit) {
                glare.alpha = 0.1;
                red.alpha = 0.8;
            }
            if (p.dead && more-- > 0)
                put(Burst, target.front, whole(-100, 100), middle + whole(-100, 100))
                    .scale(real(0.5, 1))
                    .rotation = whole(0, 359);
        });
    }
};

// ---- wind ---------------------------------------------------------------------------------------

// A whirl swallows the creature, which then falls from the sky.
struct EffectMagicWind1 : Effect {
    static constexpr Kind Whirl = Kind("MagicWind1Sheet", 369, 335).corner(-164, -167).fadesIn(0.05).spins();
    static constexpr Kind Dot = Kind("MagicWind1Sheet2", 25, 24).frames("1", 0);
    static constexpr TweenHow even{.ease = Ease::Linear}, soon{.ease = Ease::Linear, .delay = 0.5};
    Tint white{0xFFFFFF}, glare{stage.front, 0xFFFFFF};
    Shake screen{{-10, 10}, {0, 9}};
    // Kept because frame() overwrites the container's place: the circling is worked out from this
    // point, and play() uses it to put the creature back.
    const Point centre{target.container.x, target.container.y};
    float radius = 0, angle = 0;  // on its way round the centre
    Spawns dots{-1, 6};
    bool whirling = true;

    Script swallow() {
        const double from = real(0, 2 * M_PI);
        Particle& dot =
            put(Dot, target.outerFront, centre.x + 250 * std::cos(from), centre.y + 250 * std::sin(from));
        dot.scale(real(1, 1.8)).alpha = 0.8;
        co_await tween(dot, 0.4, {.x = centre.x, .y = centre.y, .scale = 0.2}, {.ease = Ease::SineIn});
        dot.dead = true;
    }
    Script calm(Particle& whirl) {
        tween(glare, 0.3, {.alpha = 0}, even);
        co_await tween(whirl, 0.5, {.scale = 0.5, .alpha = 0}, even);
        whirl.dead = true;
    }
    Script play() override {
        Particle& whirl = put(Whirl, target.outerBack, 0, -target.height / 2);
        whirl.spin = 30;
        tween(glare, 0.3, {.alpha = 0.2}, even);
        // Both tweens drive radius, one after the other: out to 100 in 1.2 s, then back to 0 in 1
        // s. At 2.2 s the creature is in the centre, shrunk to 0, and the wait of 2.3 s covers
        // that.
        platform::tween(this, 1.2, {{&radius, 100}}, {.ease = Ease::SineInOut, .alongside = true});
        platform::tween(this, 1, {{&radius, 0}}, {.ease = Ease::SineIn, .delay = 1.2, .alongside = true});
        tween(target.container, 2.2, {.rotation = 1500}, {.ease = Ease::SineIn});
        tween(target.container, 1, {.scale = 0}, {.ease = Ease::SineIn, .delay = 1.2});
        co_await seconds(2.3);

        // Has to be cleared before the container is put back, or frame() would go on moving it
        // round the circle.
        whirling = false;
        calm(whirl);
        target.container.x = centre.x;
        target.container.y = centre.y;
        // 1500 degrees is four turns and 60 over, so the rotation has to be set back. The jump
        // does not show, as the scale was 0 and the creature next waits at y -3000 for its fall.
        target.container.rotation = 0;
        target.container.scaleX = target.container.scaleY = 1;
        target.scaleX = 0.5;
        target.scaleY = 1.5;
        target.y = -3000;
        white.alpha = 1;
        // A delay of 0.5 s and 0.4 s of fall make 0.9 s: that is when the squash begins and the
        // screen shake starts below. The spring back runs from 1 s to 2 s, before the effect ends
        // at 2.1 s.
        tween(target.sprite, 0.4, {.y = target.homeY}, soon);
        tween(white, 1.4, {.alpha = 0}, soon);
        tween(target, 0.1, {.scaleX = 1, .scaleY = 0.2}, {.ease = Ease::SineOut, .delay = 0.9});
        tween(target, 1, {.scaleX = target.restX, .scaleY = target.restY},
              {.ease = Ease::ElasticOut, .delay = 1});
        co_await seconds(0.9);
        screen.start(31);
        co_await seconds(1.2);
        over = true;
    }
    void frame() override {
        if (!whirling) return;
        target.container.x = centre.x + std::cos(angle) * radius;
        target.container.y = centre.y + std::sin(angle) * radius;
        angle += 0.5f;
        if (dots.due())
            for (int i = 0; i < 6; ++i) swallow();
    }
};

// ---- lightning ----------------------------------------------------------------------------------

// The stage darkens, and forty bolts strike from all sides.
struct EffectMagicLightning1 : Effect {
    static constexpr Kind Bolt =
        Kind("MagicLightning1BoltSheet", 415, 100).leftEnd().frames("0-3", 2).loops();
    static constexpr Kind Spark = Kind("MagicLightning1SparkSheet2", 50, 50).fadesOut(0.05, 0).falls();
    Tint white{0xFFFFFF, 0.1}, night{stage.back, 0x000000}, glare{stage.front, 0xFFFFFF, 0.1};
    Shake shaken{target, {-2, 2}, {-2, 2}};
    Spawns pairs{20, 3};

    void strike() {
        shaken.start(6);
        white.alpha = 0.8;
        glare.alpha = 0.6;
        for (int i = 0; i < 3; ++i)
            put(Spark, target.front, target.opaque())
                .scale(real(0.4, 0.8))
                .fling(real(-10, 11), real(-7, 0), 0.9, whole(20, 40) * sign());
    }
    // frame() starts two at a time and does not wait, so bolts can overlap. The picture's left end
    // is the anchor and leads: a bolt from 90 degrees comes from below, with the rest of it
    // pointing away from the target.
    Script shootBolt() {
        // The aim is half the height above the ground but at most 150, so a creature 400 high is
        // hit at -150 and not at -200.
        const double y = -std::min(std::trunc(target.height / 2), 150.f);
        const int from = whole(0, 359);
        const double angle = from * M_PI / 180;
        Particle& bolt = put(Bolt, target.outerFront, std::cos(angle) * whole(200, 299),
                             y + std::sin(angle) * whole(200, 299));
        bolt.scale(real(0.7, 1)).rotation = from;
        bolt.alpha = 0.3;
        co_await tween(bolt, 0.2, {.x = 0, .y = float(y), .alpha = 1}, {.ease = Ease::Linear});
        bolt.dead = true;
        strike();
    }
    Script play() override {
        tween(night, 0.5, {.alpha = 0.6});
        // Waiting for this tween alone is enough: it starts at 2.5 s, long after the darkening is
        // done at 0.5 s, and ends at 3 s.
        co_await tween(night, 0.5, {.alpha = 0}, {.delay = 2.5});
    }
    void frame() override {
        if (pairs.due())
            for (int i = 0; i < 2; ++i) shootBolt();
    }
};

// ---- nature -------------------------------------------------------------------------------------

// A shining figure passes, and leaves blow through the creature.
struct EffectMagicNature1 : Effect {
    static constexpr Kind Goddess = Kind("MagicNature1Sheet1", 650, 272).frames("0-3", 3).loops().through([] {
        return std::vector{Filter::glow(0xCCFFFFFF, 8)};
    });
    static constexpr Kind Sparkle = Kind("MagicNature1Sheet3", 23, 23).oneOf("0-2").falls().fadesOut(0.1, 10);
    static constexpr Kind Leaf =
        Kind("MagicNature1Sheet4", 20, 21).oneOf("0,6,7").unseen().moves([](Particle& p) {
            const float before = p.x;
            p.fall();
            // x 0 is the creature's middle, and a product of 0 or less means this step reached or
            // crossed it. From -700 with vx 80 the ninth step goes from -60 to 20 and hits. done
            // remembers it, so the leaf fades in before the middle and out after it.
            p.hit = before * p.x <= 0;
            p.done = p.done || p.hit;
            if (p.done)
                p.fade(0.1);
            else
                p.alpha = std::min(exact(p.alpha + 0.1), 1.f);
        });
    Tint red{0xFF0000, 0.1}, glare{stage.front, 0xFFFFFF};
    Shake shaken{target, {-2, 2}, {-2, 2}};
    Spawns sparkles{-1, 3}, leaves{0, 2};
    // Null before pass() and after it; frame() makes sparkles only while there is a figure for
    // them to follow.
    Ref<Particle> goddess;

    Script pass() {
        goddess = &put(Goddess, stage.front, -500 * way, -440).mirror(way < 0);
        goddess->alpha = 0;
        tween(*goddess, 0.5, {.x = -200 * way, .alpha = 1}, {.ease = Ease::SineOut});
        tween(*goddess, 0.5, {.x = 1000 * way}, {.ease = Ease::StrongIn, .delay = 1});
        tween(*goddess, 0.2, {.alpha = 0}, {.ease = Ease::Linear, .delay = 1.3});
        co_await seconds(1.5);
        remove(*goddess);
        goddess = nullptr;
    }
    Script play() override {
        glare.alpha = 0.8;
        tween(glare, 0.5, {.alpha = 0}, {.ease = Ease::SineIn});
        co_await pass();
        leaves.start(31);
        co_await until([this] { return !leaves.left && particles.empty() && red.alpha <= 0; });
        over = true;
    }
    void shine() {
        Particle& p = put(Sparkle, stage.front, goddess->x + real(-325, 162), goddess->y + real(-136, 136));
        p.scale(real(0.4, 1.4)).fling(0, 0, 0.9, whole(0, 9)).alpha = 0.6;
        p.fadeAfter = whole(10, 14);
    }
    void blow() {
        put(Leaf, coin() ? target.outerFront : target.outerBack, -700 * way,
            50 - real(0, 0.85 * target.height))
            .scale(real(1.5, 3))
            .fling(way * real(70, 90), 0, real(-1.1, -0.5));
    }
    void frame() override {
        if (goddess && sparkles.due())
            for (int i = 0; i < 5; ++i) shine();
        if (leaves.due())
            for (int i = 0; i < 5; ++i) blow();
        onHit([&] {
            // Leaves set off in groups of five. Without this test each of them would light the red
            // anew and restart the shake.
            if (red.alpha >= 0.4f) return;
            red.alpha = 0.8;
            shaken.start(1000);  // to the end of the effect
        });
    }
};

// ---- earth --------------------------------------------------------------------------------------

// Seven spikes break out of the ground round the creature, burst, and sink back.
struct EffectMagicEarth1 : Effect {
    // Whole, and burst. They slide up in a frame whose lower edge is the ground.
    static constexpr float length = 458;
    static constexpr Kind Spike = Kind(nullptr, 400, 500).frames("0-1", 0).foot().moves([](Particle& p) {
        // vy -60 brings the spike up: 458 goes to 398 and on to 38, and the eighth step is clamped
        // to 0, which is the hit. It stays at 0 without further hits, as before is then 0. vy 50
        // takes it down again in ten steps.
        const double before = p.phase;  // pixels of it in the ground
        p.phase = std::clamp<double>(before + p.vy, 0, length);
        p.slide = {float(p.phase * p.goal.x), float(p.phase * p.goal.y)};
        p.hit = before > 0 && p.phase == 0;
    });
    static constexpr Kind Rubble = Kind("MagicEarth1Sheet2", 91, 54).oneOf("0-4").through([] {
        return std::vector{Filter::shadow(4, 90, 0x80000000, 3)};
    });
    static constexpr Kind Chip = Kind("MagicEarth1Sheet2", 91, 54).oneOf("0-4").falls(0);
    Tint red{0xFF0000, 0.05}, glare{stage.front, 0xFFFFFF, 0.05};
    Shake screen{{-5, 5}, {0, 4}}, tremble{{-2, 2}, {0, 1}}, shaken{target, {-4, 4}, {-4, 4}};
    std::vector<Particle*> spikes;

    void grow(int n) {
        static constexpr int rows[] = {1, 2, 3, 4, 0, 1, 2};
        // Seven even steps round a flat ring. n = 0 gives the angle -5, so x is about 43 and depth
        // 46, in front of the creature; negative depth is behind, and those spikes are darkened.
        const double angle = 2 * M_PI / 7 * n - 5, x = std::cos(angle) * 150, depth = std::sin(angle) * 48;
        // One degree for each 15 of x, so 10 degrees at 150, turned into radians. goal becomes the
        // direction of that leaning axis, and the spike slides along it instead of straight up and
        // down.
        const double leaning = x / 15 * M_PI / 180;  // to the middle
        Particle& spike = put(Spike, target.around(depth), x, depth + 15);
        spike.goal = {float(std::sin(leaning)), float(std::cos(leaning))};
        // The Kind names no sheet; each spike gets its own pictures here, from the row chosen by
        // n, so n must be 0 to 6.
        spike.pictures = spikePictures(Spike, *picture("MagicEarth1Sheet5"), rows[n], spike.goal);
        spike.phase = length;
        spike.vy = -60;
        if (depth < 0) spike.color = {1, 1, 1, 1, -25, -25, -25};
        spikes.push_back(&spike);
        // A new spike may belong behind earlier ones, so both layers are sorted again after each.
        sortByDepth(target.outerBack);
        sortByDepth(target.outerFront);
        screen.start(11);
        for (int i = 0; i < 5; ++i) {
            // The spike itself is the layer here, so rubble and chips are placed relative to it.
            // The rubble is spread at -60, -30, 0, 30 and 60.
            put(Rubble, spike, -60 + 30 * i, whole(-10, 10)).scale(real(0.8, 1)).rotation = whole(-20, 20);
            put(Chip, spike, whole(-30, 30), -1)
                .scale(real(0.6, 0.9))
                .fling(whole(-3, 3), -real(15, 25), 2, whole(-10, 0))
                .rotation = whole(-20, 20);
        }
    }
    Script play() override {
        for (int n = 0; n < 7; ++n) {
            grow(n);
            co_await frames(9);
        }
        co_await frames(24);
        for (Particle* spike : spikes) spike->frame = 1;
        tremble.start(16);
        shaken.start(16);
        glare.alpha = 0.5;
        red.alpha = 1;
        co_await frames(26);
        // 50 a frame for 10 frames is 500, enough for the spike's 458; a shorter wait would cut
        // the sinking short. The pointers in spikes are not to be used after removeAll().
        for (Particle* spike : spikes) spike->vy = 50;
        co_await frames(10);
        removeAll();
    }
    void frame() override {
        onHit([&] { screen.start(11); });
    }
};

// ---- only a sound -------------------------------------------------------------------------------

struct EffectMagicNothing : Effect {
    // Draws nothing but gives the effect a length. The entries that use it have pictures = false.
    Script play() override { co_await seconds(0.3); }
};

static const Spells here{
    {"Water1", cast<EffectMagicWater1>, {.soundFrom = 200}},
    {"Water2", cast<EffectMagicWater2>},
    {"Water3", cast<EffectMagicNothing>, {.pictures = false}},
    {"Fire1", cast<EffectMagicFire1>, {.soundFrom = 150}},
    {"Fire2", cast<EffectMagicNothing>, {.pictures = false}},
    {"Wind1", cast<EffectMagicWind1>},
    {"Lightning1", cast<EffectMagicLightning1>},
    {"Nature1", cast<EffectMagicNature1>},
    {"Nature2", cast<EffectMagicNothing>, {.pictures = false}},
    {"Earth1", cast<EffectMagicEarth1>},
};

}  // namespace tamlings::battle
