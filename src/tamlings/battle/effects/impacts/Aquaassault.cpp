#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// The caster, thrown back by each, shoots ten bubbles that burst on the target.
struct EffectImpactAquaassault : Effect {
    static constexpr Kind Bubble = Kind("AquaassaultWaterSheet", 33, 24).flies(50);
    static constexpr Kind Splash = Kind("AquaassaultSplashSheet", 70, 96).frames("0-3", 3);
    const Kind &shot, &burst;
    Tint tint;
    Shake recoil{caster, {-10, 9}, {0, 0}}, shaken{target};
    Spawns shots;

    explicit EffectImpactAquaassault(const Kind& shot = Bubble, const Kind& burst = Splash,
                                     Shade colour = {0x0099CC, 0x00698C}, int count = 10, int every = 3)
        : shot(shot), burst(burst), tint(colour), shots(count, every) {}
    virtual void launch() {
        shoot(shot, {float(target.x + real(-20, 20)), float(target.y - target.height * real(0, 1))});
    }
    virtual void land(Particle& splash) { splash.rotation = target.isPlayer ? 180 : 0; }
    void frame() override {
        tint.fade(0.2);
        sweep([&](Particle& p) {
            if (!p.dead || !p.is(shot)) return;
            tint.alpha = 0.8;
            land(put(burst, stage.front, p.x, p.y));
        });
        if (shots.due()) {
            launch();
            recoil.start(15);
        }
        recoil.step();
        shaken.step();
    }
};

struct EffectImpactAquapura : EffectImpactAquaassault {
    static constexpr Kind Blob = Kind("AquapuraBubbleSheet", 88, 31).oneOf("0-5").flies(50);
    static constexpr Kind Burst = Kind("AquapuraExplosionSheet", 240, 270).frames("0-4", 3);
    EffectImpactAquapura() : EffectImpactAquaassault(Blob, Burst, 0xF58132) {}
    void launch() override { shoot(Blob, target.spot()); }
    void land(Particle&) override {}
};

// Berries, slower.
struct EffectImpactBerryblast : EffectImpactAquaassault {
    static constexpr Kind Berry = Kind("BerryblastBerrySheet", 30, 51).oneOf("0-15").flies(25);
    static constexpr Kind Juice =
        Kind("BerryblastExplosionSheet", 157, 177).grows(0.1).fadesOut(0.05, 0).lives(10);
    EffectImpactBerryblast() : EffectImpactAquaassault(Berry, Juice, 0x00FF00) {}
    void launch() override {
        EffectImpactAquaassault::launch();
        particles.back()->rotation = 0;
    }
    void land(Particle& juice) override {
        juice.scale(0.1);
        shaken.start(15);
    }
};

// Lightning, from lower down.
struct EffectImpactElectrozap : EffectImpactAquaassault {
    static constexpr Kind Lightning = Kind("ElectrozapSheet", 177, 49).frames("0-3", 3).loops().flies(50);
    static constexpr Kind Explosion = Kind("ElectrozapExplosionSheet", 333, 287).frames("0-4", 3);
    explicit EffectImpactElectrozap(const Kind& shot = Lightning, const Kind& burst = Explosion)
        : EffectImpactAquaassault(shot, burst, 0xFFFF00) {}
    void launch() override {
        put(shot, stage.front, caster.x + 75 * way, caster.y - caster.height / 4)
            .aim(std::trunc(target.x + real(-20, 20)), std::trunc(target.y - target.height * real(0, 1)));
    }
    void land(Particle& explosion) override {
        explosion.scale(real(0.5, 1)).rotation = -90 * way;
        shaken.start(10);
    }
};

// Slower, and nothing explodes.
struct EffectImpactSirebolt : EffectImpactElectrozap {
    static constexpr Kind Bolt = Kind("SireboltSheet", 165, 38).frames("0-2", 3).loops().flies(30);
    static constexpr Kind Nothing = Kind().lives(1);
    EffectImpactSirebolt() : EffectImpactElectrozap(Bolt, Nothing) {}
    void land(Particle&) override { shaken.start(10); }
};

// Shards that spin.
struct EffectImpactSkystrike : EffectImpactAquaassault {
    static constexpr Kind Shard =
        Kind("SkystrikeProjectileSheet", 144, 50).oneOf("0-3").flies(25).moves([](Particle& p) {
            p.rotation += p.spin;
        });
    static constexpr Kind Explosion = Kind("SkystrikeExplosionSheet", 270, 270).frames("0-4", 3);
    EffectImpactSkystrike() : EffectImpactAquaassault(Shard, Explosion, {0x000099, 0x666666}) {}
    void launch() override {
        Particle& shard = shoot(Shard, target.spot());
        shard.rotation = 0;
        shard.spin = whole(5, 10) * sign();
    }
    void land(Particle& explosion) override {
        explosion.scale(0.5);
        shaken.start(15);
    }
};

