#include "platform/draw/render.h"
#include "platform/draw/stage.h"
#include <algorithm>
#include <cmath>
#include <cstdio>

namespace platform {

// ---- size and place ----------------------------------------------------------------------------

static constexpr float rad = 3.14159265f / 180;

Matrix DisplayObject::turned() const {
    const float p = rotation * rad, q = (rotation + shear) * rad;
    return {scaleX * std::cos(p), scaleX * std::sin(p), -scaleY * std::sin(q), scaleY * std::cos(q), x, y};
}
void DisplayObject::setMatrix(const Matrix& m) {
    x = m.tx;
    y = m.ty;
    rotation = shear = 0;
    scaleX = m.a;
    scaleY = m.d;
    if (m.b == 0 && m.c == 0) return;  // keeps a mirror a mirror
    const float p = std::atan2(m.b, m.a), q = std::atan2(-m.c, m.d);
    scaleX = std::hypot(m.a, m.b);
    scaleY = std::hypot(m.c, m.d);
    rotation = p / rad;
    shear = std::remainder((q - p) / rad, 360.f);
    if (std::abs(shear) < 1e-3f) shear = 0;
}
Rect DisplayObject::bounds() const {
    return matrix() * (clipped ? Rect{0, 0, scroll.w, scroll.h} : localBounds());
}
Rect DisplayObject::stageBounds() const { return (parent_ ? parent_->worldMatrix() : Matrix{}) * bounds(); }
float DisplayObject::width() const { return bounds().w; }
float DisplayObject::height() const { return bounds().h; }

// Stretches along the side that lies in this direction: after a quarter turn that is the other one.
static void stretch(float& along, float& across, bool sideways, float to, float length, float other) {
    float& scale = sideways ? across : along;
    const float size = sideways ? other : length;
    if (size > 0) scale = std::copysign(to / size, scale);
}
void DisplayObject::setWidth(float w) {
    const Rect r = clipped ? scroll : localBounds();
    stretch(scaleX, scaleY, std::abs(std::sin(rotation * rad)) > 0.71f, w, r.w, r.h);
}
void DisplayObject::setHeight(float h) {
    const Rect r = clipped ? scroll : localBounds();
    stretch(scaleY, scaleX, std::abs(std::sin(rotation * rad)) > 0.71f, h, r.h, r.w);
}
Rect DisplayObject::pixelBounds() {
    const IRect room{-4096, -4096, 4096, 4096};
    Recorder r(room);
    const Still& s = r.still({}, room, [&] { r.tree(*this, {}); });
    const IRect t = s.picture ? s.picture->trim(true)->box : IRect{};
    return t.empty() ? Rect{} : Rect{float(s.x + t.x0), float(s.y + t.y0), float(t.w()), float(t.h())};
}

Matrix DisplayObject::worldMatrix() const {
    Matrix m = matrix();
    if (clipped) m = m * Matrix::shift(-scroll.x, -scroll.y);
    return parent_ ? parent_->worldMatrix() * m : m;
}
bool DisplayObject::shows(Point& p) const {
    p = matrix().inverse() * p;
    if (!clipped) return true;
    const bool inside = Rect{0, 0, scroll.w, scroll.h}.has(p);
    p = p + Point{scroll.x, scroll.y};
    return inside;
}
bool DisplayObject::hits(Point p) const {
    if (parent_) p = parent_->toLocal(p);
    return shows(p) && hitsLocal(p);
}

// ---- masks -------------------------------------------------------------------------------------

MaskedBy::~MaskedBy() { *this = nullptr; }
MaskedBy& MaskedBy::operator=(Ref<DisplayObject> o) {
    if (o) ++o->masks_;
    if (mask_) --mask_->masks_;
    mask_ = std::move(o);
    return *this;
}

// ---- the tree ----------------------------------------------------------------------------------

DisplayObject::~DisplayObject() = default;
Stage* DisplayObject::stage() const {
    const DisplayObject* o = this;
    while (o->parent_) o = o->parent_;
    return dynamic_cast<Stage*>(const_cast<DisplayObject*>(o));
}
void DisplayObject::removeFromParent() {
    if (parent_) parent_->remove(this);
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

static void notify(DisplayObject& o, const EventType<Event>& t, bool onStage) {
    if (bool(o.stage()) != onStage) return;  // a listener has already moved it on
    o.emit(t, Event{});
    if (auto* c = dynamic_cast<Container*>(&o)) {
        const auto copy = c->children();
        for (auto& k : copy)
            if (k->parent() == c) notify(*k, t, onStage);
    }
}
void Container::insert(DisplayObject* c, int index) {
    if (!c || (c->asContainer() && c->asContainer()->contains(this))) return;  // never into itself
    const Ref<DisplayObject> keep(c);
    Container* const from = c->parent_;
    Stage* const before = from ? from->stage() : nullptr;
    if (from) from->children_.erase(from->children_.begin() + from->indexOf(c));
    const size_t at = index < 0 ? children_.size() : std::min(size_t(index), children_.size());
    children_.insert(children_.begin() + ptrdiff_t(at), keep);
    c->parent_ = this;
    if (from == this) return;  // only a new place in the order

    Stage* const now = stage();
    if (before && before != now) before->forget();
    c->emit(Added, Event{});
    if (!before && now) notify(*c, AddedToStage, true);
    if (before && !now) notify(*c, RemovedFromStage, false);
}
void Container::remove(DisplayObject* c) {
    if (!c || c->parent_ != this) return;
    const Ref<DisplayObject> keep(c);
    Stage* const from = stage();
    children_.erase(children_.begin() + indexOf(c));
    c->parent_ = nullptr;
    if (!from) return;
    from->forget();
    notify(*c, RemovedFromStage, false);
}
void Container::removeAll() {
    const auto all = children_;  // a listener may add others: they stay
    for (size_t i = all.size(); i-- > 0;) remove(all[i]);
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
    for (auto& c : children_) r = r.unite(c->bounds());
    return r;
}
void Container::paint(Recorder& r) {
    for (auto& c : children_) r.object(*c);
}
bool Container::hitsLocal(Point p) const {
    for (auto& c : children_)
        if (Point q = p; c->visible && c->shows(q) && c->hitsLocal(q)) return true;
    return false;
}

static void list(std::string& to, DisplayObject& o, int levels, int depth) {
    const Rect r = o.stageBounds();
    char place[100];
    std::snprintf(place, sizeof place, "  %g, %g  %g x %g%s\n", double(r.x), double(r.y), double(r.w),
                  double(r.h),
                  !o.visible     ? "  hidden"
                  : o.alpha <= 0 ? "  clear"
                                 : "");
    to += std::string(size_t(2 * depth), ' ') + o.className();
    if (!o.name.empty()) to += ' ' + o.name;
    if (!o.shownText().empty()) to += " \"" + std::string(o.shownText()) + '"';
    to += place;
    if (auto* c = dynamic_cast<Container*>(&o); c && depth < levels)
        for (auto& k : c->children()) list(to, *k, levels, depth + 1);
}
std::string treeText(DisplayObject& o, int levels) {
    std::string text;
    list(text, o, levels, 0);
    return text;
}

// ---- events ------------------------------------------------------------------------------------

Point PointerEvent::local() const { return current ? current->toLocal(stage) : stage; }

void DisplayObject::dispatch(const void* t, bool bubbles, Event& e) {
    e.target = Ref<DisplayObject>(this);
    std::vector<Ref<DisplayObject>> path;  // fixed before the first listener runs
    for (DisplayObject* o = this; o; o = bubbles ? o->parent_ : nullptr) path.push_back(o);
    for (auto& o : path) {
        e.current = o.get();
        o->listeners_.emit(t, e);
        if (e.stopped) break;
    }
}

// ---- what is shown -----------------------------------------------------------------------------

static Rect size(const Ref<const Bitmap>& b) {
    return b ? Rect{0, 0, float(b->width()), float(b->height())} : Rect{};
}
Rect Picture::localBounds() const { return size(bitmap); }
void Picture::paint(Recorder& r) {
    if (bitmap) r.picture(*bitmap, {}, smooth, snap);
}
bool Picture::hitsLocal(Point p) const {
    return localBounds().has(p) && (!hitPixels || bitmap->pixel(int(p.x), int(p.y)).argb >> 24 > 16);
}

Sheet::Sheet(const Ref<const Bitmap>& b, int w, int h) {
    w = std::clamp(w, 1, b->width());
    h = std::clamp(h, 1, b->height());
    for (int y = 0; y + h <= b->height(); y += h)
        for (int x = 0; x + w <= b->width(); x += w) cells_.push_back(b->part({x, y, w, h}));
}
const Ref<const Bitmap>& Sheet::at(int i) const { return cells_[size_t(std::clamp(i, 0, count() - 1))]; }

Rect Sprite::localBounds() const { return sheet ? size(sheet->at(frame)) : Rect{}; }
void Sprite::paint(Recorder& r) {
    if (sheet) r.picture(*sheet->at(frame), {}, smooth, snap);
}

Rect Box::localBounds() const { return {0, 0, w, h}; }
void Box::paint(Recorder& r) { r.box({0, 0, w, h}, fill); }

}  // namespace platform
