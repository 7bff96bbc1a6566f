// Animation of values in time. A tween ends with its object.
#pragma once
#include "platform/draw/display.h"

namespace platform {

enum class Ease : uint8_t {
    Linear,
    SineIn,
    SineOut,
    SineInOut,
    QuadIn,
    QuadOut,
    QuadInOut,
    CubicIn,
    CubicOut,
    CubicInOut,
    QuartIn,
    QuartOut,
    QuartInOut,
    StrongIn,  // to the fifth power
    StrongOut,
    StrongInOut,
    BackIn,
    BackOut,
    BackInOut,
    ElasticIn,
    ElasticOut,
    ElasticInOut,
    BounceIn,
    BounceOut,
    BounceInOut
};
float ease(Ease, float t);  // 0..1 in, and out at both ends

inline constexpr float keep = __builtin_nanf("");  // "leave it as it is"
struct TweenTo {
    float x = keep, y = keep, scaleX = keep, scaleY = keep, scale = keep, rotation = keep, alpha = keep;
    float fade = keep;  // alpha, and invisible at 0
    float width = keep, height = keep, scrollX = keep, scrollY = keep;
    float brightness = keep;  // 1 is as drawn, 2 twice as bright
};
struct TweenHow {
    Ease ease = Ease::QuadOut;
    float delay = 0;         // the start value is taken when it is over
    int repeat = 0;          // -1: for ever
    bool back = false;       // every other round runs backwards
    bool alongside = false;  // else every other tween of the same object ends now
    bool whole = false;      // whole pixels at each step
};

class Tween : public Object {
public:
    Tween* then(Object* owner, Fn<void()> f);  // only when it runs to its end
    void stop() { end(false); }                // stays where it is
    void finish();                             // jumps to its end
    void aim(const float& value, float to);    // moves the end of one of its values; the time stays
    bool paused = false;
    bool running() const { return live_; }
    float elapsed() const { return time_; }
    Signal<bool> ended;  // true: ran to its end

private:
    friend struct TweenRunner;
    struct Part {
        float* value;
        float from, to;
    };
    Weak<Object> target_;
    std::vector<Part> parts_;
    Fn<void(float)> set_;
    TweenHow how_;
    float time_ = 0, length_ = 0;
    bool live_ = true, begun_ = false;
    void begin();
    void apply(float k);
    void step(float seconds);
    void end(bool whole);
};

// tween(button, 0.3f, {.x = 100, .alpha = 0}, {.ease = Ease::BackOut})->then(this, [this] { ... });
Ref<Tween> tween(DisplayObject* o, float seconds, const TweenTo& to, const TweenHow& how = {});
template <class T>
Ref<Tween> tween(const Ref<T>& o, float seconds, const TweenTo& to, const TweenHow& how = {}) {
    return tween(static_cast<DisplayObject*>(o.get()), seconds, to, how);
}
// Starts there at once and ends where the object stands now.
Ref<Tween> tweenFrom(DisplayObject* o, float seconds, const TweenTo& from, const TweenHow& how = {});
// Any number that is a member of the owner; or a function that gets every new value.
Ref<Tween> tween(Object* owner, float& member, float seconds, float to, const TweenHow& how = {});
Ref<Tween> tween(Object* owner, float seconds, float from, float to, Fn<void(float)> set,
                 const TweenHow& how = {});
// All six numbers of its matrix, each by itself: it may shrink to nothing and lean on its way.
Ref<Tween> tweenMatrix(DisplayObject* o, float seconds, const Matrix& to, const TweenHow& how = {});

void stopTweens(const Object* o);
bool tweening(const Object* o);
void stepTweens(float seconds);  // the frame loop calls it
void dropTweens();

}  // namespace platform
