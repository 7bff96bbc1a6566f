#include "platform/motion/tween.h"
#include <algorithm>
#include <cmath>
#include "platform/base/clock.h"
#include "platform/base/log.h"

namespace platform {

// ---- time --------------------------------------------------------------------------------------

struct Tweens {
    static inline std::vector<Ref<Tween>> running;
    static Ref<Tween> start(Ref<Tween> t) {
        if (!t->how_.alongside) stopTweens(t->owner());
        running.push_back(t);
        if (t->length_ <= 0 && reached(t->start_)) {  // at once; its end is told in the next frame
            t->begun_ = true;
            t->begin();
            t->set(1);
        }
        return t;
    }
    static void step() {
        const auto now = running;  // tweens come and go meanwhile
        for (auto& t : now)
            if (t->live_) t->step();
        // What began at the end of another one is on its way already.
        const auto next = running;
        for (auto& t : next)
            if (t->live_ && !t->begun_ && t->start_ < gameTime() && !contains(now, t)) t->step();
    }
    static bool contains(const std::vector<Ref<Tween>>& all, const Ref<Tween>& t) {
        return std::find(all.begin(), all.end(), t) != all.end();
    }
    static std::vector<Ref<Tween>> of(const Object* o) {
        std::vector<Ref<Tween>> all;
        for (auto& t : running)
            if (t->owner() == o) all.push_back(t);
        return all;
    }
};
void stepTweens() { Tweens::step(); }
void stopTweens(The<const Object> o) {
    for (auto& t : Tweens::of(o.object)) t->stop();
}
bool tweening(The<const Object> o) { return !Tweens::of(o.object).empty(); }

Tween::Tween(Object* o, double seconds, const TweenHow& how)
    : Bound(o), how_(how), length_(seconds), start_(dueTime() + double(how.delay)) {}

double Tween::elapsed() const { return std::max(0., (pausedAt_ >= 0 ? pausedAt_ : gameTime()) - start_); }
float Tween::share() const { return length_ > 0 ? float(std::min(1., elapsed() / length_)) : 1; }
void Tween::step() {
    if (pausedAt_ >= 0 || !reached(start_)) return;
    if (length_ <= 0 && begun_) return end(true);
    const Ref<Object> keep = owner();
    if (!std::exchange(begun_, true)) begin();
    const double round = length_ > 0 ? std::floor((elapsed() + 1e-6) / length_) : how_.repeat + 1;
    if (how_.repeat >= 0 && round > how_.repeat) {
        const Due due(start_ + length_ * (how_.repeat + 1));
        return finish();
    }
    const float way = float(std::max(0., elapsed() / length_ - round));
    set(ease(how_.ease, how_.back && int64_t(round) % 2 ? 1 - way : way));
}
void Tween::finish() {
    if (!live_ || std::exchange(finishing_, true)) return;
    const Ref<Tween> self(this);
    const Ref<Object> keep = owner();
    if (!std::exchange(begun_, true)) begin();
    pausedAt_ = -1;
    start_ = std::min(start_, gameTime() - length_);
    set(how_.back && how_.repeat % 2 ? 0 : 1);
    end(true);
}
float Tween::gap() const {
    const float left = bentAt_ < 1 ? (1 - share()) / (1 - bentAt_) : 0;
    return left * left;
}
void Tween::retarget(const TweenTo&) {
    logLine("tween: this one moves no object and takes no new end values");
}
void Tween::retarget(const TweenFields&) {
    logLine("tween: this one moves no fields and takes no new end values");
}
void Tween::stop() { end(false); }
void Tween::end(bool whole) {
    if (!std::exchange(live_, false)) return;
    const Ref<Tween> self(this);
    std::erase(Tweens::running, self);
    ended.emit(whole);
}
void Tween::pause() {
    if (pausedAt_ < 0) pausedAt_ = gameTime();
}
void Tween::resume() {
    if (pausedAt_ >= 0) start_ += gameTime() - std::exchange(pausedAt_, -1);
}
Tween* Tween::then(Object* owner, Fn<void()> f) {
    ended.add(owner, [f = std::move(f)](bool whole) {
        if (whole) f();
    });
    return this;
}

// ---- display objects ---------------------------------------------------------------------------

namespace {

struct Property {
    float TweenTo::*to;
    float (*get)(const DisplayObject&);
    void (*set)(DisplayObject&, float);
    bool pixels = false;
};
using D = DisplayObject;
const Property properties[] = {
    {&TweenTo::x, [](const D& o) { return o.x; }, [](D& o, float v) { o.x = v; }, true},
    {&TweenTo::y, [](const D& o) { return o.y; }, [](D& o, float v) { o.y = v; }, true},
    {&TweenTo::scaleX, [](const D& o) { return o.scaleX; }, [](D& o, float v) { o.scaleX = v; }},
    {&TweenTo::scaleY, [](const D& o) { return o.scaleY; }, [](D& o, float v) { o.scaleY = v; }},
    {&TweenTo::rotation, [](const D& o) { return o.rotation; }, [](D& o, float v) { o.rotation = v; }},
    {&TweenTo::alpha, [](const D& o) { return o.alpha; }, [](D& o, float v) { o.alpha = v; }},
    {&TweenTo::fade, [](const D& o) { return o.visible ? o.alpha : 0; },
     [](D& o, float v) { o.alpha = v, o.visible = v > 0; }},
    {&TweenTo::brightness, [](const D& o) { return o.color.r; },
     [](D& o, float v) { o.color.r = o.color.g = o.color.b = v; }},
    {&TweenTo::width, [](const D& o) { return o.width(); }, [](D& o, float v) { o.setWidth(v); }, true},
    {&TweenTo::height, [](const D& o) { return o.height(); }, [](D& o, float v) { o.setHeight(v); }, true},
    {&TweenTo::scrollX, [](const D& o) { return o.scroll.x; }, [](D& o, float v) { o.scroll.x = v; }, true},
    {&TweenTo::scrollY, [](const D& o) { return o.scroll.y; }, [](D& o, float v) { o.scroll.y = v; }, true},
    {&TweenTo::scrollWidth, [](const D& o) { return o.scroll.w; }, [](D& o, float v) { o.scroll.w = v; },
     true},
    {&TweenTo::scrollHeight, [](const D& o) { return o.scroll.h; }, [](D& o, float v) { o.scroll.h = v; },
     true},
};

float mix(float a, float b, float way) { return way == 1 ? b : a + (b - a) * way; }
ColorTransform mix(const ColorTransform& a, const ColorTransform& b, float k) {
    return {mix(a.r, b.r, k),       mix(a.g, b.g, k),       mix(a.b, b.b, k),       mix(a.a, b.a, k),
            mix(a.addR, b.addR, k), mix(a.addG, b.addG, k), mix(a.addB, b.addB, k), mix(a.addA, b.addA, k)};
}
Matrix mix(const Matrix& a, const Matrix& b, float k) {
    return {mix(a.a, b.a, k), mix(a.b, b.b, k),   mix(a.c, b.c, k),
            mix(a.d, b.d, k), mix(a.tx, b.tx, k), mix(a.ty, b.ty, k)};
}

Color mix(Color a, Color b, float k) {
    uint32_t all = 0;
    for (int part = 0; part < 32; part += 8) {
        const float v = mix(float(a.argb >> part & 255), float(b.argb >> part & 255), k);
        all |= uint32_t(std::clamp(v, 0.f, 255.f) + 0.5f) << part;
    }
    return all;
}
Filter mix(const Filter& a, const Filter& b, float k) {
    Filter f = b;
    f.color = mix(a.color, b.color, k);
    for (auto part : {&Filter::alpha, &Filter::blurX, &Filter::blurY, &Filter::strength, &Filter::distance,
                      &Filter::angle})
        f.*part = mix(a.*part, b.*part, k);
    for (int i = 0; i < 20; ++i) f.matrix.m[i] = mix(a.matrix.m[i], b.matrix.m[i], k);
    return f;
}
// The same filter without any effect.
Filter faint(Filter f) {
    f.alpha = 0;
    if (f.kind == Filter::Blur) f.blurX = f.blurY = 0;
    f.matrix = {};
    return f;
}
bool seen(const Filter& f) {
    if (f.kind == Filter::Blur) return f.blurX > 0 || f.blurY > 0;
    if (f.kind == Filter::Colors) return !std::equal(f.matrix.m, f.matrix.m + 20, ColorMatrix{}.m);
    return f.alpha > 0 && f.strength > 0;
}
Filter filterOf(const DisplayObject& o, const Filter& like) {
    for (const Filter& f : o.filters)
        if (f.kind == like.kind) return f;
    return faint(like);
}
void setFilter(DisplayObject& o, const Filter& f) {
    auto old = std::find_if(o.filters.begin(), o.filters.end(), [&](auto& x) { return x.kind == f.kind; });
    if (old == o.filters.end()) {
        if (seen(f)) o.filters.push_back(f);
    } else if (seen(f))
        *old = f;
    else
        o.filters.erase(old);
}

// A smooth curve through all the points, in even times; turns the object along it if asked to.
Point curve(const std::vector<Point>& through, float way, float* direction) {
    const int last = int(through.size()) - 1;
    const int i = std::clamp(int(way * float(last)), 0, last - 1);
    const float t = way * float(last) - float(i);
    const Point b = through[size_t(i)], c = through[size_t(i + 1)];
    const Point a = i > 0 ? through[size_t(i - 1)] : Point{2 * b.x - c.x, 2 * b.y - c.y};
    const Point d = i + 1 < last ? through[size_t(i + 2)] : Point{2 * c.x - b.x, 2 * c.y - b.y};
    const auto at = [&](float a, float b, float c, float d) {
        return b + t / 2 * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * (b - c) + d - a)));
    };
    const auto speed = [&](float a, float b, float c, float d) {
        return (c - a) / 2 + t * (2 * a - 5 * b + 4 * c - d + 1.5f * t * (3 * (b - c) + d - a));
    };
    *direction = std::atan2(speed(a.y, b.y, c.y, d.y), speed(a.x, b.x, c.x, d.x)) * 180 / float(M_PI);
    return way == 1 ? c : Point{at(a.x, b.x, c.x, d.x), at(a.y, b.y, c.y, d.y)};
}

