/*
 * Shoots a series of projectiles from the caster and answers each hit with a burst, a tint and
 * often a shake of the target. The base effect owns the loop: frame() first handles the hits, then
 * launches a shot if one is due. Derived effects pass their pictures, colour and timing as Details
 * and override launch() for the start and goal of a shot, land() for the burst, and in one case
 * stain() for the tint. Some of them, such as Electrozap and Hornstrike, are themselves bases for
 * further variants.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// The caster shoots ten bubbles, which burst on the target. Each throws the caster back.
struct EffectImpactAquaassault : Effect {
    static constexpr Kind Bubble = Kind("AquaassaultWaterSheet", 33, 24).flies(50);
    static constexpr Kind Splash = Kind("AquaassaultSplashSheet", 70, 96).frames("0-3", 3);
    // What a variant can change without new code; fields it leaves out keep these defaults. The
    // two kinds are held by reference, so they must be static or otherwise outlive the effect.
    struct Details {
        const Kind &shot = Bubble, &burst = Splash;
        Shade colour = {0x0099CC, 0x00698C};
        int count = 10, every = 3;
    };
    // Must stay declared above tint and shots. Members are initialised in order of declaration,
    // and both of those read it.
    const Details its;
    Tint tint{its.colour, 0.2};
    // The base starts only recoil. The target's shake is there for overrides of land() to start,
    // for as long as suits them.
    Shake recoil{caster, {-10, 9}, {0, 0}}, shaken{target};
    Spawns shots{its.count, its.every};

    explicit EffectImpactAquaassault(const Details& details) : its(details) {}
    // Picks a goal up to 20 to either side of the target and anywhere from its foot to its top.
    // Since y grows downwards, a height of 200 and a draw of 0.25 give a point 50 above target.y.
    virtual void launch() {
        shoot(its.shot, {float(target.x + real(-20, 20)), float(target.y - target.height * real(0, 1))});
    }
    // Gets the burst after frame() has put it where the shot hit, so an override only has to dress
    // it up or add to it.
    virtual void land(Particle& splash) { splash.rotation = way < 0 ? 180 : 0; }
    virtual void stain() { tint.alpha = 0.8; }
    void frame() override {
        onHit([&](Particle& p) {
            // The burst is put for every hit, whatever land() does. A variant without a burst
            // therefore still needs a kind to pass.
            land(put(its.burst, stage.front, p.at()));
            stain();
        });
        if (shots.due()) {
            launch();
            // Restarted with each launch, so the caster jerks once per shot and not once per hit.
            recoil.startNow(15);
        }
    }
};

// Blobs of juice, which hit random spots of the target.
struct EffectImpactAquapura : EffectImpactAquaassault {
    static constexpr Kind Blob = Kind("AquapuraBubbleSheet", 88, 31).oneOf("0-5").flies(50);
    static constexpr Kind Burst = Kind("AquapuraExplosionSheet", 240, 270).frames("0-4", 3);
    EffectImpactAquapura() : EffectImpactAquaassault({.shot = Blob, .burst = Burst, .colour = 0xF58132}) {}
    void launch() override { shoot(Blob, target.spot()); }
    // Empty on purpose: the base would turn the burst by 180 degrees when way is negative.
    void land(Particle&) override {}
};

// Berries, slower.
struct EffectImpactBerryblast : EffectImpactAquaassault {
    static constexpr Kind Berry = Kind("BerryblastBerrySheet", 30, 51).oneOf("0-15").flies(25);
    static constexpr Kind Juice =
        Kind("BerryblastExplosionSheet", 157, 177).grows(0.1).fadesOut(0.05, 0).lives(10);
    EffectImpactBerryblast() : EffectImpactAquaassault({.shot = Berry, .burst = Juice, .colour = 0x00FF00}) {}
    void launch() override {
        EffectImpactAquaassault::launch();
        // Relies on the shot just launched being the last in particles. The angle of flight is
        // cleared so that the berry stays upright, though it still flies to its goal.
        particles.back()->rotation = 0;
    }
    void land(Particle& juice) override {
        // Juice grows by itself, so it has to start small; at full size it would swell far beyond
        // its picture.
        juice.scale(0.1);
        shaken.startNow(15);
    }
};

// Lightning, from lower down.
struct EffectImpactElectrozap : EffectImpactAquaassault {
    static constexpr Kind Lightning = Kind("ElectrozapSheet", 177, 49).frames("0-3", 3).loops().flies(50);
    static constexpr Kind Explosion = Kind("ElectrozapExplosionSheet", 333, 287).frames("0-4", 3);
    // The defaults serve the plain move, while variants hand in their own Details and keep this
    // launch and landing.
    explicit EffectImpactElectrozap(const Details& details = {.shot = Lightning,
                                                              .burst = Explosion,
                                                              .colour = 0xFFFF00})
        : EffectImpactAquaassault(details) {}
    void launch() override {
        // Starts 75 in front of the caster and a quarter of its height above its foot: 50 up for a
        // height of 200. It uses its.shot, not Lightning, so that a variant which inherits this
        // launch fires its own picture.
        put(its.shot, stage.front, caster.x + 75 * way, caster.y - caster.height / 4)
            .aim(target.x + real(-20, 20), target.y - target.height * real(0, 1));
    }
    void land(Particle& explosion) override {
        // Random sizes keep the explosions from looking alike. The quarter turn follows way, so it
        // reverses with the side of the caster.
        explosion.scale(real(0.5, 1)).rotation = -90 * way;
        shaken.startNow(10);
    }
};

// Slower, and nothing explodes.
struct EffectImpactSirebolt : EffectImpactElectrozap {
    static constexpr Kind Bolt = Kind("SireboltSheet", 165, 38).frames("0-2", 3).loops().flies(30);
    // An empty kind that lives for one tick. It fills the burst that frame() puts on every hit, so
    // that nothing is seen to explode.
    static constexpr Kind Nothing = Kind().lives(1);
    EffectImpactSirebolt() : EffectImpactElectrozap({.shot = Bolt, .burst = Nothing, .colour = 0xFFFF00}) {}
    // Leaves out the scaling and turning of Electrozap's version, which would have nothing to
    // show, and keeps the shake.
    void land(Particle&) override { shaken.startNow(10); }
};

// Shards that spin.
struct EffectImpactSkystrike : EffectImpactAquaassault {
    static constexpr Kind Shard = Kind("SkystrikeProjectileSheet", 144, 50).oneOf("0-3").flies(25).spins();
    static constexpr Kind Explosion = Kind("SkystrikeExplosionSheet", 270, 270).frames("0-4", 3);
    EffectImpactSkystrike()
        : EffectImpactAquaassault({.shot = Shard, .burst = Explosion, .colour = {0x000099, 0x666666}}) {}
    void launch() override {
        Particle& shard = shoot(Shard, target.spot());
        // Clears the angle of flight, so each shard starts level and then turns by 5 to 10 a step,
        // in either direction.
        shard.rotation = 0;
        shard.spin = whole(5, 10) * sign();
    }
    void land(Particle& explosion) override {
        explosion.scale(0.5);
        shaken.startNow(15);
    }
};

// Eggs, which splat.
struct EffectImpactGooeyCenter : EffectImpactAquaassault {
    static constexpr Kind Egg = Kind("GooeyCenterEggSheet", 99, 24).flies(25);
    static constexpr Kind Splat = Kind("GooeyCenterExplosionSheet", 150, 124).frames("0-4", 3);
    EffectImpactGooeyCenter() : EffectImpactAquaassault({.shot = Egg, .burst = Splat, .colour = 0x9A6B36}) {}
    void launch() override { shoot(Egg, target.spot()).rotation += 180; }  // its picture faces left
    void land(Particle&) override { shaken.startNow(15); }
};

// Flowers, each of which falls apart into five petals.
struct EffectImpactFlowerpower : EffectImpactAquaassault {
    static constexpr Kind Flower = Kind("FlowerpowerSheet", 121, 49).cut(0, 0).flies(50);
    static constexpr Kind Petal =
        Kind("FlowerpowerSheet", 53, 44).cut(0, 0).oneOf("2,4,6,8,10,12").falls(-10);
    EffectImpactFlowerpower()
        : EffectImpactAquaassault({.shot = Flower, .burst = Petal, .colour = 0xFF0000}) {}
    void launch() override { shoot(Flower, target.spot()); }
    // The burst from frame() serves as the first petal. Four more are put at the same place, which
    // makes five, and all are thrown by the same rule.
    void land(Particle& first) override {
        shaken.startNow(15);
        drift(first);
        for (int i = 0; i < 4; ++i) drift(put(Petal, stage.front, first.x, first.y));
    }
    void drift(Particle& petal) {
        // The second value is negative, so petals leap up before they fall. The rotation is set
        // after the throw to give each a random starting angle.
        petal.fling(real(-10, 10), real(-26, -16), 2, whole(-10, 10)).rotation = whole(0, 359);
    }
};

// Gems: the target trembles, and flickers all the while.
struct EffectImpactGemrattle : EffectImpactAquaassault {
    static constexpr Kind Gem =
        Kind("GemrattleSheet", 30, 33).frames("0-2", 3).loops().leftEnd().fadesIn(0.3).flies(40);
    static constexpr Kind Burst = Kind("GemrattleExplosionSheet", 135, 113).frames("0-2", 3);
    Shake trembling{target, {-3, 1}, {-3, 2}};
    // Takes Details so that Pincerpain can reuse the launch and the flicker with other pictures.
    explicit EffectImpactGemrattle(const Details& details = {.shot = Gem, .burst = Burst, .colour = 0x6600CC})
        : EffectImpactAquaassault(details) {}
    void launch() override { shoot(its.shot, target.spot()).rotation += 180; }  // its tip is on the left
    void land(Particle&) override { trembling.start(20); }
    void frame() override {
        // Comes before the base's frame, so a hit in the same frame still ends with the full 0.8
        // from stain(). On later frames the strength is drawn anew while the trembling lasts.
        if (trembling.left) tint.alpha = real(0, 0.8);
        EffectImpactAquaassault::frame();
    }
};

// Two spinning axes.
struct EffectImpactSugarrush : EffectImpactAquaassault {
    static constexpr Kind Axe = Kind("SugarRushAxeSheet", 178, 329).flies(25).spins();
    static constexpr Kind Burst =
        Kind("SugarRushExplosionSheet", 208, 208).grows(0.1).fadesOut(0.05, 0).lives(10);
    EffectImpactSugarrush()
        : EffectImpactAquaassault(
              {.shot = Axe, .burst = Burst, .colour = 0x9A6B36, .count = 2, .every = 11}) {}
    void launch() override {
        Particle& axe = shoot(Axe, target.spot()).mirror(way > 0);
        // The angle of flight is dropped and the axe turns steadily instead. Both the mirror and
        // the spin depend on way, so the throw looks the same from either side.
        axe.rotation = 0;
        axe.spin = 5 * way;
    }
    void land(Particle& burst) override {
        // Starts at a tenth for the same reason as the berry's juice: the kind does the growing.
        burst.scale(0.1);
        shaken.startNow(15);
    }
};

// Lightning out of a whip that the caster swings.
struct EffectImpactLashingvines : EffectImpactElectrozap {
    static constexpr Kind Whip = Kind("LashingvinesWhipSheet", 317, 250).frames("0-3", 3).loops().unseen();
    static constexpr Kind Bolt = Kind(Lightning).of("LashingvinesBoltSheet");
    static constexpr Kind Spark = Kind(Explosion).of("LashingvinesSparkSheet");
    // A count of 0 holds the bolts back. Otherwise frame() would begin to launch them while the
    // whip is still fading in.
    EffectImpactLashingvines()
        : EffectImpactElectrozap({.shot = Bolt, .burst = Spark, .colour = 0x11CEC6, .count = 0}) {}
    // Goes past Electrozap's launch to the first one, which uses shoot() and not the low start
    // point. The landing is still Electrozap's.
    void launch() override { EffectImpactAquaassault::launch(); }
    Script play() override {
        Particle& whip = put(Whip, caster.front, 20 * way, -250).mirror(way > 0);
        whip.done = true;  // the whip must not loop while it fades
        co_await tween(whip, 0.5, {.alpha = 1});
        whip.done = false;
        shots.start(10);
        // Waits until the last bolt has been launched, not until it has hit, so bolts may still be
        // in the air while the whip fades.
        co_await until([this] { return !shots.left; });
        whip.done = true;
        co_await tween(whip, 0.5, {.alpha = 0});
        remove(whip);
    }
};

// Five bolts at a time, from the caster's feet to its head.
struct EffectImpactLightningbarb : EffectImpactElectrozap {
    // Copies Electrozap's kind and swaps only the sheet, so size, frames and speed stay those of
    // Lightning. A change there reaches this bolt too.
    static constexpr Kind Bolt = Kind(Lightning).of("LightningbarbSheet");
    static constexpr Kind Blast = Kind(Explosion).of("LightningbarbExplosionSheet");
    EffectImpactLightningbarb()
        : EffectImpactElectrozap(
              {.shot = Bolt, .burst = Blast, .colour = {0xFFFF00, 0xFF0000}, .count = 3, .every = 6}) {}
    void launch() override {
        // The steps are quarters of the caster's height: for 200 the bolts leave at 0, 50, 100,
        // 150 and 200 above its foot. Three launches make fifteen bolts in all.
        for (int i = 0; i < 5; ++i)
            put(Bolt, stage.front, caster.x + 75 * way, caster.y - caster.height * i / 4)
                .aim(target.middle());
    }
    void land(Particle& blast) override {
        // Runs first because it sets the scale; the flip below then multiplies scaleY and keeps
        // the random size. All five bolts aim at the same point, so the shift, flip and random
        // strength keep their blasts from merging into one picture.
        EffectImpactElectrozap::land(blast);
        blast.x += float(real(-10, 10));
        blast.y += float(real(-10, 10));
        blast.scaleY *= float(sign());
        blast.alpha = real(0.5, 1);
    }
};

// Blades of grass.
struct EffectImpactLeafblade : EffectImpactAquaassault {
    static constexpr Kind Blade = Kind("LeafbladeLeafSheet", 97, 51).flies(50);
    static constexpr Kind Burst = Kind("LeafbladeExplosionSheet", 170, 170).frames("0-5", 3);
    EffectImpactLeafblade() : EffectImpactAquaassault({.shot = Blade, .burst = Burst, .colour = 0x00FF00}) {}
    void launch() override { shoot(Blade, target.spot()); }
    void land(Particle&) override { shaken.startNow(15); }
};

// Three slow horns, from the caster's head.
struct EffectImpactHornstrike : EffectImpactAquaassault {
    static constexpr Kind Horn = Kind("HornstrikeHornSheet", 194, 145).frames("0-2", 3).loops().flies(25);
    static constexpr Kind Burst = Kind("HornstrikeExplosionSheet", 276, 276).frames("0-4", 3);
    // Kinds and count are open to variants, but colour and pace are fixed: a launch falls due
    // every 11 ticks.
    explicit EffectImpactHornstrike(const Kind& horn = Horn, const Kind& burst = Burst, int count = 3)
        : EffectImpactAquaassault(
              {.shot = horn, .burst = burst, .colour = {0x9ECBCE, 0x3A72B2}, .count = count, .every = 11}) {}
    void launch() override { throwAt(target.middle()); }
    // Takes the goal as a parameter so that a variant can change where shots land without
    // repeating the start, which is three quarters of the way up the caster.
    void throwAt(Point to) {
        put(its.shot, stage.front, caster.x + 50 * way, caster.y - 0.75 * caster.height)
            .mirror(way < 0)
            .stopAt(to);
    }
    void land(Particle&) override { shaken.startNow(15); }
};

// Larvae, which hit random spots of the target.
struct EffectImpactLarvalash : EffectImpactHornstrike {
    static constexpr Kind Larva = Kind("LarvalashProjectileSheet", 70, 52).frames("0-2", 3).loops().flies(25);
    static constexpr Kind Burst = Kind("LarvalashExplosionSheet", 152, 148).frames("0-3", 3);
    EffectImpactLarvalash() : EffectImpactHornstrike(Larva, Burst, 5) {}
    void launch() override { throwAt(target.spot()); }
};

// Magma, which bursts wide.
struct EffectImpactMagmamash : EffectImpactAquaassault {
    static constexpr Kind Magma = Kind("MagmamashProjectileSheet", 102, 71).oneOf("0-1").flies(25);
    static constexpr Kind Burst = Kind("MagmamashExplosionSheet", 536, 505).frames("0-3", 3);
    explicit EffectImpactMagmamash(
        const Details& details = {.shot = Magma, .burst = Burst, .colour = 0x00FF00, .count = 5})
        : EffectImpactAquaassault(details) {}
    void launch() override {
        // Draws a new height for each shot, from the caster's foot to its top. Quartzstrike
        // inherits this and gets its own picture through its.shot.
        put(its.shot, stage.front, caster.x + 75 * way, caster.y - caster.height * real(0, 1))
            .aim(target.spot());
    }
    void land(Particle&) override { shaken.startNow(15); }
};

// Rockets in red, white and blue, which burst into stars.
struct EffectImpactOhsaycanyousee : EffectImpactAquaassault {
    // The mover's comparison yields 0 or 1, so a rocket stays hidden up to age 2 and is fully
    // visible from age 3.
    static constexpr Kind Rocket = Kind("OhsaycanyouseeProjectileSheet", 260, 100)
                                       .frames("0-3", 3)
                                       .loops()
                                       .leftEnd()
                                       .unseen()
                                       .flies(25)
                                       .moves([](Particle& p) { p.alpha = p.age > 2; });
    static constexpr Kind Star = Kind("OhsaycanyouseeStarSheet", 39, 38).falls(0);
    EffectImpactOhsaycanyousee()
        : EffectImpactAquaassault({.shot = Rocket, .burst = Star, .colour = 0xFF0000, .every = 5}) {}
    void launch() override {
        // Only the height comes from the random spot on the caster; x is always the caster's own.
        Particle& rocket = put(Rocket, stage.front, caster.x, caster.spot().y).aim(target.spot());
        rocket.rotation += 180;  // its tip is on the left
    }
    void stain() override {  // a colour that still shows stays, and goes on fading
        static constexpr uint32_t colours[] = {0xFF0000, 0xFFFFFF, 0x0000FF};
        if (tint.alpha > 0) return;
        // The draw includes both ends, so its upper bound must remain the last index of the three
        // colours.
        tint.color(colours[whole(0, 2)]);
        tint.alpha = 0.8;
    }
    // The burst is already the first star, and two more from the same point make three.
    void land(Particle& first) override {
        shaken.startNow(15);
        leap(first);
        for (int i = 0; i < 2; ++i) leap(put(Star, stage.front, first.x, first.y));
    }
    void leap(Particle& star) { star.fling(real(-10, 10), real(-26, -16), 2, whole(-10, 10)); }
};

// Claws.
struct EffectImpactPincerpain : EffectImpactGemrattle {
    // The inherited launch turns each shot by 180 degrees, so this picture needs its tip on the
    // left, as the gem's is.
    static constexpr Kind Claw =
        Kind("PincerpainProjectileSheet", 138, 39).frames("0-2", 3).loops().leftEnd().fadesIn(0.3).flies(40);
    static constexpr Kind Pain = Kind("PincerpainExplosionSheet", 82, 65).frames("0-2", 3);
    EffectImpactPincerpain() : EffectImpactGemrattle({.shot = Claw, .burst = Pain, .colour = 0xEB974F}) {}
};

// Gems, from anywhere on the caster's body.
struct EffectImpactQuartzstrike : EffectImpactMagmamash {
    // Unlike the claws, these are launched without a half turn, so the end that leads is the right
    // one.
    static constexpr Kind Quartz = Kind("QuartzstrikeGemSheet", 49, 28).oneOf("0-5").rightEnd().flies(35);
    static constexpr Kind Splinters = Kind("QuartzstrikeExplosionSheet", 104, 93).frames("0-2", 3);
    EffectImpactQuartzstrike()
        : EffectImpactMagmamash({.shot = Quartz, .burst = Splinters, .colour = 0x858EC0}) {}
};

// Ties each move's name to its effect. A new variant can't be found by name until it has an entry
// here.
static const Moves here{
    {"Aquaassault", cast<EffectImpactAquaassault>},   {"Aquapura", cast<EffectImpactAquapura>},
    {"Berryblast", cast<EffectImpactBerryblast>},     {"Electrozap", cast<EffectImpactElectrozap>},
    {"Flowerpower", cast<EffectImpactFlowerpower>},   {"Gemrattle", cast<EffectImpactGemrattle>},
    {"GooeyCenter", cast<EffectImpactGooeyCenter>},   {"Hornstrike", cast<EffectImpactHornstrike>},
    {"Larvalash", cast<EffectImpactLarvalash>},       {"Lashingvines", cast<EffectImpactLashingvines>},
    {"Leafblade", cast<EffectImpactLeafblade>},       {"Lightningbarb", cast<EffectImpactLightningbarb>},
    {"Magmamash", cast<EffectImpactMagmamash>},       {"Ohsaycanyousee", cast<EffectImpactOhsaycanyousee>},
    {"Sirebolt", cast<EffectImpactSirebolt>},         {"Skystrike", cast<EffectImpactSkystrike>},
    {"Sugarrush", cast<EffectImpactSugarrush>},       {"Pincerpain", cast<EffectImpactPincerpain>},
    {"Quartzstrike", cast<EffectImpactQuartzstrike>},
};

}  // namespace tamlings::battle
