#include "platform/draw/stage.h"
#include "platform/draw/render.h"
#include <algorithm>

namespace platform {

static constexpr int tile = 64;  // pixels along each side

Stage::Stage(int w, int h) : screen_(make<Bitmap>(w, h)), list_(new Recorder({0, 0, w, h})) {
    readClipboard = [this] { return clipboard_; };
    writeClipboard = [this](std::string_view t) { clipboard_ = t; };
}
Stage::~Stage() { delete list_; }
void Stage::resize(int w, int h) {
    if (w == width() && h == height()) return;
    screen_ = make<Bitmap>(w, h);
    old_.clear();
    resized.emit();
}

// Areas that make one larger rectangle become one, first those side by side, then those below each other.
static void join(std::vector<IRect>& areas) {
    size_t rows = 0;
    for (const IRect& r : areas) {
        IRect* const left = rows ? &areas[rows - 1] : nullptr;
        if (left && left->x1 == r.x0 && left->y0 == r.y0 && left->y1 == r.y1)
            left->x1 = r.x1;
        else
            areas[rows++] = r;
    }
    size_t count = 0;
    for (size_t i = 0; i < rows; ++i) {
        const IRect r = areas[i];
        const auto end = areas.begin() + ptrdiff_t(count);
        const auto above = std::find_if(
            areas.begin(), end, [&](const IRect& a) { return a.x0 == r.x0 && a.x1 == r.x1 && a.y1 == r.y0; });
        if (above != end)
            above->y1 = r.y1;
        else
            areas[count++] = r;
    }
    areas.resize(count);
}

// The parts of the tiles that commands touch which were not the same in the last frame.
std::vector<IRect> Stage::differences(int across, int count) const {
    std::vector<IRect> parts(static_cast<size_t>(count));
    const auto add = [&](const IRect& box) {
        for (int y = box.y0 / tile; y * tile < box.y1; ++y)
            for (int x = box.x0 / tile; x * tile < box.x1; ++x) {
                IRect& part = parts[size_t(y * across + x)];
                part = part | (box & IRect{x * tile, y * tile, (x + 1) * tile, (y + 1) * tile});
            }
    };
    const std::vector<Cmd>&old = list_->before, &now = list_->cmds;
    size_t first = 0, oldEnd = old.size(), nowEnd = now.size();
    while (first < oldEnd && first < nowEnd && old[first].hash == now[first].hash) ++first;
    while (first < oldEnd && first < nowEnd && old[oldEnd - 1].hash == now[nowEnd - 1].hash) {
        --oldEnd;
        --nowEnd;
    }
    const bool pairs = oldEnd == nowEnd;
    for (size_t i = first; i < std::max(oldEnd, nowEnd); ++i) {
        if (pairs && old[i].hash == now[i].hash) continue;
        if (i < oldEnd) add(old[i].box);
        if (i < nowEnd) add(now[i].box);
    }
    return parts;
}

// Every tile keeps a hash of the commands that touch it. Only tiles whose hash changed are drawn again, and
// of them only what differs.
const std::vector<IRect>& Stage::render(bool everything) {
    const int w = width(), h = height(), across = (w + tile - 1) / tile, down = (h + tile - 1) / tile;
    Recorder& l = *list_;
    l.reset({0, 0, w, h});
    l.rough = rough;
    l.box({0, 0, float(w), float(h)}, background.argb | 0xff000000);  // else the last frame shines through
    paint(l);
    l.finish();
    tiles_.assign(size_t(across * down), 0);
    for (const Cmd& c : l.cmds) {
        const int x0 = c.box.x0 / tile, x1 = (c.box.x1 + tile - 1) / tile, y1 = (c.box.y1 + tile - 1) / tile;
        for (int y = c.box.y0 / tile; y < y1; ++y)
            for (uint64_t *t = &tiles_[size_t(y * across)] + x0, *end = t + (x1 - x0); t < end; ++t)
                *t = (*t ^ c.hash) * 0x9e3779b97f4a7c15u;
    }
    changed_.clear();
    if (everything || old_.size() != tiles_.size()) {
        changed_.push_back({0, 0, w, h});
    } else if (old_ != tiles_) {
        const std::vector<IRect> parts = differences(across, across * down);
        for (size_t at = 0; at < tiles_.size(); ++at)
            if (tiles_[at] != old_[at]) changed_.push_back(parts[at]);
        join(changed_);
    }
    old_.swap(tiles_);
    if (!changed_.empty()) draw(l, {screen_->edit(), screen_->stride(), {0, 0, w, h}}, changed_);
    return changed_;
}

// ---- pointer -----------------------------------------------------------------------------------

// Who takes the pointer at p, given in the parent's coordinates. A picture, box or shape that nobody listens
// to stands for its container, so that a button with a face and a label is one thing to press.
DisplayObject* Stage::pick(DisplayObject& o, Point p) {
    Container* const c = o.asContainer();
    if (!o.visible || !(o.pointer || (c && o.pointerChildren)) || !o.shows(p)) return nullptr;
    if (o.hitArea && o.pointer) {
        const bool own = !o.hitArea->parent() || o.hitArea->parent() == &o;
        return (own ? o.hitArea->shows(p) && o.hitArea->hitsLocal(p) : o.hitArea->hits(o.toStage(p)))
                   ? &o
                   : nullptr;
    }
    if (!c) {
        if (!o.hitsLocal(p)) return nullptr;
        return o.pressable_ || o.hand || o.hitArea ? &o : o.parent_->pointer ? o.parent_ : nullptr;
    }
    if (c->pointerChildren)
        for (int i = c->count(); i-- > 0;)
            if (auto* hit = pick(*c->at(i), p)) return hit;
    return o.pointer && o.hitsLocal(p) ? &o : nullptr;  // also for children that take no input themselves
}
DisplayObject* Stage::under(Point p) {
    for (int i = pointerChildren ? count() : 0; i-- > 0;)
        if (auto* hit = pick(*at(i), p)) return hit;
    return this;
}
void Stage::forget() {
    auto gone = [this](Weak<DisplayObject>& w) { return !w || w.get()->stage() != this; };
    std::erase_if(hovered_, gone);
    if (gone(pressed_)) pressed_ = {};
    if (focus_ && gone(focus_)) focus(nullptr);
}
void Stage::hover(DisplayObject* o, PointerEvent& e) {
    std::vector<Weak<DisplayObject>> now;
    for (; o; o = o->parent()) now.push_back(o);
    auto has = [](auto& list, DisplayObject* o) {
        return std::any_of(list.begin(), list.end(), [o](auto& w) { return w.get() == o; });
    };
    auto before = std::exchange(hovered_, now);
    for (auto& w : before)
        if (auto k = w.lock(); k && !has(now, k.get())) {
            PointerEvent x = e;
            k->emit(Out, x);
        }
    for (size_t i = now.size(); i-- > 0;)
        if (auto k = now[i].lock(); k && !has(before, k.get())) {
            PointerEvent x = e;
            k->emit(Over, x);
        }
}
bool Stage::hand() const {
    for (auto& w : hovered_)
        if (auto* o = w.get(); o && o->hand) return true;
    return false;
}
void Stage::updateHover() {
    if (!inside_) return;
    const Ref<DisplayObject> o = under(pointer_);
    if (!hovered_.empty() && hovered_.front().get() == o.get()) return;
    PointerEvent e;
    e.stage = pointer_;
    hover(o.get(), e);
}
void Stage::pointerLeft() {
    inside_ = false;
    PointerEvent e;
    e.stage = pointer_;
    hover(nullptr, e);
}
void Stage::pointerMove(Point p, PointerEvent e) {
    inside_ = true;
    pointer_ = p;
    e.stage = p;
    Ref<DisplayObject> o = under(p);
    hover(o.get(), e);
    o->emit(Move, e);
}
void Stage::pointerDown(Point p, int button, PointerEvent e) {
    if (button != 0) return;
    inside_ = true;
    pointer_ = p;
    e.stage = p;
    Ref<DisplayObject> o = under(p);
    hover(o.get(), e);
    pressed_ = o;
    o->emit(Press, e);
}
// The button, or whatever else has the hand, that this is a part of.
static DisplayObject* buttonOf(DisplayObject* part) {
    while (part && !part->hand) part = part->parent();
    return part;
}
void Stage::pointerUp(Point p, int button, PointerEvent e) {
    if (button != 0) return;
    e.stage = p;
    Ref<DisplayObject> o = under(p), was = pressed_.lock();
    pressed_ = {};
    PointerEvent click = e;
    o->emit(Release, e);
    if (o != was) {
        // What a button shows may move while it is pressed: another of its parts is under the pointer then.
        DisplayObject* const button = buttonOf(o.get());
        o = button == buttonOf(was.get()) ? button : nullptr;
    }
    if (o) o->emit(Click, click);
}
void Stage::pointerWheel(Point p, float amount, PointerEvent e) {
    e.stage = p;
    e.wheel = amount;
    Ref<DisplayObject>(under(p))->emit(Wheel, e);
}
void Stage::key(bool down, KeyEvent e) {
    Ref<DisplayObject> o = focus_ ? focus_.get() : this;
    o->emit(down ? KeyDown : KeyUp, e);
}
void Stage::focus(DisplayObject* o) {
    if (focus_.get() == o) return;
    focus_ = o;
    focusChanged.emit();
}

}  // namespace platform