// Eggs, which splat.
struct EffectImpactGooeyCenter : EffectImpactAquaassault {
    static constexpr Kind Egg = Kind("GooeyCenterEggSheet", 99, 24).flies(25);
    static constexpr Kind Splat = Kind("GooeyCenterExplosionSheet", 150, 124).frames("0-4", 3);
    EffectImpactGooeyCenter() : EffectImpactAquaassault(Egg, Splat, 0x9A6B36) {}
    void launch() override { shoot(Egg, target.spot()); }
    void land(Particle&) override { shaken.start(15); }
};

// Flowers, each of which falls apart into five petals.
struct EffectImpactFlowerpower : EffectImpactAquaassault {
    static constexpr Kind Flower = Kind("FlowerpowerSheet", 121, 49).cut(0, 0).flies(50);
    static constexpr Kind Petal =
        Kind("FlowerpowerSheet", 53, 44).cut(0, 0).oneOf("2,4,6,8,10,12").falls(-10);
    EffectImpactFlowerpower() : EffectImpactAquaassault(Flower, Petal, 0xFF0000) {}
    void launch() override { shoot(Flower, target.spot()); }
    void land(Particle& first) override {
        shaken.start(15);
        drift(first);
        for (int i = 0; i < 4; ++i) drift(put(Petal, stage.front, first.x, first.y));
    }
    void drift(Particle& petal) {
        petal.fling(real(-10, 10), real(-26, -16), 2, whole(-10, 10)).rotation = whole(0, 359);
    }
};

// Gems: the target trembles, and flickers all the while.
struct EffectImpactGemrattle : EffectImpactAquaassault {
    static constexpr Kind Gem =
        Kind("GemrattleSheet", 30, 33).frames("0-2", 3).loops().rightEnd().fadesIn(0.3).flies(40);
    static constexpr Kind Burst = Kind("GemrattleExplosionSheet", 135, 113).frames("0-2", 3);
    Shake trembling{target, {-3, 1}, {-3, 2}};
    EffectImpactGemrattle() : EffectImpactAquaassault(Gem, Burst, 0x6600CC) {}
    void launch() override { shoot(Gem, target.spot()); }
    void land(Particle&) override { trembling.start(20); }
    void frame() override {
        trembling.step();
        if (trembling.left) tint.alpha = real(0.2, 1);  // it is just about to fade by 0.2
        EffectImpactAquaassault::frame();
    }
};

// Two spinning axes.
struct EffectImpactSugarrush : EffectImpactAquaassault {
    static constexpr Kind Axe =
        Kind("SugarRushAxeSheet", 178, 329).flies(25).moves([](Particle& p) { p.rotation += p.spin; });
    static constexpr Kind Burst =
        Kind("SugarRushExplosionSheet", 208, 208).grows(0.1).fadesOut(0.05, 0).lives(10);
    EffectImpactSugarrush() : EffectImpactAquaassault(Axe, Burst, 0x9A6B36, 2, 11) {}
    void launch() override {
        Particle& axe = shoot(Axe, target.spot()).mirror(way > 0);
        axe.rotation = 0;
        axe.spin = 5 * way;
    }
    void land(Particle& burst) override {
        burst.scale(0.1);
        shaken.start(15);
    }
};

static const Moves here{
    {"Sugarrush", cast<EffectImpactSugarrush>},         {"Aquaassault", cast<EffectImpactAquaassault>},
    {"DarkAquaassault", cast<EffectImpactAquaassault>}, {"Aquapura", cast<EffectImpactAquapura>},
    {"Berryblast", cast<EffectImpactBerryblast>},       {"Flowerpower", cast<EffectImpactFlowerpower>},
    {"Gemrattle", cast<EffectImpactGemrattle>},         {"GooeyCenter", cast<EffectImpactGooeyCenter>},
    {"Electrozap", cast<EffectImpactElectrozap>},       {"Sirebolt", cast<EffectImpactSirebolt>},
    {"Skystrike", cast<EffectImpactSkystrike>},         {"DarkSkystrike", cast<EffectImpactSkystrike>},
};

}  // namespace tamlings::battle
