// Base of all battle effects, with the functions that they are written in. An object is one cast of an
// effect: it keeps its state in members, and is destroyed at its end.
//
//     struct EffectImpactAvalanche : Effect {
//         static constexpr Kind Snow = Kind("AvalancheSheet", 483, 482).frames("0-8", 3).hits(5);
//         Blow blow{0xB8D0E7};
//         Spawns slides{3, 5};
//         void frame() override {
//             onHit([&] { blow.strike(); });
//             if (slides.due()) put(Snow, ...);
//         }
//     };
#pragma once
#include "tamlings/battle/display/FightLayer.h"
#include "tamlings/battle/effects/Particle.h"

namespace tamlings::battle {

class EffectPictures;
class Tint;

// A fighter as effects see it.
struct Fighter {
    explicit Fighter(BattleSprite& s);
    BattleSprite& sprite;
    const bool isPlayer;                // it stands on the left
    const float looks;                  // 1 if it looks to the right, else -1: where things leave it
    float &x, &y;                       // of its feet, on the stage
    const float homeX, homeY;           // where it stands at rest
    const float width, height;          // of its picture
    float &scaleX, &scaleY;             // of its picture, which grows from its feet
    const float restX, restY;           // these at rest
    Container &back, &front;            // behind and before it; they move with it. 0, 0 is at its feet
    Container &outerBack, &outerFront;  // the same places behind and before both fighters; they stay
    Container& masked;                  // shows only where the creature has pixels
    Container& container;               // its picture as a whole, turning about its middle
    Picture& picture;
    Tamling* creature;
    Point feet() const { return {x, y}; }                     // on the stage
    Point middle() const { return {x, y - height / 2}; }      // on the stage
    Point opaque() const { return sprite.getOpaquePoint(); }  // a random one of its own, from its feet
    Point spot() const { return feet() + opaque(); }          // the same on the stage
    bool covers(Point onStage) const;  // with a pixel that is not transparent at all, where it stands at rest
    // For what stands round its feet, so far below them: behind both fighters, or before them.
    Container& around(double y) const { return y < 0 ? outerBack : outerFront; }
    bool operator==(const Fighter& o) const { return &sprite == &o.sprite; }
};

// What an effect is cast with.
struct Cast {
    Ref<FightLayer> stage;
    Ref<BattleSprite> caster, target;
    Ref<const EffectPictures> pictures;
    Ref<TamlingAbility> ability;
    bool dark = false;
};

class Effect : public Object {
public:
    // Override these: begin() for what is there at once, play() for what takes time, frame() for what happens
    // in each frame. play() starts right after begin(), and goes on after a frame() when its wait is over.
    // The effect ends when nothing of it is left to wait for: no particle, no tint, no shake, nothing to
    // spawn, no tween, no pause, and play() has come to its end.
    virtual void begin() {}
    virtual Script play() { return {}; }
    virtual void frame() {}

    // For the EffectManager.
    static Ref<Effect> cast(const Fn<Ref<Effect>()>& make, Cast with);
    bool step();  // a frame; false after the last one

    // What it can read and set.
    const Cast with;
    const Fighter caster, target;
    struct {
        const float width, height;  // of the screen
        Container &back, &front;    // behind and before both fighters; 0, 0 is the middle of the lower edge
        FightLayer& top;            // above all, and never shaken. Its width() is that of everything on it
    } const stage;
    const bool dark;             // the dark twin of a move: its sheets have "Dark" before their names
    const float way;             // 1 if the target stands on the right, and things fly to the right; else -1
    bool over = false;           // ends it now
    bool statusChanged = false;  // the target's status icons are out of date