TweenTo plain(TweenTo to) {  // one scale is two
    if (!std::isnan(to.scale)) to.scaleX = to.scaleY = to.scale;
    return to;
}

class ObjectTween final : public Tween {
public:
    ObjectTween(DisplayObject* o, double seconds, const TweenTo& to, const TweenHow& how)
        : Tween(o, seconds, how), object_(*o), to_(to) {}

private:
    struct Part {
        const Property* property;
        float from, slack = 0;  // slack: what new end values have left to make good
    };
    void begin() override {
        if (!std::isnan(to_.through.a.x) || how_.turn) {
            if (std::isnan(to_.x)) to_.x = object_.x;
            if (std::isnan(to_.y)) to_.y = object_.y;
            path_ = {{object_.x, object_.y}};
            for (Point p : {to_.through.a, to_.through.b, to_.through.c})
                if (!std::isnan(p.x)) path_.push_back(p);
            path_.push_back({});
        }
        for (const Property& p : properties)
            if (!std::isnan(to_.*p.to)) parts_.push_back({&p, p.get(object_)});
        if (to_.color) color_ = object_.color;
        if (to_.matrix) matrix_ = object_.matrix();
        if (to_.filter) filter_ = filterOf(object_, *to_.filter);
    }
    void set(float way) override {
        way_ = way;
        for (const Part& p : parts_) {
            const float v = value(p);
            p.property->set(object_, how_.whole && p.property->pixels ? std::round(v) : v);
        }
        if (!path_.empty()) {
            path_.back() = {to_.x, to_.y};
            float direction;
            const Point p = curve(path_, way, &direction);
            object_.x = p.x;
            object_.y = p.y;
            if (how_.turn) object_.rotation = direction;
        }
        if (to_.color) object_.color = mix(color_, *to_.color, way);
        if (to_.matrix) object_.setMatrix(mix(matrix_, *to_.matrix, way));
        if (to_.filter) setFilter(object_, mix(filter_, *to_.filter, way));
    }
    float value(const Part& p) const { return mix(p.from, to_.*p.property->to, way_) + p.slack * gap(); }
    using Tween::retarget;
    void retarget(const TweenTo& other) override {
        const TweenTo to = plain(other);
        std::vector<float> was;
        for (const Part& p : parts_) was.push_back(value(p));
        bool strange = to.color || to.filter || to.matrix || !std::isnan(to.through.a.x);
        for (const Property& p : properties) {
            if (std::isnan(to.*p.to)) continue;
            strange |= std::isnan(to_.*p.to);
            if (!std::isnan(to_.*p.to)) to_.*p.to = to.*p.to;
        }
        if (strange) logLine("tween: new end values only for plain numbers that it moves already");
        bend();
        for (size_t i = 0; i < parts_.size(); ++i) {
            parts_[i].slack = 0;
            parts_[i].slack = was[i] - value(parts_[i]);
        }
    }
    DisplayObject& object_;  // lives while it is stepped
    TweenTo to_;
    std::vector<Part> parts_;
    std::vector<Point> path_;
    ColorTransform color_;
    Matrix matrix_;
    Filter filter_;
    float way_ = 0;
};

}  // namespace

