/*
 * Keeps a tree of drawable things: it turns place, scale and angle into matrices, moves children
 * between parents, carries events from a target to its parents and hands each child to a Recorder.
 * Matrices and bounds are worked out anew at every call by climbing parent_, so nothing has to be
 * marked as changed. Container's insert and remove change parent_ and children_ together and tell
 * the listeners only afterwards. Those listeners may change the tree again, which is why the loops
 * around them run over copies that hold a Ref.
 */
#include "platform/draw/render.h"
#include "platform/draw/stage.h"
#include <algorithm>
#include <cmath>
#include <cstdio>

namespace platform {

// ---- size and place ----------------------------------------------------------------------------

Matrix DisplayObject::turned() const {
    // The x axis turns by p and the y axis by q. With no shear both are equal and this is a plain
    // rotation.
    const float p = rotation * degree, q = (rotation + shear) * degree;
    return {scaleX * std::cos(p), scaleX * std::sin(p), -scaleY * std::sin(q), scaleY * std::cos(q), x, y};
}
void DisplayObject::setMatrix(const Matrix& matrix) {
    x = matrix.tx;
    y = matrix.ty;
    rotation = shear = 0;
    scaleX = matrix.a;
    scaleY = matrix.d;
    if (matrix.b == 0 && matrix.c == 0) return;  // keeps a mirror a mirror
    const float p = std::atan2(matrix.b, matrix.a), q = std::atan2(-matrix.c, matrix.d);
    // Lengths are positive, so a mirror that is also turned comes out as a shear of 180 degrees,
    // not as a negative scale.
    scaleX = std::hypot(matrix.a, matrix.b);
    scaleY = std::hypot(matrix.c, matrix.d);
    rotation = p / degree;
    // The remainder takes out full turns: p at 170 and q at -170 degrees give -340, which becomes
    // 20.
    shear = std::remainder((q - p) / degree, 360.f);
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
    // A box 50 by 20 after a quarter turn shows its height as its width: setWidth(100) then sets
    // scaleY to 100 / 20 = 5. An empty side leaves the scale alone, as nothing could be divided by
    // it, and copysign keeps a mirrored object mirrored.
    if (size > 0) scale = std::copysign(to / size, scale);
}
void DisplayObject::setWidth(float width) {
    const Rect own = clipped ? scroll : localBounds();
    stretch(scaleX, scaleY, std::abs(std::sin(rotation * degree)) > 0.71f, width, own.w, own.h);
}
void DisplayObject::setHeight(float height) {
    const Rect own = clipped ? scroll : localBounds();
    stretch(scaleY, scaleX, std::abs(std::sin(rotation * degree)) > 0.71f, height, own.h, own.w);
}
Rect DisplayObject::pixelBounds() {
    const IRect room{-4096, -4096, 4096, 4096};
    Recorder recorder(room);
    // Paints the object and trims the result, because bounds() would count clear pixels too. The
    // trimmed box is relative to the picture, so the place of the still is added below.
    const Still& still = recorder.still({}, room, [&] { recorder.tree(*this, {}); });
    const IRect box = still.picture ? still.picture->trim(true)->box : IRect{};
    return box.empty()
               ? Rect{}
               : Rect{float(still.x + box.x0), float(still.y + box.y0), float(box.w()), float(box.h())};
}

Matrix DisplayObject::worldMatrix() const {
    Matrix own = matrix();
    // The shift acts on a point before the object's own matrix does: with scroll.x at 30, what
    // lies at 30 inside appears at 0.
    if (clipped) own = own * Matrix::shift(-scroll.x, -scroll.y);
    return parent_ ? parent_->worldMatrix() * own : own;
}
bool DisplayObject::shows(Point& p) const {
    // p is rewritten even when the answer is false. The window is tested at 0, 0 first; adding
    // scroll afterwards undoes the shift of worldMatrix().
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
MaskedBy& MaskedBy::operator=(Ref<DisplayObject> mask) {
    // The new mask is counted before the old one is let go, so assigning the same mask again
    // leaves its count as it was. The destructor assigns null to give its count back.
    if (mask) ++mask->masks_;
    if (mask_) --mask_->masks_;
    mask_ = std::move(mask);
    return *this;
}

// ---- the tree ----------------------------------------------------------------------------------

DisplayObject::~DisplayObject() = default;
Stage* DisplayObject::stage() const {
    const DisplayObject* root = this;
    while (root->parent_) root = root->parent_;
    // Null when the topmost object is no Stage, that is, while the tree hangs loose.
    return dynamic_cast<Stage*>(const_cast<DisplayObject*>(root));
}
void DisplayObject::removeFromParent() {
    if (parent_) parent_->remove(this);
}

Container::~Container() {
    // A child may live on through another Ref, and must not point to a parent that is gone.
    for (auto& child : children_) child->parent_ = nullptr;
}
int Container::indexOf(const DisplayObject* child) const {
    for (size_t i = 0; i < children_.size(); ++i)
        if (children_[i] == child) return int(i);
    return -1;
}
bool Container::contains(const DisplayObject* object) const {
    // Climbs from the object instead of searching downwards, so the cost is the depth and not the
    // size of the tree.
    for (; object; object = object->parent_)
        if (object == this) return true;
    return false;
}

static void notify(DisplayObject& object, const EventType<Event>& type, bool onStage) {
    if (bool(object.stage()) != onStage) return;  // a listener has already moved it on
    object.emit(type, Event{});
    if (auto* container = dynamic_cast<Container*>(&object)) {
        // Listeners may add, remove or destroy children during the loop. The copy keeps them
        // alive, and the check of the parent skips those that have been moved elsewhere.
        const auto copy = container->children();
        for (auto& child : copy)
            if (child->parent() == container) notify(*child, type, onStage);
    }
}
void Container::insert(DisplayObject* child, int index) {
    // Never into itself.
    if (!child || (child->asContainer() && child->asContainer()->contains(this))) return;
    // Erasing the child from its old parent could drop the last Ref to it.
    const Ref<DisplayObject> keep(child);
    Container* const from = child->parent_;
    Stage* const before = from ? from->stage() : nullptr;
    if (from) from->children_.erase(from->children_.begin() + from->indexOf(child));
    // Counted after the child has left its old place: in A, B, C, moving A to index 1 gives B, A,
    // C. A negative or too large index means the end.
    const size_t at = index < 0 ? children_.size() : std::min(size_t(index), children_.size());
    children_.insert(children_.begin() + ptrdiff_t(at), keep);
    child->parent_ = this;
    if (from == this) return;  // only a new place in the order

    Stage* const now = stage();
    // A move within one stage emits Added alone; the stage events below need a change between
    // having a stage and having none.
    if (before && before != now) before->forget();
    child->emit(Added, Event{});
    if (!before && now) notify(*child, AddedToStage, true);
    if (before && !now) notify(*child, RemovedFromStage, false);
}
void Container::remove(DisplayObject* child) {
    if (!child || child->parent_ != this) return;
    const Ref<DisplayObject> keep(child);
    Stage* const from = stage();
    children_.erase(children_.begin() + indexOf(child));
    child->parent_ = nullptr;
    if (!from) return;
    from->forget();
    notify(*child, RemovedFromStage, false);
}
void Container::removeAll() {
    const auto all = children_;  // a listener may add others: they stay
    // If a listener has already taken a child away, remove() finds another parent and does
    // nothing.
    for (size_t i = all.size(); i-- > 0;) remove(all[i]);
}
DisplayObject* Container::find(std::string_view wanted) const {
    for (auto& child : children_) {
        // Depth first, from the bottom child up: a child comes before its own descendants, and
        // these before its next sibling. The container itself is not tested.
        if (child->name == wanted) return child.get();
        if (auto* container = child->asContainer())
            if (auto* found = container->find(wanted)) return found;
    }
    return nullptr;
}
Rect Container::localBounds() const {
    Rect all;
    // Hidden children count as well.
    for (auto& child : children_) all = all.unite(child->bounds());
    return all;
}
void Container::paint(Recorder& recorder) {
    for (auto& child : children_) recorder.object(*child);
}
bool Container::hitsLocal(Point point) const {
    // Each child gets a fresh copy of the point, since shows() changes it.
    for (auto& child : children_)
        if (Point own = point; child->visible && child->shows(own) && child->hitsLocal(own)) return true;
    return false;
}

static void list(std::string& to, DisplayObject& object, int levels, int depth) {
    const Rect bounds = object.stageBounds();
    char place[100];
    std::snprintf(place, sizeof place, "  %g, %g  %g x %g", double(bounds.x), double(bounds.y),
                  double(bounds.w), double(bounds.h));
    to += std::string(size_t(2 * depth), ' ') + object.className();
    if (!object.name.empty()) to += ' ' + object.name;
    if (!object.shownText().empty()) to += " \"" + std::string(object.shownText()) + '"';
    to += place;
    if (!object.visible) to += "  hidden";
    if (object.visible && object.alpha <= 0) to += "  clear";
    to += '\n';
    // With levels at 0 only the object itself is listed, with 1 its children too.
    if (auto* container = dynamic_cast<Container*>(&object); container && depth < levels)
        for (auto& child : container->children()) list(to, *child, levels, depth + 1);
}
std::string treeText(DisplayObject& object, int levels) {
    std::string text;
    list(text, object, levels, 0);
    return text;
}

// ---- events ------------------------------------------------------------------------------------

Point PointerEvent::local() const { return current ? current->toLocal(stage) : stage; }

void DisplayObject::dispatch(const void* type, bool bubbles, Event& event) {
    event.target = Ref<DisplayObject>(this);
    // The Refs keep every object on the way alive, even if a listener takes it out of the tree.
    // Without bubbling the path holds the target alone.
    std::vector<Ref<DisplayObject>> path;  // fixed before the first listener runs
    for (DisplayObject* object = this; object; object = bubbles ? object->parent_ : nullptr)
        path.push_back(object);
    for (auto& object : path) {
        event.current = object.get();
        object->listeners_.emit(type, event);
        if (event.stopped) break;
    }
}

// ---- what is shown -----------------------------------------------------------------------------

static Rect size(const Ref<const Bitmap>& bitmap) {
    return bitmap ? Rect{0, 0, float(bitmap->width()), float(bitmap->height())} : Rect{};
}
Rect Picture::localBounds() const { return size(bitmap); }
void Picture::paint(Recorder& recorder) {
    if (bitmap) recorder.picture(*bitmap, {}, smooth, snap);
}

Sheet::Sheet(const Ref<const Bitmap>& bitmap, int width, int height) {
    // At least 1, or the loops below would never advance. Only whole cells are cut: a bitmap of
    // 100 by 50 with cells of 32 by 32 gives three, and the strips left at the right and the
    // bottom are dropped.
    width = std::clamp(width, 1, bitmap->width());
    height = std::clamp(height, 1, bitmap->height());
    for (int y = 0; y + height <= bitmap->height(); y += height)
        for (int x = 0; x + width <= bitmap->width(); x += width)
            cells_.push_back(bitmap->part({x, y, width, height}));
}
// A negative index gives the first cell. There must be at least one.
const Ref<const Bitmap>& Sheet::at(int i) const { return cells_[size_t(std::clamp(i, 0, count() - 1))]; }

Rect Sprite::localBounds() const { return sheet ? size(sheet->at(frame)) : Rect{}; }
void Sprite::paint(Recorder& recorder) {
    if (sheet) recorder.picture(*sheet->at(frame), {}, smooth, snap);
}

Rect Box::localBounds() const { return {0, 0, w, h}; }
void Box::paint(Recorder& recorder) { recorder.box({0, 0, w, h}, fill); }

}  // namespace platform