    // Particles.
    Particle& put(const Kind& kind, Container& layer, double x = 0, double y = 0);
    Particle& put(const Kind& kind, Container& layer, Point at) { return put(kind, layer, at.x, at.y); }
    std::vector<Ref<Particle>> particles;
    // Moves all particles, the newest first, and calls react(particle) for each. Happens by itself after
    // frame(), unless frame() calls one of these; then particles that are put later move from the next frame
    // on.
    template <class F>
    void sweep(F react) {
        swept_ = true;
        for (size_t i = particles.size(); i-- > 0;) {
            const Ref<Particle> p = particles[i];
            p->update();
            react(*p);
            if (p->dead) remove(*p);
        }
    }
    void sweep() {
        sweep([](Particle&) {});
    }
    template <class F>
    void onHit(F react) {  // only of those that strike: react(particle), or react()
        sweep([&](Particle& p) {
            if (!p.hit) return;
            if constexpr (std::is_invocable_v<F>)
                react();
            else
                react(p);
        });
    }
    void remove(Particle& p);
    void removeAll();
    // Thrown from the caster's middle to the target in an arc, turning. It dies where it touches the
    // creature, or below its feet, and lands() is true.
    Particle& lob(const Kind& kind);
    bool lands(Particle& p);
    // From before the caster's middle straight to a point on the stage. The kind flies().
    Particle& shoot(const Kind& kind, Point to);
    // From above the caster at the target's middle, without turning there. The kind flies().
    Particle& swoop(const Kind& kind, double high = 0.5);  // 1: as high as the stage
    // From above the stage down onto a point of it. It begins so far below the edge. The kind drops().
    Particle& drop(const Kind& kind, Point to, double below = 0);
    // Out of the ground round the target's feet, turning, and back. The kind drops().
    Particle& hop(const Kind& kind, double slowest, double fastest);
    // Somewhere round the target's feet, at most so far to the sides, to the back and to the front. What is
    // more than `back` behind them is behind both fighters.
    Particle& atFeet(const Kind& kind, double wide, double deep, double back = 0);
    // Level from so far behind the caster to a point of the target's. The kind crosses(); it looks to the
    // right.
    Particle& send(const Kind& kind, double behind, double speed);
    // A pattern runs up through the creature, and so many of its widths to the right. strength: its alpha,
    // between fading in and out in 0.3 s each.
    Shape& cover(const char* picture, double seconds, float strength, float right = 0);
    // Two soft bands of light, seen only on the creature. They lie below its feet, as high as it is.
    Shape& bands(uint32_t colour);
    // The caster springs at the target. It goes on when it strikes; the caster is then on its way back.
    Ref<Tween> lunge();
    // Strong wind: the creature's picture is blurred, and it is driven so far away from the caster.
    Ref<Tween> blowAway(double far, double blurSeconds, double delay);
    Ref<Tween> blowBack();
    Ref<Tween> springBack(double seconds, double delay = 0);  // the target, to its full height
    Script flyOff(Particle& star);  // up, growing and turning; within a second it is gone
    // Back from above the stage in so many seconds: it lands flat, turns to this colour and springs back.
    Script comeDown(Tint& colour, double seconds);
    // Somewhere on a half circle over the target, as wide as the stage.
    Point fromSky() const;
    static void sortByDepth(Container& layer);  // who stands lower is in front
    // Anything else that is to be seen until the effect ends.
    template <class T>
    T& show(Container& layer, Ref<T> thing) {
        shown_.push_back(layer.add(thing));
        return *thing;
    }
    Ref<const Bitmap> picture(const char* name) const;  // of the effect's package
    Shape& tiles(const char* picture, Container& layer, double width, double height);  // at first at alpha 0

    // Time in seconds. All of it runs alongside, and ends with the effect.
    Ref<Tween> tween(DisplayObject& o, double seconds, const TweenTo& to, TweenHow how = {});
    Ref<Tween> tween(const Fighter& f, double seconds, const TweenTo& to, TweenHow how = {});
    void after(double seconds, Fn<void()> f);
    void unwaited(const Ref<Tween>& t);  // the effect may end before it. A creature comes to rest by itself
    // For play(). It goes on right after a frame().
    Script fade(float& alpha, double by);  // by so much a frame, to 1 or 0; `alpha` must live on
    Wait<> frames(int n);
    Wait<> until(Fn<bool()> condition);
    Wait<> hit(Particle& p);   // until it strikes
    Wait<> gone(Particle& p);  // until it has died
    bool quiet() const;        // no particle, no tint, no shake, nothing to spawn

