// Spells that fill the stage. No fight asks for them yet: the viewer shows them.
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {
namespace {

// ---- water --------------------------------------------------------------------------------------

// A bubble lifts the creature out of sight, bursts, and drops it.
struct EffectMagicWater1 : Effect {
    static void rise(Particle& p) {
        constexpr int life = 62;
        if (p.age > life) {
            p.frame = std::min((p.age - life) / 2, 2);
            p.dead = p.age - life >= 6;
            return;
        }
        p.sway(p.wave, 0.1);
        p.y += p.vy;
    }
    static constexpr Kind Small = Kind("MagicWater1Sheet1", 83, 83).oneOf("0-2").fadesIn(0.1).moves(rise),
                          Large = Kind("MagicWater1Sheet2", 539, 539).oneOf("0-2").fadesIn(0.1);
    Tint white{0xFFFFFF};
    Spawns bubbles{-1, 4};
    bool falling = false;

    void frame() override {
        if (!falling && bubbles.due()) {
            Particle& p = put(Small, coin() ? target.outerFront : target.outerBack, whole(-100, 100), 0);
            p.scale(real(0.4, 0.8)).frame = 0;
            p.age = -whole(0, 27);  // they do not live equally long
            p.wave = float(real(0.5, 1));
            p.vy = float(real(-9, -4));
        }
    }
    Script play() override {
        co_await frames(31);
        const Ref<Particle> large = &put(Large, target.front, 0, -target.height / 2);
        large->frame = 0;
        const double size = target.height / 539 + 0.2;
        for (double scale = 0.1; scale < size; scale += size / 10) {
            large->scale(scale);
            co_await frames(1);
        }
        large->scale(size);

        float speed = 0, sway = 0;
        for (int i = 0; i < 46; ++i) {
            co_await frames(1);
            target.x = target.homeX + std::sin(sway) * 5;
            target.y += speed -= 1;
            sway += 0.1f;
        }
        falling = true;
        tween(target.sprite, 0.3, {.x = target.homeX, .y = target.homeY}, {.ease = Ease::SineIn});
        white.alpha = 0.8f;
        tween(white, 0.4, {.alpha = 0}, {.ease = Ease::Linear, .delay = 0.4f});
        tween(target, 0.2, {.scaleY = 0.5f}, {.ease = Ease::StrongOut, .delay = 0.3f});
        springBack(0.6, 0.5);
        for (int burst : {1, 2}) {
            co_await frames(burst);
            large->frame = burst;
        }
        co_await frames(2);
        large->dead = true;
    }
};

// A snowstorm, with eight flakes as large as the creature.
struct EffectMagicWater2 : Effect {
    static constexpr Kind
        Flake = Kind("MagicWater2Sheet", 172, 175).oneOf("0-3").fadesIn(0.1).fadesOut(0.1, 50).falls(),
        Giant = Kind("MagicWater2Sheet", 172, 175).oneOf("0-3").falls(-1),
        Shard = Kind("MagicWater2Sheet", 172, 175).oneOf("0-3").fadesOut(0.1, 20).falls();
    Tint ice{0xCCFFFF, 0.05}, air{stage.front, 0xFFFFFF};
    Shake screen{{-5, 5}, {0, 4}};
    Spawns flakes{14, 9}, giants{8, 11, 46};
    bool storm = true;

    static float turns(int from, int to) { return float(coin() ? whole(from, to) : -whole(from, to)); }
    void frame() override {
        if (!storm) return;
        if (air.alpha < 0.46f) air.alpha += 0.02f;
        if (flakes.due())
            for (int i = 0; i < 2; ++i) {
                Particle& p =
                    put(Flake, coin() ? target.outerFront : target.outerBack, whole(-150, 150), -300);
                p.scale(real(0.05, 0.25)).spin = turns(5, 9);
                p.vy = float(real(2, 5));
                p.wave = float(real(0.5, 1));
            }
        if (giants.due()) {
            Particle& p = put(Giant, target.outerFront, whole(-100, 100), -500);
            p.scale(real(0.8, 1)).spin = turns(20, 39);
            p.vy = 40;
        }
        sweep([this](Particle& p) {
            if (p.is(Giant) && p.dead) shatter(p);
        });
        storm = giants.left || !particles.empty() || screen.busy();
    }
    void shatter(const Particle& giant) {
        ice.alpha = 0.7f;
        screen.start(11);
        for (int i = 0; i < 5; ++i) {
            Particle& p = put(Shard, target.outerFront, giant.x, giant.y);
            p.scale(real(0.15, 0.4)).spin = float(whole(-10, 10));
            p.vx = float(real(-5, 5));
            p.vy = float(real(-14, -8));
            p.gravity = 0.4f;
        }
    }
    Script play() override {
        co_await until([this] { return !storm; });
        while (air.alpha > 0) {
            co_await frames(1);
            air.alpha = std::max(exact(air.alpha - 0.02), 0.f);
        }
    }
};

// ---- fire ---------------------------------------------------------------------------------------

// A shell of fire that beats like a heart. What grows in it bursts eleven times.
struct EffectMagicFire1 : Effect {
    static std::vector<Filter> light() { return {Filter::glow(0xccff9900, 20)}; }
    static constexpr Kind Shell = Kind("MagicFire1Sheet1", 294, 287).oneOf("0-3").through([] {
        return std::vector{Filter::glow(0xccffcc00, 25, 3)};
    }),
                          Charge = Kind("MagicFire1Sheet2", 500, 500)
                                       .frames("0-1", 2)
                                       .loops()
                                       .fadesIn(0.02)
                                       .lives(50)
                                       .through(light),
                          Burst = Kind("MagicFire1Sheet2", 500, 500).frames("2-3", 2).hits(1).through(light);
    Tint red{0xFF0000, 0.1}, glare{stage.front, 0xFF0000, 0.1};
    Shake screen{{-5, 5}, {0, 4}};
    const float middle = -target.height / 2;
    int more = 10;

    void frame() override {
        sweep([this](Particle& p) {
            if (!p.is(Burst)) return;
            if (p.hit) {
                glare.alpha = 0.1f;
                red.alpha = 0.8f;
            }
            if (p.dead && more-- > 0)
                burst(whole(-100, 100), whole(-100, 100)).scale(real(0.5, 1)).rotation = float(whole(0, 359));
        });
    }
    Particle& burst(double x, double y) {
        Particle& p = put(Burst, target.front, x, middle + y);
        return p;
    }
    void beat(Particle& shell, int row) {
        shell.frame = row;
        if (row == 2) red.alpha = 0.8f;
    }
    Script play() override {
        Particle& shell = put(Shell, target.front, 0, middle);
        for (int rest : {11, 8, 5, 2}) {
            shell.visible = false;
            co_await frames(rest);
            shell.visible = true;
            for (int row = 0; row < 4; ++row) {
                beat(shell, row);
                co_await frames(1);
            }
        }
        put(Charge, target.front, 0, middle).under();
        for (int i = 0; i < 50; ++i) {
            beat(shell, i % 4);
            co_await frames(1);
        }
        remove(shell);
        burst(0, 0);
        screen.start(61);
    }
};

// ---- wind ---------------------------------------------------------------------------------------

// A whirl that swallows the creature. It falls back from the sky.
struct EffectMagicWind1 : Effect {
    static constexpr Kind Whirl = Kind("MagicWind1Sheet", 369, 335).corner(-164, -167).fadesIn(0.05).falls(),
                          Dot = Kind("MagicWind1Sheet2", 25, 24).oneOf("1");
    Tint white{0xFFFFFF}, glare{stage.front, 0xFFFFFF};
    Shake screen{{-10, 10}, {0, 9}};
    const Point centre{target.container.x, target.container.y};
    float radius = 0, angle = 0;
    Spawns dots{-1, 6};
    bool spins = true;

    void frame() override {
        if (spins) {
            target.container.x = centre.x + std::cos(angle) * radius;
            target.container.y = centre.y + std::sin(angle) * radius;
            angle += 0.5f;
            if (dots.due())
                for (int i = 0; i < 6; ++i) swallow();
        }
    }
    void swallow() {
        const double way = real(0, 2 * M_PI);
        Particle& p =
            put(Dot, target.outerFront, centre.x + 250 * std::cos(way), centre.y + 250 * std::sin(way));
        p.scale(real(1, 1.8)).alpha = 0.8f;
        tween(p, 0.4, {.x = centre.x, .y = centre.y, .scale = 0.2f}, {.ease = Ease::SineIn})->then(&p, [&p] {
            p.dead = true;
        });
    }
    Script play() override {
        Particle& whirl = put(Whirl, target.outerBack, 0, -target.height / 2);
        whirl.spin = 30;
        platform::tween(this, 1.2, {{&radius, 100}}, {.ease = Ease::SineInOut, .alongside = true});
        platform::tween(this, 1, {{&radius, 0}}, {.ease = Ease::SineIn, .delay = 1.2f, .alongside = true});
        tween(target.container, 2.2, {.rotation = 1500}, {.ease = Ease::SineIn});
        tween(target.container, 1, {.scale = 0}, {.ease = Ease::SineIn, .delay = 1.2f});
        tween(glare, 0.3, {.alpha = 0.2f}, {.ease = Ease::Linear});
        co_await seconds(2.3);

        spins = false;
        tween(whirl, 0.5, {.scale = 0.5f, .alpha = 0}, {.ease = Ease::Linear})->then(&whirl, [&whirl] {
            whirl.dead = true;
        });
        tween(glare, 0.3, {.alpha = 0}, {.ease = Ease::Linear});
        target.container.x = centre.x;
        target.container.y = centre.y;
        target.container.rotation = 0;
        target.container.scaleX = target.container.scaleY = 1;
        target.scaleX = 0.5f;
        target.scaleY = 1.5f;
        target.y = -3000;
        white.alpha = 1;
        tween(target.sprite, 0.4, {.y = target.homeY}, {.ease = Ease::Linear, .delay = 0.5f});
        tween(white, 1.4, {.alpha = 0}, {.ease = Ease::Linear, .delay = 0.5f});
        tween(target, 0.1, {.scaleX = 1, .scaleY = 0.2f}, {.ease = Ease::SineOut, .delay = 0.9f});
        tween(target, 1, {.scaleX = target.restX, .scaleY = target.restY},
              {.ease = Ease::ElasticOut, .delay = 1});
        co_await seconds(0.9);
        screen.start(31);
        co_await seconds(1.2);
        over = true;
    }
};

// ---- lightning ----------------------------------------------------------------------------------

// The stage darkens, and forty bolts strike from all sides.
struct EffectMagicLightning1 : Effect {
    static constexpr Kind Bolt =
                              Kind("MagicLightning1BoltSheet", 415, 100).leftEnd().frames("0-3", 2).loops(),
                          Spark = Kind("MagicLightning1SparkSheet2", 50, 50).fadesOut(0.05, 0).falls();
    Tint white{0xFFFFFF, 0.1}, night{stage.back, 0x000000}, glare{stage.front, 0xFFFFFF, 0.1};
    Shake shaken{target, {-2, 2}, {-2, 2}};
    Spawns bolts{20, 3};

    void frame() override {
        if (bolts.due())
            for (int i = 0; i < 2; ++i) aim();
    }
    void aim() {
        const float y = -std::min(std::trunc(target.height / 2), 150.f);
        const int way = whole(0, 359);
        const double turn = way * M_PI / 180;
        Particle& bolt = put(Bolt, target.outerFront, std::cos(turn) * (200 + whole(0, 99)),
                             y + std::sin(turn) * (200 + whole(0, 99)));
        bolt.scale(real(0.7, 1)).rotation = float(way);
        bolt.alpha = 0.3f;
        tween(bolt, 0.2, {.x = 0, .y = y, .alpha = 1}, {.ease = Ease::Linear})->then(&bolt, [this, &bolt] {
            bolt.dead = true;
            strike();
        });
    }
    void strike() {
        shaken.start(6);
        white.alpha = 0.8f;
        glare.alpha = 0.6f;
        for (int i = 0; i < 3; ++i) {
            Particle& p = put(Spark, target.front, target.opaque());
            p.scale(real(0.4, 0.8)).spin = float(coin() ? whole(20, 40) : -whole(20, 40));
            p.vx = float(real(-10, 11));
            p.vy = float(real(-7, 0));
            p.gravity = 0.9f;
        }
    }
    Script play() override {
        tween(night, 0.5, {.alpha = 0.6f});
        co_await tween(night, 0.5, {.alpha = 0}, {.delay = 2.5f});
    }
};

// ---- nature -------------------------------------------------------------------------------------

// A shining figure passes, and leaves blow through the creature.
struct EffectMagicNature1 : Effect {
    static void blow(Particle& p) {
        const float before = p.x;
        p.fall();
        p.hit = before * p.x <= 0;
        p.done = p.done || p.hit;
        p.alpha = p.done ? exact(p.alpha - 0.1) : std::min(exact(p.alpha + 0.1), 1.f);
        p.dead = p.alpha <= 0;
    }
    static constexpr Kind Goddess = Kind("MagicNature1Sheet1", 650, 272).frames("0-3", 3).loops().through([] {
        return std::vector{Filter::glow(0xccffffff, 8)};
    }),
                          Sparkle = Kind("MagicNature1Sheet3", 23, 23).oneOf("0-2").falls().fadesOut(0.1, 10),
                          Leaf = Kind("MagicNature1Sheet4", 20, 21).oneOf("0,6,7").moves(blow);
    Tint red{0xFF0000, 0.1}, glare{stage.front, 0xFFFFFF};
    Shake shaken{target, {-2, 2}, {-2, 2}};
    Spawns sparkles{-1, 3}, leaves{0, 2};
    Ref<Particle> goddess;

    void frame() override {
        if (goddess && sparkles.due())
            for (int i = 0; i < 5; ++i) {
                Particle& p = put(Sparkle, stage.front, goddess->x - 325 + real(0, 487),
                                  goddess->y - 136 + real(0, 272));
                p.scale(real(0.4, 1.4)).alpha = 0.6f;
                p.gravity = 0.9f;
                p.spin = float(whole(0, 9));
                p.fadeAfter = whole(10, 14);
            }
        if (leaves.due())
            for (int i = 0; i < 5; ++i) {
                Particle& p = put(Leaf, coin() ? target.outerFront : target.outerBack, -700 * way,
                                  50 - real(0, 0.85 * target.height));
                p.scale(real(1.5, 3)).alpha = 0;
                p.vx = float(real(70, 90)) * way;
                p.gravity = float(real(-1.1, -0.5));
            }
        sweep([this](Particle& p) {
            if (!p.is(Leaf) || !p.hit || red.alpha >= 0.4f) return;
            red.alpha = 0.8f;
            shaken.start(1000);  // to the end
        });
    }
    Script play() override {
        goddess = &put(Goddess, stage.front, -500 * way, -440);
        goddess->mirror(way < 0).alpha = 0;
        glare.alpha = 0.8f;
        tween(glare, 0.5, {.alpha = 0}, {.ease = Ease::SineIn});
        tween(*goddess, 0.5, {.x = -200 * way, .alpha = 1}, {.ease = Ease::SineOut});
        tween(*goddess, 0.5, {.x = 1000 * way}, {.ease = Ease::StrongIn, .delay = 1});
        tween(*goddess, 0.2, {.alpha = 0}, {.ease = Ease::Linear, .delay = 1.3f});
        co_await seconds(1.5);
        remove(*goddess);
        goddess = nullptr;
        leaves.start(31);
        co_await until([this] { return !leaves.left && particles.empty() && red.alpha <= 0; });
        over = true;
    }
};

// ---- earth --------------------------------------------------------------------------------------

// Seven spikes break out of the ground round the creature, burst, and sink back.
struct EffectMagicEarth1 : Effect {
    static void fly(Particle& p) {
        p.fall();
        p.dead = p.x <= 0;
    }
    static constexpr Kind Spike = Kind("MagicEarth1Sheet5", 488, 258).leftEnd().oneOf("0-9"),
                          Rubble = Kind("MagicEarth1Sheet2", 91, 54).oneOf("0-4"),
                          Chip = Kind("MagicEarth1Sheet2", 91, 54).oneOf("0-4").moves(fly);
    static constexpr float grown = -30, hidden = -488;  // how far a spike's picture is pushed out
    Tint red{0xFF0000, 0.05}, glare{stage.front, 0xFFFFFF, 0.05};
    Shake screen{{-5, 5}, {0, 4}}, tremble{{-2, 2}, {0, 1}}, shaken{target, {-4, 4}, {-4, 4}};
    std::vector<Ref<Particle>> spikes;
    float push = 60;  // of all spikes, a frame

    void frame() override {
        for (auto& spike : spikes) {
            const float before = spike->slide.x;
            spike->slide.x = std::clamp(before + push, hidden, grown);
            if (push > 0 && before < grown && spike->slide.x == grown) screen.start(11);
        }
    }
    void add(int n) {
        constexpr int rows[] = {1, 2, 3, 4, 0, 1, 2};
        const double angle = 2 * M_PI / 7 * n - 5;
        const double x = std::cos(angle) * 150, y = std::sin(angle) * 48 + 15;
        Particle& spike = put(Spike, target.around(y - 15), x, y);
        spike.frame = rows[n] * 2;
        spike.slide.x = hidden;
        spike.rotation = float(-90 - 10 * x / 150);
        if (y < 15) spike.color = {1, 1, 1, 1, -25, -25, -25};
        spikes.push_back(&spike);
        for (Container* layer : {&target.outerBack, &target.outerFront}) sortByDepth(*layer);
        screen.start(11);
        for (int i = 0; i < 5; ++i) {
            Particle& lies = put(Rubble, spike, whole(-10, 10), -60 + 30 * i);
            lies.scale(real(0.8, 1)).rotation = float(whole(70, 110));
            Particle& flies = put(Chip, spike, 1, whole(-30, 30));
            flies.scale(real(0.6, 0.9)).rotation = float(whole(70, 110));
            flies.vx = float(real(15, 25));
            flies.vy = float(whole(-3, 3));
            flies.spin = float(whole(-10, 0));
        }
    }
    Script play() override {
        for (int n = 0; n < 7; ++n) {
            add(n);
            co_await frames(9);
        }
        co_await frames(25);
        for (auto& spike : spikes) ++spike->frame;  // it bursts
        tremble.start(16);
        shaken.start(16);
        glare.alpha = 0.5f;
        red.alpha = 1;
        co_await frames(27);
        push = -50;
        co_await frames(10);
        removeAll();
        spikes.clear();
    }
};

// Nobody has told more of these.
struct EffectMagicNothing : Effect {
    Script play() override { co_await seconds(0.3); }
};

const Effects magic{"Magic",
                    {{"Water1", cast<EffectMagicWater1>, {.soundFrom = 200}},
                     {"Water2", cast<EffectMagicWater2>},
                     {"Water3", cast<EffectMagicNothing>, {.pictures = false}},
                     {"Fire1", cast<EffectMagicFire1>, {.soundFrom = 150}},
                     {"Fire2", cast<EffectMagicNothing>, {.pictures = false}},
                     {"Wind1", cast<EffectMagicWind1>},
                     {"Lightning1", cast<EffectMagicLightning1>},
                     {"Nature1", cast<EffectMagicNature1>},
                     {"Nature2", cast<EffectMagicNothing>, {.pictures = false}},
                     {"Earth1", cast<EffectMagicEarth1>}}};

}  // namespace
}  // namespace tamlings::battle
