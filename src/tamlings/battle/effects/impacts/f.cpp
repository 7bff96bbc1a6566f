/*
 * Plays battle effects of fire, water, ice, stone and blows on a target. Where a play() has timed
 * steps it sets the order of events, while frame() fades, shakes, puts what is due and sweeps.
 * Hits and deaths are noticed inside sweep(), which answers them with tints, shakes and follow-up
 * particles. Fields carry word between the two: flooded opens the bubbles in frame(), and struck
 * tells play() that a bolt has landed. One effect builds on another by overriding burst(), which
 * the inherited frame() calls.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A flame dances round the target and leaves the marks of its feet.
struct EffectImpactFireDance : Effect {
    static constexpr Kind Fire =
        Kind("FireDanceSheet", 257, 280).frames("0-4", 1).loops().foot().lives(61).moves([](Particle& p) {
            p.y -= 2;
        });
    // At age 1 alpha is 30/30, at age 16 it is half, and at 31 it is 0, so the mark is gone just
    // as its life ends. The 31 stands in both places and must change in both.
    static constexpr Kind Foot = Kind("FireDanceFootSheet", 36, 39).lives(31).moves([](Particle& p) {
        p.alpha = float(31 - p.age) / 30;
    });
    Tint tint{0xDD0000, 0x9938FF};
    Spawns feet{7, 8, 5};

    Script play() override {
        put(Fire, target.outerFront);
        // Without a co_await this is a plain function and not a coroutine, so it has to return a
        // Script itself, here an empty one.
        return {};
    }
    void frame() override {
        if (feet.due()) {
            // Only a draw of 0 lights the tint, so about one footmark in three does.
            if (!whole(0, 2)) tint.alpha = 0.5;
            put(Foot, target.outerFront, whole(-75, 80), whole(-100, -26)).under().rotation = whole(0, 359);
        }
        tint.fade(0.15);
        sweep([&](Particle& p) {
            // At the start of each loop of pictures the flame is mirrored and moved to the layer
            // that around() picks for its new scaleX, which makes it seem to circle. The test
            // holds for as long as picture 0 shows, so a slower Fire would turn several times in
            // one loop.
            if (p.is(Fire) && p.frame == 0) target.around(p.mirror().scaleX).add(Ref(&p));
        });
    }
};

// The whole stage is flooded until the target is under water. It drains when the last bubble has gone.
struct EffectImpactFlood : Effect {
    static constexpr Kind Wave = Kind("FloodSheet", 464, 40).frames("0-1", 7).loops().leftEnd().scenery();
    static constexpr Kind Bubble = Kind("FloodBubbleSheet", 18, 18).fadesOut(0.025, 0).moves([](Particle& p) {
        p.x += p.vx;
        p.vx *= 0.9;
        p.y -= 2;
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
        // Lays waves edge to edge along the surface. For a stage 960 wide, wide is 2816 and x runs
        // from -1408 to 1376 in steps of 464, which makes seven waves.
        for (float x = -wide / 2; x < wide / 2; x += 464) put(Wave, water, x).alpha = 0.9;

        const float top = target.y - target.height;
        co_await tween(water, 0.8, {.y = top - 60});
        flooded.start(60);
        // Not awaited, so the water bobs while this script goes on to wait for the end.
        Script bobbing = bob(top);
        co_await until([this] { return quiet(); });
        // The script is stopped first, so that it cannot begin another tween after stopTweens(). A
        // tween left on the water would pull against the draining one below.
        bobbing.stop();
        stopTweens(&water);
        co_await tween(water, 0.8, {.y = 0}, {.ease = Ease::QuadIn});
    }
    Script bob(float top) {
        // Even steps go to 40 above top and odd ones to 60. The water arrives at 60, so the first
        // step already moves it.
        for (int i = 0; i < 6; ++i)
            co_await tween(water, 0.6, {.y = top - (i % 2 ? 60 : 40)},
                           {.ease = i ? Ease::SineInOut : Ease::QuadInOut});
    }
    void frame() override {
        pulse.fade(0.1);
        if (flooded.left) {
            if (pulses.due()) pulse.alpha = 0.6;
            if (bubbles.due()) {
                // The wait is drawn anew after each bubble, so they rise at uneven times; the 0 in
                // the field lets the first come at once.
                bubbles.wait = whole(7, 12);
                Particle& p = put(Bubble, target.isPlayer ? target.outerBack : target.outerFront,
                                  whole(-3, 3) - 20 * way, -0.75 * target.height);
                p.scale(real(0.4, 1.1)).alpha = 0.7;
                // With a tenth of the speed lost in each update, the whole drift comes to about 10
                // pixels.
                p.vx = -way;
            }
        }
        flooded.step();
        sweep();
    }
};

// The first of three bolts hurls the target off the stage; it falls back and lands flat.
struct EffectImpactFlyingbolt : Effect {
    static constexpr Kind Bolt = Kind("FlyingboltBoltSheet", 100, 415).frames("0-3", 2).hits(1).foot();
    static constexpr Kind Burst = Kind("FlyingboltExplosionSheet", 280, 264).frames("0-4", 2);
    Tint tint{0xFF6600}, flash{stage.front, 0xFFFFFF};
    Shake screen;
    Spawns bolts{3, 3};
    bool struck = false;

    Script play() override {
        co_await until([this] { return struck; });
        while (target.y > -stage.height) {
            // y falls as things rise. From -50 on a stage 600 high it goes to -200, -350, -500 and
            // then, held by max(), to -600, which ends the loop.
            target.y = std::max(target.y - 150, -stage.height);
            co_await frames(1);
        }
        // The three tweens are set together and chained by their delays: the fall ends at 0.5
        // seconds, the squash at 0.7 and the spring back at 1.3. The wait of 0.5 below lights the
        // tint at the landing, and the last wait ends at 1.6, after all of them.
        tween(target, 0.3, {.y = target.homeY}, {.ease = Ease::Linear, .delay = 0.2});
        tween(target, 0.2, {.scaleY = 0.5}, {.ease = Ease::StrongOut, .delay = 0.5});
        tween(target, 0.6, {.scaleY = target.restY}, {.ease = Ease::ElasticOut, .delay = 0.7});
        co_await seconds(0.5);
        tint.alpha = 1;
        co_await tween(tint, 1, {.alpha = 0}, {.ease = Ease::SineIn});
        co_await seconds(0.1);
    }
    void frame() override {
        // The tint is left out here, since play() holds it with a tween and a fade would work
        // against that.
        flash.fade(0.4);
        screen.step();
        sweep([&](Particle& p) {
            if (!p.hit) return;
            flash.alpha = 0.8;
            screen.start(20);
            struck = true;
            // The target may already be in the air, so the burst goes to homeY, where the ground
            // is, and not to its present y.
            put(Burst, stage.front, p.x, target.homeY);
        });
        if (bolts.due())
            put(Bolt, stage.front, target.x + target.opaque().x, target.homeY).rotation = real(-10, 10);
    }
};

// The target swells and glows; ice runs over it, and chips burst off.
struct EffectImpactFreezingstare : Effect {
    static constexpr Kind Chip =
        Kind("FreezingstareRockSheet", 41, 40).oneOf("0-1").falls(0).fadesOut(0.02, 0);
    Tint flash{stage.front, 0x00CCFF};
    Shake shaken{target};
    Spawns bursts{5, 3};

    Script play() override {
        flash.alpha = 1;
        cover("FreezingstareTextureSheet", 0.8, Filter::glow(0xFF0000FF, 15, 3));
        return {};
    }
    void cover(const char* picture, float strength, Filter glow) {
        // The sheet is twice as high as the target, so it can slide up and still cover it. For a
        // height of 100 it spans -100 to 100 at first and -200 to 0 at the end. Its fade out ends
        // at 1.5 seconds, together with the slide.
        Shape& ice = tiles(picture, target.masked, target.width, 2 * target.height);
        ice.x = -target.width / 2;
        ice.y = -target.height;
        tween(ice, 1.5, {.y = -2 * target.height}, {.ease = Ease::Linear});
        tween(ice, 0.3, {.alpha = strength}, {.ease = Ease::Linear});
        tween(ice, 0.3, {.alpha = 0}, {.ease = Ease::Linear, .delay = 1.2});
        tween(target.picture, 0.5, {.filter = glow}, {.repeat = 3, .back = true});
        target.scaleX = target.scaleY = 2;
        tween(target, 0.5, {.scaleX = target.restX, .scaleY = target.restY});
    }
    // Called by frame() for each burst that is due. A subclass changes what flies off by
    // overriding this alone, and keeps the timing and the shake.
    virtual void burst(Point at) {
        for (int i = 0; i < 5; ++i) {
            Particle& p = put(Chip, target.front, at).scale(real(0.3, 1));
            // The sign is drawn apart from the speed, so no chip goes straight up: each has at
            // least 2 to one side.
            p.vx = real(2, 7) * (coin() ? 1 : -1);
            p.vy = real(-15, -5);
            p.gravity = 0.8;
            p.spin = std::trunc(real(-5, 5));
        }
    }
    void frame() override {
        flash.fade(0.4);
        sweep();
        if (bursts.due()) {
            shaken.start(15);
            burst(target.opaque());
        }
        shaken.step();
    }
};

// The same with rust, and leaves.
struct EffectImpactFlyingswipe : EffectImpactFreezingstare {
    static constexpr Kind Leaf =
        Kind("FlyingswipeLeafSheet", 78, 78).frames("0-7", 3).loops().fadesIn(0.2).falls(0);
    Shake screen;

    // Takes the place of the inherited play() and does not call it, or the ice would be laid over
    // the rust. The flash was made blue by the base, so it is recoloured before it is lit.
    Script play() override {
        flash.color(0xFFFFFF);
        flash.alpha = 1;
        screen.start(40);
        cover("FlyingswipeRustSheet", 0.7, Filter::glow(0xFF666600, 25, 5));
        return {};
    }
    void burst(Point at) override {
        for (int i = 0; i < 5; ++i) {
            Particle& p = put(Leaf, target.front, at.x + real(-100, 100), at.y + real(-50, 50));
            p.scale(real(0.5, 1)).rotation = whole(0, 359);
            p.vy = real(-13, -8);
            p.gravity = 0.6;
            p.spin = whole(3, 9) * (coin() ? 1 : -1);
            p.phase = real(0, 1);
            p.wave = real(2, 6);
        }
    }
    void frame() override {
        EffectImpactFreezingstare::frame();
        screen.step();
    }
};

// Seven stalagmites rise round the target's feet, burst together, and sink back into the ground.
struct EffectImpactGemStrike : Effect {
    // Its window shows what is above the ground. vx moves it.
    static constexpr Kind Stalagmite =
        Kind("GemStrikeSheet1", 488, 258).oneOf("0-9").corner(0, 0).moves([](Particle& p) {
            // 488 shows nothing and 30 shows the whole stone. At vx -60 it takes eight updates to
            // rise, the last one cut short at 30; at vx 50 it takes ten to sink. clamp() returns
            // the bound itself, so the tests with == below are exact.
            p.scroll.x = std::clamp(p.scroll.x + p.vx, 30.f, 488.f);
            // hit is set before done and so is true for a single update, though the stone stays at
            // 30 for long after.
            p.hit = !p.done && p.scroll.x == 30;
            p.done = p.done || p.hit;
            p.dead = p.scroll.x == 488;
        });
    static constexpr Kind Burst = Kind("GemStrikeSheet1", 488, 258).oneOf("0-9").corner(0, 0).scenery();
    static constexpr Kind Rubble = Kind("GemStrikeSheet2", 91, 54).oneOf("0-4").scenery();
    static constexpr Kind Flying = Kind("GemStrikeSheet2", 91, 54).oneOf("0-4").moves([](Particle& p) {
        p.fall();
        // The place is turned by about -90 degrees, so x points up from the ground. Taking 2 from
        // vx is therefore gravity, and x at 0 or less means the piece is back on the ground.
        p.vx -= 2;
        p.dead = p.x <= 0;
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
        // Stones use the even pictures 0 to 8 and each burst the odd one after its stone's. It is
        // put into the stone, so it goes when the stone does.
        for (auto& stone : ring) put(Burst, *stone).frame = stone->frame + 1;
        blast.start(16);
        shaken.start(16);
        flash.alpha = 0.5;
        tint.alpha = 1;
        co_await frames(26);
        // Turning vx round makes the window slide back to 488, where the stone's own mover marks
        // it dead.
        for (auto& stone : ring) stone->vx = 50;
    }
    void raise(int i) {
        const double angle = i * 2 * M_PI / 7 - 5;
        Container& place =
            show(std::sin(angle) < 0 ? target.outerBack : target.outerFront, make<Container>());
        place.x = std::cos(angle) * 150;
        place.y = std::sin(angle) * 48 + 15;
        // The picture lies on its side, and -90 stands it up. The rest leans it outward, by 10
        // degrees at an x of 150.
        place.rotation = -90 - place.x / 15;
        // y is below 15 just where the sine is negative, so the stones in the back layer are the
        // ones darkened.
        if (place.y < 15) place.color = {1, 1, 1, 1, -25, -25, -25};
        sortByDepth(*place.parent());
        Particle& stone = *ring.emplace_back(&put(Stalagmite, place, 0, -129));
        stone.frame = (i + 1) % 5 * 2;
        stone.clipped = true;
        // The window is 458 wide, the 488 of the picture less the 30 that stay hidden. It starts
        // past the right edge, so the first update must move it, or the mover would take the stone
        // for dead.
        stone.scroll = {488, 0, 458, 258};
        stone.vx = -60;
        for (int n = 0; n < 10; ++n) {  // five lie at its foot, five fly
            // The five at the foot are spread from -60 to 60 in steps of 30. That is along the
            // ground, because the place is turned.
            Particle& p = n < 5 ? put(Rubble, place, whole(-10, 10), 30 * n - 60)
                                : put(Flying, place, 0, whole(-30, 30));
            p.scale(n < 5 ? real(0.8, 1) : real(0.6, 0.9)).rotation = 110 - whole(0, 40);
            p.vx = real(15, 25);
            p.vy = whole(-3, 3);
            p.spin = whole(-10, 0);
            if (n < 5) p.filters = {Filter::shadow(4, 90, 0x80000000, 3)};
        }
        rumble.start(11);
    }
    void frame() override {
        rumble.step();
        blast.step();
        flash.fade(0.05);
        tint.fade(0.05);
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
    Blow blow{0x990000};
    Spawns heads{3, 9};
    bool burns = false;

    void burn() {
        // Each of the three fires hits, but only the first lays the burning sheet; burns is not
        // cleared again.
        if (std::exchange(burns, true)) return;
        Shape& fire = tiles("HellfireBurnSheet", target.masked, 2 * target.width, 2 * target.height);
        // The sheet is twice the target's size and drifts by half a width and one height. It goes
        // from -width to -width / 2 at its left edge, so the target stays covered all the way.
        fire.x = -target.width;
        fire.y = -target.height;
        tween(fire, 2.5, {.x = -target.width / 2, .y = -2 * target.height}, {.ease = Ease::Linear});
        tween(fire, 0.3, {.alpha = 1}, {.ease = Ease::Linear});
        tween(fire, 0.3, {.alpha = 0}, {.ease = Ease::Linear, .delay = 2.2});
    }
    void frame() override {
        blow.step();
        sweep([&](Particle& p) {
            if (p.hit && p.is(Head)) {
                // The fire starts where the head is and goes in at the head's own index, so that
                // the head stays in front of it. Taking over scaleX makes it blow the way the head
                // looks.
                put(Fire, stage.front, std::trunc(p.x), std::trunc(p.y))
                    .under(stage.front.indexOf(&p))
                    .scaleX = p.scaleX;
            } else if (p.hit) {
                blow.strike();
                burn();
            }
        });
        if (heads.due()) {
            static constexpr Point places[] = {{-250, -300}, {100, -400}, {250, -200}};
            // left is the index, so it must be 2, 1 and 0 here, already counted down by due(). The
            // last head comes from the first place and is the mirrored one.
            put(Head, stage.front, places[heads.left] + Point{target.x, target.y}).mirror(heads.left == 0);
        }
    }
};

// Twenty strikes, from the left and from the right, run through the target.
struct EffectImpactKangaClobber : Effect {
    static constexpr Kind Strike = Kind("KangaClobberStrikeSheet", 210, 77)
                                       .frames("0-3", 2)
                                       .loops()
                                       .rightEnd()
                                       .fadesIn(0.1)
                                       .lives(12)
                                       .moves([](Particle& p) {
                                           // way is the heading in radians here, not the effect's
                                           // own way, which this lambda cannot reach. The step
                                           // grows by 5 with each update: over ages 1 to 12 it
                                           // adds up to 450, a little more than the 380 to 439 it
                                           // has to cross.
                                           const double way = p.rotation * M_PI / 180, by = 5 + 5 * p.age;
                                           p.x += by * std::cos(way);
                                           p.y += by * std::sin(way);
                                       });
    static constexpr Kind Blast =
        Kind("KangaClobberBlastSheet", 131, 130).fadesOut(0.1, 0).moves([](Particle& p) {
            p.scale(p.scaleX + 0.1);
        });
    Tint tint{0xFFFFFF};
    Shake shaken{target, {-2, 2}, {-2, 2}};
    Spawns strikes{20, 3};

    void frame() override {
        tint.fade(0.1);
        shaken.step();
        if (strikes.due()) {
            const bool right = strikes.left % 2 == 0;
            // From the left the angle is 180 to 210, from the right 330 to 360. The sine is then
            // zero or less, so strikes come in level or from above.
            const double angle = real(180, 210) + 150 * right, far = whole(380, 439), rad = M_PI / 180;
            Particle& p = put(Strike, target.outerFront, far * std::cos(angle * rad),
                              far * std::sin(angle * rad) - target.height / 2);
            // Half a turn from the side it starts on points it at the middle. From the right that
            // is 150 to 180 degrees, which would show the picture upside down, hence the negative
            // scaleY.
            p.rotation = angle - 180;
            p.scaleY = right ? -1 : 1;
        }
        sweep([&](Particle& p) {
            if (!p.dead || !p.is(Strike)) return;
            put(Blast, target.outerFront, p.x, p.y).scale(0.5);
            tint.alpha = 0.8;
            shaken.start(10);
        });
    }
};

// Fifteen kicks come down on it from half a circle as wide as the stage.
struct EffectImpactDarkKangaClobber : Effect {
    static constexpr Kind Kicks[] = {
        Kind("KangaClobberProjectile1Sheet", 200, 65).frames("0-3", 3).loops().rightEnd().flies(30),
        Kind("KangaClobberProjectile2Sheet", 200, 80).frames("0-3", 3).loops().rightEnd().flies(30)};
    static constexpr Kind Burst =
        Kind("KangaClobberExplosionSheet", 200, 199).fadesOut(0.05, 0).moves([](Particle& p) {
            p.scale(p.scaleX + 0.05);
        });
    Tint tint{0x660000};
    Shake shaken{target, {-3, 1}, {-3, 2}};
    Spawns kicks{15, 4};

    void frame() override {
        tint.fade(0.1);
        shaken.step();
        sweep([&](Particle& p) {
            // There are two kinds of kicks, so it is simpler to rule out the burst. Without that,
            // each burst that dies would make another.
            if (!p.dead || p.is(Burst)) return;
            tint.alpha = 1;
            shaken.start(20);
            put(Burst, stage.front, Point{target.x, target.y} + target.opaque()).scale(0.3);
        });
        if (kicks.due()) {
            const double angle = real(0, 2 * M_PI), far = std::trunc(stage.width / 2);
            // abs() folds the lower half of the circle up, so the kicks start level with the
            // target's feet or higher.
            put(Kicks[kicks.left % 2], stage.front, target.x + std::trunc(std::sin(angle) * far),
                target.y - std::abs(std::trunc(std::cos(angle) * far)))
                .aim(std::trunc(target.x), std::trunc(target.middle().y));
        }
    }
};

// The two names of a pair run the same type, except for KangaClobber, whose dark form is an effect
// of its own. Flood picks its water colour by dark.
static const Moves moves{
    {"FireDance", cast<EffectImpactFireDance>},
    {"DarkFireDance", cast<EffectImpactFireDance>},
    {"Flyingbolt", cast<EffectImpactFlyingbolt>},
    {"Flyingswipe", cast<EffectImpactFlyingswipe>},
    {"Freezingstare", cast<EffectImpactFreezingstare>},
    {"Flood", cast<EffectImpactFlood>},
    {"DarkFlood", cast<EffectImpactFlood>},
    {"GemStrike", cast<EffectImpactGemStrike>},
    {"DarkGemStrike", cast<EffectImpactGemStrike>},
    {"Hellfire", cast<EffectImpactHellfire>},
    {"KangaClobber", cast<EffectImpactKangaClobber>},
    {"DarkKangaClobber", cast<EffectImpactDarkKangaClobber>},
};

}  // namespace tamlings::battle
