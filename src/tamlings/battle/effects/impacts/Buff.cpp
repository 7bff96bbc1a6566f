/*
 * The effect reads the ability's stat changes once in begin(), and derives from them the kind of
 * particle, its colour, its direction and its strength. The pictures are dyed to match, so a
 * single sheet serves several colours. frame() then slides a coloured band along the target and
 * releases waves of particles, more in each wave for a stronger change. begin() has to come first,
 * since it sets the band and the length that frame() relies on.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Things in the colour of the changed stat rise round the target, or sink if the stat gets worse.
struct EffectImpactBuff : Effect {
    static constexpr Kind Blob =
        Kind("BuffBlobSheet", 20, 39).frames("1,0,2,0", 6, 2).loops().falls().fadesOut(0.1, 11);
    static constexpr Kind Bubble = Kind("BuffBubbleSheet", 25, 24).frames("0-5", 3).falls();
    static constexpr Kind Speed = Kind("BuffSpeedSheet", 127, 19).frames("0-2", 3, 2).loops();
    static constexpr Kind Faster = Kind(Speed).fadesOut(0.1, 6).moves([](Particle& p) { p.x += p.vx++; });
    // Here vx is not a speed but the x to drift towards. From -150 rise() sets it to 75, so the
    // first step is 225 / 20 = 11.25 and later steps shrink.
    static constexpr Kind Slower =
        Kind(Speed).fadesOut(0.1, 35).moves([](Particle& p) { p.x += (p.vx - p.x) / 20; });
    static constexpr Kind Sparkle = Kind("BuffSparkleSheet", 23, 23).oneOf("0-2").falls().fadesOut(0.1, 16);
    const Kind* kind = nullptr;
    uint32_t color = 0xFFFFFF;
    // up is the sign of the movement in y: -1 climbs and 1 sinks. While level is -1 no wave puts
    // anything out, so rise() never meets a null kind.
    int up = -1, level = -1;  // level: how much it changes, 0 to 2
    Ref<const KindPictures> dyed;
    Countdown run;
    Spawns waves{0, 2, 2};
    Shape* band = nullptr;

    void choose(const Kind& k, int magical, int physical) {
        const Value changes = with.ability ? with.ability->attributes : Value();
        const int m = changes[STATS[magical].key].toInt(), p = changes[STATS[physical].key].toInt();
        // The first pair of stats with a change wins, so the order of the calls in begin() sets
        // the priority.
        if (kind || (!m && !p)) return;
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
        const Ref<Bitmap> b = plain->clone(), ink = make<Bitmap>(b->width(), b->height(), Color::rgb(color));
        const float bright = &k == &Bubble ? 25 : 1000;  // a bubble gets darker when it bursts
        const Rect first{0, 0, bright, 1000}, rest{bright, 0, 1000, 1000};
        b->draw(*ink, {.blend = Blend::Overlay, .clip = &first});
        b->draw(*ink, {.blend = Blend::Multiply, .clip = &rest});
        // The ink covers the full rectangle, so the transparency is taken back from the untouched
        // original.
        b->setAlpha(*plain, {0, 0, b->width(), b->height()}, 0, 0);
        dyed = make<KindPictures>(k, make<Sheet>(b, k.width, k.height));
    }
    void rise() {
        const double x = whole(-80, 80), low = whole(0, 19);
        const bool blob = kind == &Blob;
        Container& layer = coin() ? target.outerFront : target.outerBack;
        if (kind == &Speed) {
            Particle& p = put(up < 0 ? Faster : Slower, layer, -150 - low, -real(0, target.height));
            p.pictures = dyed;
            p.vx = up < 0 ? 15 + 5 * level : -p.x / 2;
            p.scaleX = real(0.5, 1.5);
            p.scaleY = real(0.6, 1);
            p.alpha = real(0.6, 1);
            return;
        }
        Particle& p = put(*kind, layer, x, up < 0 ? -low : blob ? low - 270 : -target.height - low);
        p.pictures = dyed;
        p.vy = up * (blob ? 5 : 6);
        // Gravity has the same sign as vy, so a blob gathers speed whether it rises or sinks.
        p.gravity = blob ? up * 0.9 : 0;
        p.scale(blob ? real(0.6, 1) : real(1, 1.4)).alpha = 0.7;
        // This must follow scale(), which sets the value that is negated here.
        if (blob && up > 0) p.scaleY = -p.scaleY;
    }
    void sparkle() {
        Particle& p = put(Sparkle, target.outerFront, whole(-80, 80), -real(0, target.height / 2));
        if (up > 0) p.y -= target.height / 2;
        p.vy = 2 * up;
        p.spin = whole(5, 14);
        p.scale(real(0.5, 0.9)).alpha = 0.9;
    }
    void begin() override {
        choose(Blob, Stat::MagicalDefense, Stat::PhysicalDefense);
        choose(Bubble, Stat::MagicalAttack, Stat::PhysicalAttack);
        choose(Speed, Stat::Speed, Stat::Speed);
        run.start(30 + 15 * level);
        // There is a wave every second frame: with run.left at 30, 14 waves.
        waves.left = (run.left - 1) / 2;
        band = &bands(color);
        if (up > 0) band->y = -2 * target.height;
    }
    void frame() override {
        run.step();
        // The band covers twice the target's height over the run. At height 90 and level 1 that is
        // 180 / 45 = 4 a frame.
        band->y += up * 2 * target.height / (30 + 15 * level);
        if (waves.due())
            for (int i = 0; i <= level; ++i) {
                rise();
                if (i) sparkle();
            }
    }
};

static const Moves here{{"Buff", cast<EffectImpactBuff>}};

}  // namespace tamlings::battle
