#include "tamlings/battle/effects/impacts/Jolt.h"

namespace tamlings::battle {

// The whole stage is flooded until the target is under water. It drains when the last bubble has gone.
struct EffectImpactFlood : Effect {
    static constexpr Kind Wave = Kind("FloodSheet", 464, 40).frames("0-1", 7).loops().leftEnd().scenery();
    static constexpr Kind Bubble = Kind("FloodBubbleSheet", 18, 18).fadesOut(0.025, 0).moves([](Particle& p) {
        p.x += p.vx, p.vx *= 0.9, p.y -= 2;
    });
    Tint pulse{0xFFFFFF, 0x000000};
    Container& water = show(stage.front, make<Container>());
    Countdown flooded;
    Spawns pulses{-1, 11}, bubbles{-1, 0};

    Script play() override {
        const float wide = stage.width + 4 * 464;  // also for a window that grows meanwhile
        const auto body =
            water.add(make<Box>(wide, stage.height, Color::rgb(dark ? 0x58E7AE : 0x118899, 0.6f)));
        body->x = -wide / 2;
        for (float x = -wide / 2; x < wide / 2; x += 464) put(Wave, water, x).alpha = 0.9;

        const float top = target.y - target.height;
        co_await tween(water, 0.8, {.y = top - 60});
        flooded.start(60);
        Script bobbing = bob(top);
        co_await until([this] { return quiet(); });
        bobbing.stop(), stopTweens(&water);
        co_await tween(water, 0.8, {.y = 0}, {.ease = Ease::QuadIn});
    }
    Script bob(float top) {
        for (int i = 0; i < 6; ++i)
            co_await tween(water, 0.6, {.y = top - (i % 2 ? 60 : 40)},
                           {.ease = i ? Ease::SineInOut : Ease::QuadInOut});
    }
    void frame() override {
        pulse.fade(0.1);
        if (flooded.left) {
            if (pulses.due()) pulse.alpha = 0.6;
            if (bubbles.due()) {
                bubbles.wait = whole(7, 12);
                Particle& p = put(Bubble, target.isPlayer ? target.outerBack : target.outerFront,
                                  whole(-3, 3) - 20 * way, -0.75 * target.height);
                p.scale(real(0.4, 1.1)).alpha = 0.7;
                p.vx = -way;
            }
        }
        flooded.step(), sweep();
    }
};

// Seven stalagmites rise round the target's feet, burst together, and sink back into the ground.
struct EffectImpactGemStrike : Effect {
    // Its window shows what is above the ground. vx moves it.
    static constexpr Kind Stalagmite =
        Kind("GemStrikeSheet1", 488, 258).oneOf("0-9").corner(0, 0).moves([](Particle& p) {
            p.scroll.x = std::clamp(p.scroll.x + p.vx, 30.f, 488.f);
            p.hit = !p.done && p.scroll.x == 30;
            p.done = p.done || p.hit;
            p.dead = p.scroll.x == 488;
        });
    static constexpr Kind Burst = Kind("GemStrikeSheet1", 488, 258).oneOf("0-9").corner(0, 0).scenery();
    static constexpr Kind Rubble = Kind("GemStrikeSheet2", 91, 54).oneOf("0-4").scenery();
    static constexpr Kind Flying = Kind("GemStrikeSheet2", 91, 54).oneOf("0-4").moves([](Particle& p) {
        p.fall(), p.vx -= 2, p.dead = p.x <= 0;
    });
    Tint tint{0xFF0000}, flash{stage.front, 0xFFFFFF};
    Shake rumble{{-5, 5}, {0, 4}}, blast{{-2, 2}, {0, 1}}, shaken{target, {-4, 4}, {-4, 4}};
    std::vector<Ref<Particle>> ring;

