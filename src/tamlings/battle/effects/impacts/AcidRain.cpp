/*
 * Lets drops fall from above the target and turns each into a splash where it lands. In the basic
 * effect play() only handles the cloud, while frame() makes the drops, finds the dead ones and
 * calls strikes() for each drop and dries() for each splash. Derived effects change the sheet, the
 * colours and these two hooks, or replace frame() altogether. play() waits until the rain is spent
 * and the cloud is the only particle left, so whatever a derived effect puts must die by itself,
 * or the scene does not end.
 */
#include "tamlings/battle/effects/impacts/Flame.h"

namespace tamlings::battle {

// One sheet with a cloud, a drop and its splash.
struct AcidSheet {
    Kind cloud, drop, splash;
    float speed;  // of a drop
    ColorTransform colour, gloom;
    constexpr AcidSheet(const char* s, float speed = 17, ColorTransform colour = {1, 1, 1, 1, 50, -150, 100},
                        ColorTransform gloom = {1, 1, 1, 1, -60, -60, -60})
        : cloud(Kind(s, 183, 100).cut(0, 0).frames("0-2", 0).foot()),
          drop(Kind(s, 8, 17).cut(21, 334).foot().plunges()),
          splash(Kind(s, 31, 17).cut(12, 366).frames("0-2", 2).foot()),
          speed(speed),
          colour(colour),
          gloom(gloom) {}
};

// A cloud gathers over the target and rains acid on it.
struct EffectImpactAcidRain : Effect {
    static constexpr AcidSheet Water{"AcidRainSheet"};
    // Only a reference is kept, so the sheet must live longer than the effect. The static sheets
    // in these structs do.
    const AcidSheet& sheet;
    Container* layer = &target.outerFront;
    double smallest = 0.6, largest = 0.9;  // of the drops
    Tint tint;
    Spawns rain;

    // time counts the turns of rain, not the drops. frame() makes two each turn, so 60 gives 120.
    explicit EffectImpactAcidRain(const AcidSheet& s = Water, uint32_t color = 0x0000FF, int time = 60)
        : sheet(s), tint(color, 0.15), rain(time, 1, 9) {}
    virtual void strikes() {  // for each drop
        // True for about one drop in three, so the tint flickers instead of staying lit.
        if (!whole(0, 2)) tint.alpha = 0.3;
    }
    virtual void dries(Particle&) {}  // for each splash
    Script play() override {
        Particle& cloud = put(sheet.cloud, target.outerFront, 0, -target.height);
        cloud.color = sheet.gloom;
        // Hidden until its first frame is set after the opening wait. The cloud then builds up
        // through frames 0, 1, 2 and goes back through 1 and 0 at the end.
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
    void frame() override {
        if (rain.due())
            for (int i = 0; i < 2; ++i) {
                Particle& drop = put(sheet.drop, *layer, whole(-75, 80), -target.height - whole(26, 50));
                drop.under().scale(real(smallest, largest)).color = sheet.colour;
                drop.vy = sheet.speed;
                drop.goal.y = whole(-11, -6);
            }
        // A dead drop leaves a splash of its own size in its place, and a dead splash is handed to
        // dries(). The cloud is of neither kind and is passed over.
        sweep([&](Particle& p) {
            if (!p.dead) return;
            if (p.is(sheet.splash)) dries(p);
            if (!p.is(sheet.drop)) return;
            Particle& splash = put(sheet.splash, *layer, p.at()).scale(p.scaleX);
            splash.color = sheet.colour;
            splash.update();
            strikes();
        });
    }
};

// The same, but a flame burns where a drop has splashed.
struct EffectImpactAcidBurn : EffectImpactAcidRain {
    static constexpr AcidSheet Acid{"AcidBurnRainSheet"};
    static constexpr Kind Flame = blazing("AcidBurnFireSheet", 10);
    // The base constructor has run by now, so these lines replace its choices. The tint no longer
    // fades by itself, because frame() makes it blink.
    EffectImpactAcidBurn() : EffectImpactAcidRain(Acid, 0x660099, 45) {
        layer = &target.front;
        tint.blinks(0.6);
        tint.fades = 0;
    }
    // Empty on purpose: the base version would set the tint's alpha and disturb the blinking.
    void strikes() override {}
    void dries(Particle& splash) override {
        Particle& flame = put(Flame, target.outerFront, splash.x, splash.y).mirror(coin());
        flame.update();
    }
    void frame() override {
        // The tint blinks only while at least one flame burns.
        if (std::any_of(particles.begin(), particles.end(), [](auto& p) { return p->is(Flame); }))
            tint.blink();
        EffectImpactAcidRain::frame();
    }
};

// Nothing but water.
struct EffectImpactSprinkle : EffectImpactAcidRain {
    static constexpr AcidSheet Shower{"SprinkleSprites", 14, {}, {}};
    // With equal bounds every drop keeps its full size. The empty colours of the sheet leave drops
    // and cloud as they are drawn.
    EffectImpactSprinkle() : EffectImpactAcidRain(Shower) { smallest = largest = 1; }
};

// Thirty drops, which splash high.
struct EffectImpactSpinningspray : EffectImpactAcidRain {
    static constexpr AcidSheet Spray{"SpinningspraySheet", 14, {}, {}};
    static constexpr Kind Splash = Kind("SpinningsprayExplosionSheet", 81, 120).frames("0-6", 3).foot();
    Shake shaken{target, {-6, 4}, {-6, 4}};

    EffectImpactSpinningspray() : EffectImpactAcidRain(Spray) {}
    void frame() override {
        // due() must come first, since it counts the turns. left then runs from 59 to 0 and is odd
        // in 30 of the 60 turns, which makes the thirty drops.
        if (rain.due() && rain.left % 2)
            put(Spray.drop, *layer, whole(-100, 99), -target.height - whole(26, 50))
                .under()
                .fling(0, Spray.speed, 0)
                .goal.y = whole(-11, -6);
        sweep([&](Particle& p) {
            if (!p.dead || !p.is(Spray.drop)) return;
            shaken.start(15);
            // A taller splash from a sheet of its own. It is not of the kind that the base frame()
            // looks for, and dries() is not called here.
            put(Splash, *layer, p.at()).update();
            strikes();
        });
    }
};

static const Moves here{
    {"Sprinkle", cast<EffectImpactSprinkle>},
    {"Spinningspray", cast<EffectImpactSpinningspray>},
    {"AcidBurn", cast<EffectImpactAcidBurn>},
    {"AcidRain", cast<EffectImpactAcidRain>},
};

}  // namespace tamlings::battle