    static double real(double from, double to) { return dice().real(from, to); }
    static int whole(int from, int to) { return dice().whole(from, to); }  // both included
    static bool coin() { return whole(0, 1); }
    static int sign() { return coin() ? 1 : -1; }

protected:
    Effect();
    ~Effect() override;

private:
    friend class Member;
    friend class Tint;
    friend struct Hurt;
    friend struct Blow;
    static inline const Cast* with_ = nullptr;  // of the effect that is being made, and itself
    static inline Effect* made_ = nullptr;
    void blur(float share);
    std::vector<class Member*> members_;
    std::vector<Ref<DisplayObject>> shown_;
    std::vector<Ref<Tween>> tweens_, unwaited_;
    struct Until {
        Fn<bool()> condition;
        Fn<void()> go;
    };
    std::vector<Until> until_;
    int pauses_ = 0;
    bool swept_ = false;  // in this frame
    Script script_;
};

// ---- members of effects -------------------------------------------------------------------------

// Base of what an effect is made of. Finds its effect while that is being constructed.
class Member {
public:
    Member(const Member&) = delete;
    Member& operator=(const Member&) = delete;
    virtual bool busy() const = 0;
    virtual void beginFrame() {}  // before the effect's frame()
    virtual void endFrame() {}    // after it

protected:
    Member();
    ~Member() = default;
    Effect& effect;
};

struct Shade {  // the colour of a move, and of its dark twin
    uint32_t normal, dark;
    constexpr Shade(uint32_t c) : normal(c), dark(c) {}
    constexpr Shade(uint32_t c, uint32_t dark) : normal(c), dark(dark) {}
};

// A colour over the creature's own pixels, or over the whole screen; transparent at first. The whole screen
// brightens at most three times a second: a flash that comes too soon is not shown.
class Tint : public Member {
public:
    Tint(Shade c, double fades = 0);  // on the target
    Tint(const Fighter& f, Shade c, double fades = 0);
    Tint(Container& layer, Shade c, double fades = 0);  // stage.front or stage.back
    Tint(Shade, int) = delete;                          // write two colours in braces: a Shade
    double fades;  // alpha that it loses in each frame. The effect waits until none is left
    float& alpha;
    bool& visible;
    void color(uint32_t c);
    // Sets its strength and hides it until the first blink(). With `every` it blinks by itself.
    void blinks(float strength, int every = 0, int first = 1) {
        alpha = strength;
        visible = false;
        every_ = every;
        wait_ = first;
    }
    void blink() { visible = !visible; }
    void flicker();              // blinks, by chance in white
    void shines(double fading);  // it no longer blinks, and fades
    void fade(double step);      // one step by hand. The effect waits until no alpha is left
    operator DisplayObject&() { return *box_; }
    bool busy() const override { return (fades != 0 || fades_) && alpha > 0; }
    void beginFrame() override;
    void endFrame() override;

private:
    Tint(Container& layer, Shade c, double fades, Ref<Box> box);
    const Ref<Box> box_;
    const uint32_t own_;
    int every_ = 0, wait_ = 0;
    bool fades_ = false, wholeScreen_ = false;
    float wanted_ = 0, shown_ = 0;
    bool rises_ = false, allowed_ = false;
};

// Counts frames down.
class Countdown : public Member {
public:
    int left = 0;
    void start(int frames) { left = frames; }
    bool step() { return left > 0 && --left == 0; }  // true in the last one
    bool busy() const override { return left > 0; }
};

struct Range {
    int from, to;
};
// Shakes the stage or a fighter. start(n) gives n - 1 shaken frames, and one at rest.
class Shake : public Countdown {
public:
    Shake(Range x = {-10, 9}, Range y = {0, 9}) : x_(x), y_(y) {}  // the stage
    Shake(const Fighter& f, Range x = {-10, 9}, Range y = {-6, 5}) : who_(&f.sprite), x_(x), y_(y) {}
    void startNow(int frames) {  // in this very frame, not in the next
        start(frames);
        beginFrame();
    }
    void beginFrame() override;

private:
    BattleSprite* const who_ = nullptr;
    const Range x_, y_;
};

// What most moves do when they strike: the target turns to a colour, and shakes for so many frames.
struct Hurt {
    explicit Hurt(Shade c, double fades = 0.05) : tint(c, fades) {}
    Tint tint;
    Shake shaken{Effect::made_->target};
    void strike(double colour = 1, int frames = 25) {
        tint.alpha = float(colour);
        shaken.start(frames);
    }
};

// A heavy blow: the screen flashes and shakes, too.
struct Blow : Hurt {
    explicit Blow(Shade c, double fades = 0.05, Shade flash = 0xFFFFFF, double flashFades = 0.4)
        : Hurt(c, fades), flash(Effect::made_->stage.front, flash, flashFades) {}
    Tint flash;
    Shake screen;
    struct Force {
        float colour = 1, light = 1;
        int screen = 20, target = 25;  // so long they shake
    };
    void strike() { strike({}); }
    void strike(Force with) {
        Hurt::strike(with.colour, with.target);
        flash.alpha = with.light;
        screen.start(with.screen);
    }
};

// Counts things to put, one every few frames: if (slides.due()) put(Snow, ...);
// A count of -1 never ends, and the effect does not wait for it.
class Spawns : public Member {
public:
    Spawns(int count, int every, int first = 1) : left(count), every(every), wait(first - 1) {}
    int left;
    const int every;
    int wait;  // frames in between, from here on
    bool due();
    // Anew, from the next frame on.
    void start(int count) {
        left = count;
        wait = 0;
    }
    bool busy() const override { return left > 0; }
};

}  // namespace tamlings::battle
