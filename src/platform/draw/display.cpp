#include "platform/draw/render.h"
#include "platform/draw/stage.h"
#include <algorithm>
#include <cmath>

namespace platform {

// ---- placement ---------------------------------------------------------------------------------

static constexpr float rad = 3.14159265f / 180;

Matrix DisplayObject::matrix() const {
    if (rotation == 0 && shear == 0) return {scaleX, 0, 0, scaleY, x, y};
    float p = rotation * rad, q = (rotation + shear) * rad;
    return {scaleX * std::cos(p), scaleX * std::sin(p), -scaleY * std::sin(q), scaleY * std::cos(q), x, y};
}
void DisplayObject::setMatrix(const Matrix& m) {
    x = m.tx;
    y = m.ty;
    scaleX = std::hypot(m.a, m.b);
    scaleY = std::hypot(m.c, m.d);
    float p = std::atan2(m.b, m.a), q = std::atan2(-m.c, m.d);
    if (m.b == 0 && m.c == 0) {
        scaleX = m.a;
        scaleY = m.d;
        p = q = 0;
    }  // keeps a mirror a mirror
    rotation = p / rad;
    shear = (q - p) / rad;
    if (std::abs(shear) < 1e-3f) shear = 0;
}
Rect DisplayObject::bounds() const {
    return matrix() * (clipped ? Rect{0, 0, scroll.w, scroll.h} : localBounds());
}
float DisplayObject::width() const { return bounds().w; }
float DisplayObject::height() const { return bounds().h; }
void DisplayObject::setWidth(float w) {
    float l = clipped ? scroll.w : localBounds().w;
    if (l > 0) scaleX = scaleX < 0 ? -w / l : w / l;
}
void DisplayObject::setHeight(float h) {
    float l = clipped ? scroll.h : localBounds().h;
    if (l > 0) scaleY = scaleY < 0 ? -h / l : h / l;
}

Matrix DisplayObject::worldMatrix() const {
    Matrix m = matrix();
    if (clipped) m = m * Matrix::shift(-scroll.x, -scroll.y);
    return parent_ ? parent_->worldMatrix() * m : m;
}
Stage* DisplayObject::stage() const {
    const DisplayObject* o = this;
    while (o->parent_) o = o->parent_;
    return dynamic_cast<Stage*>(const_cast<DisplayObject*>(o));
}
void DisplayObject::removeFromParent() {
    if (parent_) parent_->remove(this);
}
bool DisplayObject::hits(Point p) const {
    if (clipped && !Rect{0, 0, scroll.w, scroll.h}.has(
                       (parent_ ? parent_->worldMatrix() * matrix() : matrix()).inverse() * p))
        return false;
    return hitsLocal(toLocal(p));
}
Rect DisplayObject::pixelBounds() {
    Recorder r({-4096, -4096, 4096, 4096});
    r.tree(*this, {}, {});
    r.finish();
    IRect e = r.extent();
    if (e.empty()) return {};
    auto b = make<Bitmap>(e.w(), e.h());
    r.run({b->edit(), b->stride(), e}, e);
    b->trim();  // the second asking works it out
    const IRect t = b->trim()->box;
    return {float(e.x0 + t.x0), float(e.y0 + t.y0), float(t.w()), float(t.h())};
}
DisplayObject::~DisplayObject() = default;

Filter Filter::shadow(float distance, float angle, Color c, float blur, float strength) {
    return {ShadowKind, blur, strength, distance * std::cos(angle * rad), distance * std::sin(angle * rad),
            c};
}

// ---- events ------------------------------------------------------------------------------------

Point PointerEvent::local() const { return current ? current->toLocal(stage) : stage; }

void DisplayObject::send(const void* t, bool bubbles, Event& e) {
    e.target = Ref<DisplayObject>(this);
    std::vector<Ref<DisplayObject>> path;  // fixed before the first listener runs
    for (DisplayObject* o = this; o; o = bubbles ? o->parent_ : nullptr) path.push_back(o);
    for (auto& o : path) {
        e.current = o.get();
        o->listeners_.emit(t, e);
        if (e.stopped) break;
    }
}

// ---- containers --------------------------------------------------------------------------------

static void notify(DisplayObject& o, const EventType<Event>& t, bool onStage) {
    if (bool(o.stage()) != onStage) return;  // a listener has already moved it on
    o.emit(t, Event{});
    if (auto* c = dynamic_cast<Container*>(&o)) {
        const auto copy = c->children();
        for (auto& k : copy)
            if (k->parent() == c) notify(*k, t, onStage);
    }
}
Container::~Container() {
    for (auto& c : children_) c->parent_ = nullptr;
}
int Container::indexOf(const DisplayObject* c) const {
    for (size_t i = 0; i < children_.size(); ++i)
        if (children_[i] == c) return int(i);
    return -1;
}
bool Container::contains(const DisplayObject* o) const {
    for (; o; o = o->parent_)
        if (o == this) return true;
    return false;
}
void Container::insert(DisplayObject* c, int index) {
    if (!c || c->asContainer() && c->asContainer()->contains(this)) return;  // never into itself
    Ref<DisplayObject> keep(c);
    if (c->parent_ == this) {  // only a new place in the order
        children_.erase(children_.begin() + indexOf(c));
        children_.insert(
            index < 0 || size_t(index) > children_.size() ? children_.end() : children_.begin() + index,
            keep);
        return;
    }
    bool was = c->parent_ && c->stage();
    if (c->parent_) {
        auto& l = c->parent_->children_;
        l.erase(l.begin() + c->parent_->indexOf(c));
    }
    c->parent_ = this;
    children_.insert(
        index < 0 || size_t(index) > children_.size() ? children_.end() : children_.begin() + index, keep);
    c->emit(Added, Event{});
    if (!was && stage())
        notify(*c, AddedToStage, true);
    else if (was && !stage())
        notify(*c, RemovedFromStage, false);
}
void Container::remove(DisplayObject* c) {
    if (!c || c->parent_ != this) return;
    Ref<DisplayObject> keep(c);
    bool on = stage();
    children_.erase(children_.begin() + indexOf(c));
    c->parent_ = nullptr;
    if (on) notify(*c, RemovedFromStage, false);
}
void Container::removeAll() {
    while (!children_.empty()) remove(children_.back().get());
}
DisplayObject* Container::find(std::string_view n) const {
    for (auto& c : children_) {
        if (c->name == n) return c.get();
        if (auto* k = c->asContainer())
            if (auto* f = k->find(n)) return f;
    }
    return nullptr;
}
Rect Container::localBounds() const {
    Rect r;
    for (auto& c : children_)
        if (c->visible) r = r.unite(c->bounds());
    return r;
}
void Container::paint(Recorder& r) {
    for (auto& c : children_) r.object(*c);
}
bool Container::hitsLocal(Point p) const {
    for (auto& c : children_) {
        if (!c->visible) continue;
        Point q = c->matrix().inverse() * p;
        if (c->clipped) {
            if (!Rect{0, 0, c->scroll.w, c->scroll.h}.has(q)) continue;
            q.x += c->scroll.x;
            q.y += c->scroll.y;
        }
        if (c->hitsLocal(q)) return true;
    }
    return false;
}

// ---- leaves ------------------------------------------------------------------------------------

Rect Picture::localBounds() const {
    return bitmap ? Rect{0, 0, float(bitmap->width()), float(bitmap->height())} : Rect{};
}
void Picture::paint(Recorder& r) {
    if (bitmap) r.picture(*bitmap, {}, smooth, snap);
}
bool Picture::hitsLocal(Point p) const {
    return localBounds().has(p) && (!hitPixels || bitmap->pixel(int(p.x), int(p.y)).argb >> 24 > 16);
}
Sheet::Sheet(const Bitmap& b, int w, int h) {
    w = std::clamp(w, 1, b.width());
    h = std::clamp(h, 1, b.height());
    for (int y = 0; y + h <= b.height(); y += h)
        for (int x = 0; x + w <= b.width(); x += w) frames_.push_back(b.clone({x, y, w, h}));
}
const Ref<const Bitmap>& Sheet::at(int i) const { return frames_[size_t(std::clamp(i, 0, count() - 1))]; }

Rect Box::localBounds() const { return {0, 0, w, h}; }
void Box::paint(Recorder& r) { r.box({0, 0, w, h}, fill); }

}  // namespace platform
