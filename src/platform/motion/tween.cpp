#include "platform/motion/tween.h"
#include <cmath>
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
    static Ref<Tween> add(Object* owner, float seconds, const TweenHow& how, std::vector<Tween::Part> parts,
                          Fn<void(float)> set) {
        if (!how.alongside) stopTweens(owner);
        auto t = make<Tween>();
        t->target_ = owner;
        t->length_ = seconds;
        t->how_ = how;
        t->time_ = -how.delay;
        t->parts_ = std::move(parts);
        t->set_ = std::move(set);
        tweens.push_back(t);
        return t;
    }
    static std::vector<Tween::Part> parts(DisplayObject& o, const TweenTo& to) {
        std::vector<Tween::Part> parts;
        auto add = [&](float v, float& value) {
            if (!std::isnan(v)) parts.push_back({&value, 0, v});
        };
        add(to.x, o.x);
        add(to.y, o.y);
        add(std::isnan(to.scale) ? to.scaleX : to.scale, o.scaleX);
        add(std::isnan(to.scale) ? to.scaleY : to.scale, o.scaleY);
        add(to.rotation, o.rotation);
        add(std::isnan(to.fade) ? to.alpha : to.fade, o.alpha);
        add(to.scrollX, o.scroll.x);
        add(to.scrollY, o.scroll.y);
        for (float* c : {&o.color.r, &o.color.g, &o.color.b}) add(to.brightness, *c);
        const float w = o.width(), h = o.height();  // a size is a scale by another name
        if (!std::isnan(to.width) && w > 0) parts.push_back({&o.scaleX, 0, o.scaleX * to.width / w});
        if (!std::isnan(to.height) && h > 0) parts.push_back({&o.scaleY, 0, o.scaleY * to.height / h});
        return parts;
    }
    static const Object* target(const Tween& t) { return t.target_.get(); }
    static void step(Tween& t, float seconds) { t.step(seconds); }
    static void reverse(Tween& t) {
        t.begin();
        for (auto& p : t.parts_) std::swap(p.from, p.to);
        t.apply(0);
    }
};

Tween* Tween::then(Object* owner, Fn<void()> f) {
    ended.add(owner, [f = std::move(f)](bool whole) {
        if (whole) f();
    });
    return this;
}
void Tween::begin() {
    if (begun_) return;
    begun_ = true;
    for (Part& p : parts_) p.from = *p.value;
}
void Tween::apply(float k) {
    for (const Part& p : parts_) {
        const float v = k == 1 ? p.to : p.from + (p.to - p.from) * k;
        *p.value = how_.whole ? std::round(v) : v;
    }
    if (set_) set_(k);
}
void Tween::aim(const float& value, float to) {
    for (Part& p : parts_)
        if (p.value == &value) p.to = to;
}
void Tween::end(bool whole) {
    if (!live_) return;
    live_ = false;
    Ref<Tween> self(this);
    ended.emit(whole);
}
void Tween::finish() {
    Ref<Object> target = target_.lock();
    if (!live_ || !target) return end(false);
    begin();
    apply(how_.back && how_.repeat % 2 ? 0 : 1);
    end(true);
}
void Tween::step(float seconds) {
    Ref<Object> target = target_.lock();
    if (!target) return end(false);
    if (paused) return;
    time_ += seconds;
    if (time_ < 0) return;
    begin();
    const int round = length_ > 0 ? int(time_ / length_) : how_.repeat < 0 ? 0 : how_.repeat + 1;
    if (how_.repeat >= 0 && round > how_.repeat) return finish();
    float k = length_ > 0 ? time_ / length_ - float(round) : 1;
    if (how_.back && round % 2) k = 1 - k;
    apply(ease(how_.ease, k));
}

Ref<Tween> tween(Object* owner, float seconds, float from, float to, Fn<void(float)> set,
                 const TweenHow& how) {
    return TweenRunner::add(owner, seconds, how, {}, [from, to, set = std::move(set)](float k) {
        set(k == 1 ? to : from + (to - from) * k);
    });
}
Ref<Tween> tween(Object* owner, float& member, float seconds, float to, const TweenHow& how) {
    return TweenRunner::add(owner, seconds, how, {{&member, 0, to}}, nullptr);
}
Ref<Tween> tween(DisplayObject* o, float seconds, const TweenTo& to, const TweenHow& how) {
    Fn<void(float)> set;
    if (!std::isnan(to.fade)) set = [o](float) { o->visible = o->alpha > 0; };
    return TweenRunner::add(o, seconds, how, TweenRunner::parts(*o, to), std::move(set));
}
Ref<Tween> tweenFrom(DisplayObject* o, float seconds, const TweenTo& from, const TweenHow& how) {
    auto t = tween(o, seconds, from, how);
    TweenRunner::reverse(*t);
    return t;
}
Ref<Tween> tweenMatrix(DisplayObject* o, float seconds, const Matrix& to, const TweenHow& how) {
    return TweenRunner::add(o, seconds, how, {}, [o, to, a = Matrix{}, begun = false](float k) mutable {
        if (!std::exchange(begun, true)) a = o->matrix();
        auto at = [k](float a, float b) { return a + (b - a) * k; };
        o->setMatrix(
            {at(a.a, to.a), at(a.b, to.b), at(a.c, to.c), at(a.d, to.d), at(a.tx, to.tx), at(a.ty, to.ty)});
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
    std::vector<Ref<Tween>> over;  // let go only when the list is whole again
    for (auto& t : tweens)
        if (!t->running()) over.push_back(t);
    std::erase_if(tweens, [](auto& t) { return !t->running(); });
}
void dropTweens() { std::exchange(tweens, {}).clear(); }

}  // namespace platform