Ref<Tween> tween(The<DisplayObject> o, double seconds, const TweenTo& to, const TweenHow& how) {
    return Tweens::start(make<ObjectTween>(o.object, seconds, plain(to), how));
}
Ref<Tween> tweenFrom(The<DisplayObject> o, double seconds, const TweenTo& start, const TweenHow& how) {
    const TweenTo from = plain(start);
    TweenTo to;
    for (const Property& p : properties)
        if (!std::isnan(from.*p.to)) {
            to.*p.to = p.get(*o);
            p.set(*o, from.*p.to);
        }
    if (from.color) to.color = std::exchange(o->color, *from.color);
    if (from.matrix) {
        to.matrix = o->matrix();
        o->setMatrix(*from.matrix);
    }
    if (from.filter) {
        to.filter = filterOf(*o, *from.filter);
        setFilter(*o, *from.filter);
    }
    return tween(o, seconds, to, how);
}

// ---- numbers -----------------------------------------------------------------------------------

namespace {

class FieldTween final : public Tween {
public:
    FieldTween(Object* o, double seconds, const TweenFields& f, const TweenHow& how)
        : Tween(o, seconds, how) {
        for (const TweenField& field : {f.a, f.b, f.c, f.d})
            if (field.wide || field.narrow) parts_.push_back({field});
    }

private:
    struct Part {
        TweenField field;
        double from = 0, slack = 0;
        bool is(const TweenField& f) const { return f.wide == field.wide && f.narrow == field.narrow; }
    };
    void begin() override {
        for (Part& p : parts_) p.from = p.field.wide ? *p.field.wide : double(*p.field.narrow);
    }
    double value(const Part& p) const {
        const double v = way_ == 1 ? p.field.to : p.from + (p.field.to - p.from) * double(way_);
        return v + p.slack * double(gap());
    }
    void set(float way) override {
        way_ = way;
        for (const Part& p : parts_) {
            const double v = how_.whole ? std::round(value(p)) : value(p);
            if (p.field.wide) *p.field.wide = v;
            if (p.field.narrow) *p.field.narrow = float(v);
        }
    }
    using Tween::retarget;
    void retarget(const TweenFields& to) override {
        std::vector<double> was;
        for (const Part& p : parts_) was.push_back(value(p));
        for (const TweenField& f : {to.a, to.b, to.c, to.d}) {
            if (!f.wide && !f.narrow) continue;
            const auto part =
                std::find_if(parts_.begin(), parts_.end(), [&](const Part& p) { return p.is(f); });
            if (part != parts_.end())
                part->field.to = f.to;
            else
                logLine("tween: new end values only for fields that it moves already");
        }
        bend();
        for (size_t i = 0; i < parts_.size(); ++i) {
            parts_[i].slack = 0;
            parts_[i].slack = was[i] - value(parts_[i]);
        }
    }
    std::vector<Part> parts_;
    float way_ = 0;
};

class NumberTween final : public Tween {
public:
    NumberTween(Object* o, double seconds, float from, float to, Fn<void(float)> f, const TweenHow& how)
        : Tween(o, seconds, how), from_(from), to_(to), f_(std::move(f)) {}

private:
    void set(float way) override {
        const float v = mix(from_, to_, way);
        f_(how_.whole ? std::round(v) : v);
    }
    const float from_, to_;
    const Fn<void(float)> f_;
};

}  // namespace

Ref<Tween> tween(The<Object> o, double seconds, const TweenFields& fields, const TweenHow& how) {
    return Tweens::start(make<FieldTween>(o.object, seconds, fields, how));
}
Ref<Tween> tween(The<Object> o, double seconds, float from, float to, Fn<void(float)> f,
                 const TweenHow& how) {
    return Tweens::start(make<NumberTween>(o.object, seconds, from, to, std::move(f), how));
}

}  // namespace platform
