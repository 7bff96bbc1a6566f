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
    StrongIn,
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
float ease(Ease, float t);  // 0..1 in; strong is quintic

inline constexpr float keep = __builtin_nanf("");  // "leave it as it is"
struct TweenTo {
    float x = keep, y = keep, scaleX = keep, scaleY = keep, scale = keep, rotation = keep, alpha = keep;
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
    void stop();                               // stays where it is
    void finish();                             // jumps to its end
    bool running() const { return live_; }
    Signal<bool> ended;  // true: ran to its end

private:
    friend struct TweenRunner;
    Weak<Object> target_;
    Fn<void()> begin_;
    Fn<void(float)> set_;
    TweenHow how_;
    float time_ = 0, length_ = 0;
    bool live_ = true, begun_ = false;
    void step(float seconds);
    void end(bool whole);
};

// tween(button, 0.3f, {.x = 100, .alpha = 0}, {.ease = Ease::BackOut})->then(this, [this] { ... });
Ref<Tween> tween(DisplayObject* o, float seconds, const TweenTo& to, const TweenHow& how = {});
inline Ref<Tween> tween(const Ref<DisplayObject>& o, float seconds, const TweenTo& to,
                        const TweenHow& how = {}) {
    return tween(o.get(), seconds, to, how);
}
// Any number: set is called with every new value.
Ref<Tween> tween(Object* owner, float seconds, float from, float to, Fn<void(float)> set,
                 const TweenHow& how = {});
void stopTweens(const Object* o);
bool tweening(const Object* o);
void stepTweens(float seconds);  // the frame loop calls it

}  // namespace platform
