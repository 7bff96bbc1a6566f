#include "platform/motion/tween.h"
#include <cmath>
#include <memory>
#include <vector>

namespace platform {

static float in(int family, float t) {
    switch (family) {
        case 0:
            return 1 - std::cos(t * float(M_PI) / 2);
        case 1:
            return t * t;
        case 2:
            return t * t * t;
        case 3:
            return t * t * t * t;
        case 4:
            return t * t * t * t * t;
        case 5:
            return t * t * (2.70158f * t - 1.70158f);
        case 6:
            return t <= 0   ? 0
                   : t >= 1 ? 1
                            : -std::pow(2.f, 10 * (t - 1)) * std::sin((t - 1.075f) * 20.943951f);
        default: {
            float u = 1 - t, a = 7.5625f;
            if (u < 1 / 2.75f) return 1 - a * u * u;
            if (u < 2 / 2.75f) return u -= 1.5f / 2.75f, 1 - (a * u * u + 0.75f);
            if (u < 2.5f / 2.75f) return u -= 2.25f / 2.75f, 1 - (a * u * u + 0.9375f);
            return u -= 2.625f / 2.75f, 1 - (a * u * u + 0.984375f);
        }
    }
}
float ease(Ease e, float t) {
    if (e == Ease::Linear) return t;
    const int family = (int(e) - 1) / 3, way = (int(e) - 1) % 3;
    if (way == 0) return in(family, t);
    if (way == 1) return 1 - in(family, 1 - t);
    return t < 0.5f ? in(family, 2 * t) / 2 : 1 - in(family, 2 - 2 * t) / 2;
}

static std::vector<Ref<Tween>> tweens;

struct TweenRunner {
    static Ref<Tween> add(Object* owner, float seconds, const TweenHow& how, Fn<void()> begin,
                          Fn<void(float)> set) {
        if (!how.alongside) stopTweens(owner);
        auto t = make<Tween>();
        t->target_ = owner;
        t->length_ = seconds;
        t->how_ = how;
        t->time_ = -how.delay;
        t->begin_ = std::move(begin);
        t->set_ = std::move(set);
        tweens.push_back(t);
        return t;
    }
    static const Object* target(const Tween& t) { return t.target_.get(); }
    static void step(Tween& t, float seconds) { t.step(seconds); }
};

Tween* Tween::then(Object* owner, Fn<void()> f) {
    ended.add(owner, [f = std::move(f)](bool whole) {
        if (whole) f();
    });
    return this;
}
void Tween::end(bool whole) {
    if (!live_) return;
    live_ = false;
    Ref<Tween> self(this);
    ended.emit(whole);
}
void Tween::stop() { end(false); }
void Tween::finish() {
    if (!live_) return;
    if (!begun_ && begin_) begin_();
    set_(how_.back && how_.repeat % 2 ? 0 : 1);
    end(true);
}
void Tween::step(float seconds) {
    Ref<Object> keepTarget = target_.lock();
    if (!keepTarget) return end(false);
    time_ += seconds;
    if (time_ < 0) return;
    if (!begun_) {
        begun_ = true;
        if (begin_) begin_();
    }
    const int round = length_ > 0 ? int(time_ / length_) : how_.repeat + 1;
    if (how_.repeat >= 0 && round > how_.repeat) return finish();
    float k = time_ / length_ - float(round);
    if (how_.back && round % 2) k = 1 - k;
    set_(ease(how_.ease, k));
}

Ref<Tween> tween(Object* owner, float seconds, float from, float to, Fn<void(float)> set,
                 const TweenHow& how) {
    return TweenRunner::add(owner, seconds, how, nullptr, [from, to, set = std::move(set)](float k) {
        set(k == 1 ? to : from + (to - from) * k);
    });
}
Ref<Tween> tween(DisplayObject* o, float seconds, const TweenTo& to, const TweenHow& how) {
    struct Part {
        float DisplayObject::*value;
        float from, to;
    };
    auto parts = std::make_shared<std::vector<Part>>();
    auto add = [&](float v, float DisplayObject::*m) {
        if (!std::isnan(v)) parts->push_back({m, 0, v});
    };
    using D = DisplayObject;
    add(to.x, &D::x);
    add(to.y, &D::y);
    add(std::isnan(to.scale) ? to.scaleX : to.scale, &D::scaleX);
    add(std::isnan(to.scale) ? to.scaleY : to.scale, &D::scaleY);
    add(to.rotation, &D::rotation);
    add(to.alpha, &D::alpha);
    return TweenRunner::add(
        o, seconds, how,
        [parts, o] {
            for (auto& p : *parts) p.from = o->*p.value;
        },
        [parts, o, whole = how.whole](float k) {
            for (auto& p : *parts) {
                float v = k == 1 ? p.to : p.from + (p.to - p.from) * k;
                o->*p.value = whole ? std::round(v) : v;
            }
        });
}
void stopTweens(const Object* o) {
    for (size_t i = 0; i < tweens.size(); ++i)
        if (Ref<Tween> t = tweens[i]; t->running() && TweenRunner::target(*t) == o) t->stop();
}
bool tweening(const Object* o) {
    for (auto& t : tweens)
        if (t->running() && TweenRunner::target(*t) == o) return true;
    return false;
}
void stepTweens(float seconds) {
    for (size_t i = 0, n = tweens.size(); i < n; ++i)
        if (Ref<Tween> t = tweens[i]; t->running()) TweenRunner::step(*t, seconds);
    std::erase_if(tweens, [](auto& t) { return !t->running(); });
}

}  // namespace platform
