#include "platform/motion/tween.h"
#include <algorithm>
#include <cmath>
#include "platform/base/clock.h"
#include "platform/base/log.h"

namespace platform {

// ---- time --------------------------------------------------------------------------------------

struct Tweens {
    static inline std::vector<Ref<Tween>> running;
    static Ref<Tween> start(Ref<Tween> tween) {
        if (!tween->how_.alongside) stopTweens(tween->owner());
        running.push_back(tween);
        if (tween->length_ <= 0 && reached(tween->start_)) {  // at once; its end is told in the next frame
            tween->begun_ = true;
            tween->begin();
            tween->set(1);
        }
        return tween;
    }
    static void step() {
        const auto now = running;  // tweens come and go meanwhile
        for (auto& tween : now)
            if (tween->live_) tween->step();
        // One that began when another ended is due for some of this frame already.
        const auto next = running;
        for (auto& tween : next)
            if (tween->live_ && !tween->begun_ && tween->start_ < gameTime() && !contains(now, tween))
                tween->step();
    }
    static bool contains(const std::vector<Ref<Tween>>& all, const Ref<Tween>& tween) {
        return std::find(all.begin(), all.end(), tween) != all.end();
    }
    static std::vector<Ref<Tween>> of(const Object* owner) {
        std::vector<Ref<Tween>> all;
        for (auto& tween : running)
            if (tween->owner() == owner) all.push_back(tween);
        return all;
    }
};
void stepTweens() { Tweens::step(); }
void stopTweens(The<const Object> owner) {
    for (auto& tween : Tweens::of(owner.object)) tween->stop();
}
bool tweening(The<const Object> owner) { return !Tweens::of(owner.object).empty(); }

Tween::Tween(Object* owner, double seconds, const TweenHow& how)
    : Bound(owner), how_(how), length_(seconds), start_(dueTime() + double(how.delay)) {}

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
    if (pausedAt_ < 0) return;
    start_ += gameTime() - pausedAt_;
    pausedAt_ = -1;
}
Tween* Tween::then(Object* owner, Fn<void()> call) {
    ended.add(owner, [call = std::move(call)](bool whole) {
        if (whole) call();
    });
    return this;
}

// ---- display objects ---------------------------------------------------------------------------

