// Animation of values in time. A tween ends with its object.
//
//     tween(button, 0.3f, {.x = 100, .alpha = 0}, {.ease = Ease::BackOut})->then(this, [this] { ... });
//
// A new one ends every other tween of the same object, also those that still wait, unless it runs alongside.
#pragma once
#include <optional>
#include "platform/base/bound.h"
#include "platform/draw/display.h"
#include "platform/motion/ease.h"

namespace platform {

inline constexpr float stay = __builtin_nanf("");  // leaves a value as it is

struct TweenPath {  // up to three places on the way
    Point a{stay, stay}, b{stay, stay}, c{stay, stay};
};
struct TweenTo {
    float x = stay, y = stay, scaleX = stay, scaleY = stay, scale = stay, rotation = stay, alpha = stay;
    float fade = stay;                  // alpha that also hides the object while it is 0
    float width = stay, height = stay;  // as seen from the parent
    float scrollX = stay, scrollY = stay, scrollWidth = stay, scrollHeight = stay;  // the window on it
    float brightness = stay;                // 1 is as drawn, 2 twice as bright
    std::optional<ColorTransform> color{};  // {} is as drawn; ColorTransform::tint(0xff0000, 0.5f)
    std::optional<Filter> filter{};         // the one of this kind; it comes and goes with its effect
    std::optional<Matrix> matrix{};         // component by component
    TweenPath through{};                    // bends the way to x, y into a curve: .through = {{50, 20}}
};
// Up to four numbers of any object: tween(camera, 0.5, {{&camera->x, 10}, {&camera->y, 20}});
struct TweenField {
    TweenField() = default;
    TweenField(float* field, double to) : narrow(field), to(to) {}
    TweenField(double* field, double to) : wide(field), to(to) {}
    float* narrow = nullptr;
    double* wide = nullptr;
    double to = 0;
};
struct TweenFields {  // not a list, which g++ 12 would destroy twice in a script
    TweenField a{}, b{}, c{}, d{};
};
struct TweenHow {
    Ease ease = Ease::QuadOut;
    float delay = 0;         // once, also when it repeats; the start values are taken when it is over
    int repeat = 0;          // more rounds after the first; -1: for ever
    bool back = false;       // every other round runs backwards
    bool alongside = false;  // leaves the object's other tweens running
    bool whole = false;      // places and sizes in whole pixels at each step
    bool turn = false;       // faces along its curve
};

class Tween : public Object, protected Bound {
public:
    Tween* then(Object* owner, Fn<void()> call);  // only when it reaches its end, or is finished
    Signal<bool> ended;                           // false: it was stopped, or its object has gone
    bool running() const { return live_; }        // also while it waits or pauses
    double elapsed() const;                       // seconds, without its delay

    void stop();    // everything stays where it is
    void finish();  // jumps to its end
    void pause();
    void resume();
    // New end values, at any time: the motion bends towards them and still ends on time. Values that it did
    // not move before are ignored, with a line in the log.
    virtual void retarget(const TweenTo& to);
    virtual void retarget(const TweenFields& to);

protected:
    Tween(Object* object, double seconds, const TweenHow& how);
    virtual void begin() {}           // takes the start values
    virtual void set(float way) = 0;  // 0 at the start, 1 at the end
    float share() const;              // of its time that has passed, 0 to 1
    // After new end values: the gap between the old way and the new one closes until the end.
    void bend() { bentAt_ = share(); }
    float gap() const;  // 1 when it was bent, 0 at the end
    const TweenHow how_;

private:
    friend struct Tweens;
    void step();
    void end(bool whole);
    void ownerGone() override { end(false); }
    double length_, start_, pausedAt_ = -1;
    float bentAt_ = 0;
    bool live_ = true, begun_ = false, finishing_ = false;
};

// An object given as a pointer or as a Ref. (Converted Refs would live on in a script that waits.)
template <class T>
struct The {
    T* object;
    template <class U>
    requires(std::is_convertible_v<U*, T*>) The(U* o)
    noexcept : object(o) {}
    template <class U>
    requires(std::is_convertible_v<U*, T*>) The(const Ref<U>& o)
    noexcept : object(o.get()) {}
    T* operator->() const noexcept { return object; }
    T& operator*() const noexcept { return *object; }
};

Ref<Tween> tween(The<DisplayObject> object, double seconds, const TweenTo& to, const TweenHow& how = {});
// From these values, which it gets at once, back to those that it has now.
Ref<Tween> tweenFrom(The<DisplayObject> object, double seconds, const TweenTo& from,
                     const TweenHow& how = {});

Ref<Tween> tween(The<Object> owner, double seconds, const TweenFields& fields, const TweenHow& how = {});
// Any other number: set is called with every new value.
Ref<Tween> tween(The<Object> owner, double seconds, float from, float to, Fn<void(float)> set,
                 const TweenHow& how = {});

void stopTweens(The<const Object> owner);
bool tweening(The<const Object> owner);  // also one that waits or pauses

void stepTweens();  // the frame loop calls it

}  // namespace platform
