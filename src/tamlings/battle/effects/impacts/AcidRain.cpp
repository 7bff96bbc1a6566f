#include "tamlings/battle/effects/impacts/Flame.h"

namespace tamlings::battle {

// One sheet with a cloud, a drop and its splash.
struct AcidSheet {
    Kind cloud, drop, splash;
    constexpr AcidSheet(const char* s)
        : cloud(Kind(s, 183, 100).cut(0, 0).frames("0-2", 0).foot()),
          drop(Kind(s, 8, 17).cut(21, 334).foot().moves([](Particle& p) {
              p.y += 17;
              p.dead = p.y > p.phase;
          })),
          splash(Kind(s, 31, 17).cut(12, 366).frames("0-2", 2).foot()) {}
};

// A cloud gathers over the target and rains acid on it.
struct EffectImpactAcidRain : Effect {
    static constexpr AcidSheet Water{"AcidRainSheet"};
    static constexpr ColorTransform acid{1, 1, 1, 1, 50, -150, 100};
    const AcidSheet& sheet;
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
            co_await frames(i ? 3 : 2);
            cloud.frame = i;
            cloud.visible = true;
        }
        co_await until([this] { return !rain.left && particles.size() == 1; });
        tint.visible = false;
        co_await frames(2);
        cloud.frame = 1;
        co_await frames(3);
        cloud.frame = 0;
        co_await frames(3);
        remove(cloud);
    }
    virtual void lands() {  // a drop
        if (!whole(0, 2)) tint.alpha = 0.3;
    }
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
        sweep([&](Particle& p) {
            if (!p.dead) return;
            if (p.is(sheet.splash)) dries(p);
            if (!p.is(sheet.drop)) return;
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
    static constexpr Kind Flame = blazing("AcidBurnFireSheet", 10);
    EffectImpactAcidBurn() : EffectImpactAcidRain(Acid, 0x660099, 45) {
        layer = &target.front;
        tint.alpha = 0.6;
        tint.visible = false;
    }
    void lands() override {}
    void dries(Particle& splash) override {
        Particle& flame = put(Flame, target.outerFront, splash.x, splash.y).mirror(coin());
        flame.update();
    }
    void glow() override {
        if (std::any_of(particles.begin(), particles.end(), [](auto& p) { return p->is(Flame); }))
            tint.blink();
    }
};

static const Moves moves{
    {"AcidBurn", cast<EffectImpactAcidBurn>},
    {"AcidRain", cast<EffectImpactAcidRain>},
};

}  // namespace tamlings::battle