    Script play() override {
        for (int i = 0; i < 7; ++i) {
            raise(i);
            co_await frames(i < 6 ? 9 : 8);
        }
        co_await frames(25);
        for (auto& stone : ring) put(Burst, *stone).frame = stone->frame + 1;
        blast.start(16), shaken.start(16);
        flash.alpha = 0.5, tint.alpha = 1;
        co_await frames(26);
        for (auto& stone : ring) stone->vx = 50;
    }
    void raise(int i) {
        const double angle = i * 2 * M_PI / 7 - 5;
        Container& place =
            show(std::sin(angle) < 0 ? target.outerBack : target.outerFront, make<Container>());
        place.x = std::cos(angle) * 150, place.y = std::sin(angle) * 48 + 15;
        place.rotation = -90 - place.x / 15;
        if (place.y < 15) place.color = {1, 1, 1, 1, -25, -25, -25};
        sortByDepth(*place.parent());
        Particle& stone = *ring.emplace_back(&put(Stalagmite, place, 0, -129));
        stone.frame = (i + 1) % 5 * 2;
        stone.clipped = true, stone.scroll = {488, 0, 458, 258}, stone.vx = -60;
        for (int n = 0; n < 10; ++n) {  // five lie at its foot, five fly
            Particle& p = n < 5 ? put(Rubble, place, whole(-10, 10), 30 * n - 60)
                                : put(Flying, place, 0, whole(-30, 30));
            p.scale(n < 5 ? real(0.8, 1) : real(0.6, 0.9)).rotation = 110 - whole(0, 40);
            p.vx = real(15, 25), p.vy = whole(-3, 3), p.spin = whole(-10, 0);
            if (n < 5) p.filters = {Filter::shadow(4, 90, 0x80000000, 3)};
        }
        rumble.start(11);
    }
    void frame() override {
        rumble.step(), blast.step();
        flash.fade(0.05), tint.fade(0.05);
        shaken.step();
        sweep([&](Particle& p) {
            if (p.hit) rumble.start(11);
        });
    }
};

// Three heads breathe fire over the target, and it goes on burning.
struct EffectImpactHellfire : Effect {
    static constexpr Kind Head = Kind("HellfireHeadSheet", 236, 329).frames("0-3,2-3*4,2-0", 3).hits(2);
    static constexpr Kind Fire =
        Kind("HellfireFireSheet", 465, 424).frames("0-3,2-3*3,4-5", 3).hits(2).corner(-425, 0);
    Tint tint{0x990000}, flash{stage.front, 0xFFFFFF};
    Shake screen, shaken{target};
    Spawns heads{3, 9};
    bool burns = false;

    void burn() {
        if (std::exchange(burns, true)) return;
        Shape& fire = tiles("HellfireBurnSheet", target.masked, 2 * target.width, 2 * target.height);
        fire.x = -target.width, fire.y = -target.height;
        tween(fire, 2.5, {.x = -target.width / 2, .y = -2 * target.height}, {.ease = Ease::Linear});
        tween(fire, 0.3, {.alpha = 1}, {.ease = Ease::Linear});
        tween(fire, 0.3, {.alpha = 0}, {.ease = Ease::Linear, .delay = 2.2});
    }
    void frame() override {
        flash.fade(0.4), tint.fade(0.05);
        screen.step(), shaken.step();
        sweep([&](Particle& p) {
            if (p.hit && p.is(Head)) {
                Particle& fire = put(Fire, stage.front, std::trunc(p.x), std::trunc(p.y));
                fire.scaleX = p.scaleX;
                stage.front.addAt(Ref(&fire), stage.front.indexOf(&p));
            } else if (p.hit) {
                tint.alpha = flash.alpha = 1, screen.start(20), shaken.start(25);
                burn();
            }
        });
        if (heads.due()) {
            static constexpr Point places[] = {{-250, -300}, {100, -400}, {250, -200}};
            put(Head, stage.front, places[heads.left] + Point{target.x, target.y}).mirror(heads.left == 0);
        }
    }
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
            paw.y = std::trunc(target.middle().y), paw.rotation = 0, paw.alpha = 1, paw.frame = 0;
            co_await swing(paw, 9, -5, 0);
            co_await frames(1);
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
        while (updates--) {
            co_await frames(1);
            paw.rotation += turn * way, paw.y += down;
            paw.alpha = exact(paw.alpha - fade);
        }
    }
    void strike() {
        put(Explosion, stage.front, Point{target.x, target.y} + target.opaque());
        put(Splat, target.masked, target.opaque()).scale(real(1, 2)).rotation = real(0, 360);
        tint.alpha = flash.alpha = 1, screen.start(20);
        target.scaleY = 0.2 * target.restY;
        tween(target, 0.5, {.scaleY = target.restY}, {.ease = Ease::ElasticOut});
    }
    void frame() override {
        flash.fade(0.4), tint.fade(0.05);
        screen.step(), sweep();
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
        tween(caster, 0.25, {.x = caster.homeX, .y = caster.homeY});
        screen.start(15), tint.alpha = 0.8;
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
    void frame() override { tint.fade(0.1), sweep(), screen.step(); }
};

static const Moves moves{
    {"Flood", cast<EffectImpactFlood>},
    {"DarkFlood", cast<EffectImpactFlood>},
    {"GemStrike", cast<EffectImpactGemStrike>},
    {"DarkGemStrike", cast<EffectImpactGemStrike>},
    {"Hellfire", cast<EffectImpactHellfire>},
    {"Mauler", cast<EffectImpactMauler>},
    {"Strike", cast<EffectImpactStrike>, {.onSelf = cast<Jolt>}},
};

}  // namespace tamlings::battle