namespace {

struct Property {  // a number of an object that tweens can move
    float TweenTo::*to;
    float (*get)(const DisplayObject&);
    void (*set)(DisplayObject&, float);
    bool pixels = false;  // rounded by TweenHow::whole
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
     [](D& o, float v) {
         o.alpha = v;
         o.visible = v > 0;
     }},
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
ColorTransform mix(const ColorTransform& a, const ColorTransform& b, float way) {
    return {mix(a.r, b.r, way),       mix(a.g, b.g, way),       mix(a.b, b.b, way),
            mix(a.a, b.a, way),       mix(a.addR, b.addR, way), mix(a.addG, b.addG, way),
            mix(a.addB, b.addB, way), mix(a.addA, b.addA, way)};
}
Matrix mix(const Matrix& a, const Matrix& b, float way) {
    return {mix(a.a, b.a, way), mix(a.b, b.b, way),   mix(a.c, b.c, way),
            mix(a.d, b.d, way), mix(a.tx, b.tx, way), mix(a.ty, b.ty, way)};
}

Color mix(Color a, Color b, float way) {
    uint32_t all = 0;
    for (int part = 0; part < 32; part += 8) {
        const float value = mix(float(a.argb >> part & 255), float(b.argb >> part & 255), way);
        all |= uint32_t(std::clamp(value, 0.f, 255.f) + 0.5f) << part;
    }
    return all;
}
Filter mix(const Filter& a, const Filter& b, float way) {
    Filter mixed = b;
    mixed.color = mix(a.color, b.color, way);
    for (auto part : {&Filter::alpha, &Filter::blurX, &Filter::blurY, &Filter::strength, &Filter::distance,
                      &Filter::angle})
        mixed.*part = mix(a.*part, b.*part, way);
    for (int i = 0; i < 20; ++i) mixed.matrix.m[i] = mix(a.matrix.m[i], b.matrix.m[i], way);
    return mixed;
}
// The same filter without any effect.
Filter faint(Filter filter) {
    filter.alpha = 0;
    if (filter.kind == Filter::Blur) filter.blurX = filter.blurY = 0;
    filter.matrix = {};
    return filter;
}
bool seen(const Filter& filter) {
    if (filter.kind == Filter::Blur) return filter.blurX > 0 || filter.blurY > 0;
    if (filter.kind == Filter::Colors)
        return !std::equal(filter.matrix.m, filter.matrix.m + 20, ColorMatrix{}.m);
    return filter.alpha > 0 && filter.strength > 0;
}
Filter filterOf(const DisplayObject& object, const Filter& like) {
    for (const Filter& filter : object.filters)
        if (filter.kind == like.kind) return filter;
    return faint(like);
}
void setFilter(DisplayObject& object, const Filter& filter) {
    auto old = std::find_if(object.filters.begin(), object.filters.end(),
                            [&](auto& f) { return f.kind == filter.kind; });
    if (old == object.filters.end()) {
        if (seen(filter)) object.filters.push_back(filter);
    } else if (seen(filter))
        *old = filter;
    else
        object.filters.erase(old);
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

TweenTo plain(TweenTo to) {  // with `scale` as scaleX and scaleY
    if (!std::isnan(to.scale)) to.scaleX = to.scaleY = to.scale;
    return to;
}

class ObjectTween final : public Tween {
public:
    ObjectTween(DisplayObject* object, double seconds, const TweenTo& to, const TweenHow& how)
        : Tween(object, seconds, how), object_(*object), to_(to) {}

private:
    struct Part {
        const Property* property;
        float from;
        float slack = 0;  // a jump that new end values would have made; it shrinks to 0 until the end
    };
    void begin() override {
        if (!std::isnan(to_.through.a.x) || how_.turn) {
            if (std::isnan(to_.x)) to_.x = object_.x;
            if (std::isnan(to_.y)) to_.y = object_.y;
            path_ = {{object_.x, object_.y}};
            for (Point point : {to_.through.a, to_.through.b, to_.through.c})
                if (!std::isnan(point.x)) path_.push_back(point);
            path_.push_back({});
        }
        for (const Property& property : properties)
            if (!std::isnan(to_.*property.to)) parts_.push_back({&property, property.get(object_)});
        if (to_.color) color_ = object_.color;
        if (to_.matrix) matrix_ = object_.matrix();
        if (to_.filter) filter_ = filterOf(object_, *to_.filter);
    }
    void set(float way) override {
        way_ = way;
        for (const Part& part : parts_) {
            const float now = value(part);
            const bool round = how_.whole && part.property->pixels;
            part.property->set(object_, round ? std::round(now) : now);
        }
        if (!path_.empty()) {
            path_.back() = {to_.x, to_.y};
            float direction;
            const Point place = curve(path_, way, &direction);
            object_.x = place.x;
            object_.y = place.y;
            if (how_.turn) object_.rotation = direction;
        }
        if (to_.color) object_.color = mix(color_, *to_.color, way);
        if (to_.matrix) object_.setMatrix(mix(matrix_, *to_.matrix, way));
        if (to_.filter) setFilter(object_, mix(filter_, *to_.filter, way));
    }
    float value(const Part& part) const {
        return mix(part.from, to_.*part.property->to, way_) + part.slack * gap();
    }
    using Tween::retarget;
    void retarget(const TweenTo& other) override {
        const TweenTo to = plain(other);
        std::vector<float> was;
        for (const Part& part : parts_) was.push_back(value(part));
        bool strange = to.color || to.filter || to.matrix || !std::isnan(to.through.a.x);
        for (const Property& property : properties) {
            if (std::isnan(to.*property.to)) continue;
            strange |= std::isnan(to_.*property.to);
            if (!std::isnan(to_.*property.to)) to_.*property.to = to.*property.to;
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

Ref<Tween> tween(The<DisplayObject> object, double seconds, const TweenTo& to, const TweenHow& how) {
    return Tweens::start(make<ObjectTween>(object.object, seconds, plain(to), how));
}
Ref<Tween> tweenFrom(The<DisplayObject> object, double seconds, const TweenTo& start, const TweenHow& how) {
    const TweenTo from = plain(start);
    TweenTo to;
    for (const Property& property : properties)
        if (!std::isnan(from.*property.to)) {
            to.*property.to = property.get(*object);
            property.set(*object, from.*property.to);
        }
    if (from.color) to.color = std::exchange(object->color, *from.color);
    if (from.matrix) {
        to.matrix = object->matrix();
        object->setMatrix(*from.matrix);
    }
    if (from.filter) {
        to.filter = filterOf(*object, *from.filter);
        setFilter(*object, *from.filter);
    }
    return tween(object, seconds, to, how);
}

// ---- numbers -----------------------------------------------------------------------------------

namespace {

class FieldTween final : public Tween {
public:
    FieldTween(Object* owner, double seconds, const TweenFields& fields, const TweenHow& how)
        : Tween(owner, seconds, how) {
        for (const TweenField& field : {fields.a, fields.b, fields.c, fields.d})
            if (field.wide || field.narrow) parts_.push_back({field});
    }

private:
    struct Part {
        TweenField field;
        double from = 0, slack = 0;
        bool is(const TweenField& other) const {
            return other.wide == field.wide && other.narrow == field.narrow;
        }
    };
    void begin() override {
        for (Part& part : parts_) part.from = part.field.wide ? *part.field.wide : double(*part.field.narrow);
    }
    double value(const Part& part) const {
        const double straight =
            way_ == 1 ? part.field.to : part.from + (part.field.to - part.from) * double(way_);
        return straight + part.slack * double(gap());
    }
    void set(float way) override {
        way_ = way;
        for (const Part& part : parts_) {
            const double now = how_.whole ? std::round(value(part)) : value(part);
            if (part.field.wide) *part.field.wide = now;
            if (part.field.narrow) *part.field.narrow = float(now);
        }
    }
    using Tween::retarget;
    void retarget(const TweenFields& to) override {
        std::vector<double> was;
        for (const Part& part : parts_) was.push_back(value(part));
        for (const TweenField& changed : {to.a, to.b, to.c, to.d}) {
            if (!changed.wide && !changed.narrow) continue;
            const auto part = std::find_if(parts_.begin(), parts_.end(),
                                           [&](const Part& part) { return part.is(changed); });
            if (part != parts_.end())
                part->field.to = changed.to;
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
    NumberTween(Object* owner, double seconds, float from, float to, Fn<void(float)> set, const TweenHow& how)
        : Tween(owner, seconds, how), from_(from), to_(to), set_(std::move(set)) {}

private:
    void set(float way) override {
        const float value = mix(from_, to_, way);
        set_(how_.whole ? std::round(value) : value);
    }
    const float from_, to_;
    const Fn<void(float)> set_;
};

}  // namespace

Ref<Tween> tween(The<Object> owner, double seconds, const TweenFields& fields, const TweenHow& how) {
    return Tweens::start(make<FieldTween>(owner.object, seconds, fields, how));
}
Ref<Tween> tween(The<Object> owner, double seconds, float from, float to, Fn<void(float)> set,
                 const TweenHow& how) {
    return Tweens::start(make<NumberTween>(owner.object, seconds, from, to, std::move(set), how));
}

}  // namespace platform
