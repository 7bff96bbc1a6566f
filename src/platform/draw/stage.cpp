#include "platform/draw/stage.h"
#include "platform/draw/render.h"
#include <algorithm>

namespace platform {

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

// Every tile keeps a hash of the commands that touch it; only tiles whose hash changed are drawn again.
const std::vector<IRect>& Stage::render(bool everything) {
    constexpr int T = 64;
    int w = width(), h = height(), tw = (w + T - 1) / T, th = (h + T - 1) / T;
    Recorder& l = *list_;
    l.reset({0, 0, w, h});
    l.box({0, 0, float(w), float(h)}, background);
    paint(l);
    l.finish();
    tiles_.assign(size_t(tw * th), 0);
    for (const Cmd& c : l.cmds)
        for (int y = std::max(0, c.box.y0 / T); y < th && y * T < c.box.y1; ++y)
            for (int x = std::max(0, c.box.x0 / T); x < tw && x * T < c.box.x1; ++x) {
                auto& t = tiles_[size_t(y * tw + x)];
                t = (t ^ c.hash) * 0x9e3779b97f4a7c15u;
            }
    if (old_.size() != tiles_.size()) {
        old_.assign(tiles_.size(), 0);
        everything = true;
    }

    changed_.clear();
    for (int y = 0; y < th; ++y)
        for (int x = 0; x < tw; ++x) {
            auto differs = [&](int x) {
                return everything || tiles_[size_t(y * tw + x)] != old_[size_t(y * tw + x)];
            };
            if (!differs(x)) continue;
            int from = x;
            while (x < tw && differs(x)) ++x;
            IRect r{from * T, y * T, std::min(x * T, w), std::min((y + 1) * T, h)};
            auto above = std::find_if(changed_.begin(), changed_.end(), [&](const IRect& a) {
                return a.x0 == r.x0 && a.x1 == r.x1 && a.y1 == r.y0;
            });
            if (above != changed_.end())
                above->y1 = r.y1;
            else
                changed_.push_back(r);
        }
    old_.swap(tiles_);
    if (changed_.empty()) return changed_;

    Surface to{screen_->edit(), screen_->stride(), {0, 0, w, h}};
    int threads = bandThreads();
    if (threads < 2) {
        for (auto& r : changed_) l.run(to, r);
        return changed_;
    }
    std::vector<IRect> jobs;  // bands small enough to share evenly
    int rows = 0;
    for (auto& r : changed_) rows += r.h();
    int band = std::clamp(rows / (threads * 4), 16, 128);
    for (auto r : changed_)
        for (int y = r.y0; y < r.y1; y += band) jobs.push_back({r.x0, y, r.x1, std::min(r.y1, y + band)});
    parallel(int(jobs.size()), [&](int i) { l.run(to, jobs[size_t(i)]); });
    return changed_;
}

// ---- pointer -----------------------------------------------------------------------------------

DisplayObject* Stage::pick(DisplayObject& o, Point p) {  // p in the parent's coordinates
    if (!o.visible) return nullptr;
    Container* c = o.asContainer();
    if (!o.pointer && !(c && o.pointerChildren)) return nullptr;
    Point q = o.matrix().inverse() * p;
    if (o.clipped) {
        if (!Rect{0, 0, o.scroll.w, o.scroll.h}.has(q)) return nullptr;
        q.x += o.scroll.x;
        q.y += o.scroll.y;
    }
    if (o.hitArea && o.pointer) {
        bool own = o.hitArea->parent() == &o || !o.hitArea->parent();
        return (own ? o.hitArea->hitsLocal(o.hitArea->matrix().inverse() * q) : o.hitArea->hits(o.toStage(q)))
                   ? &o
                   : nullptr;
    }
    if (c && o.pointerChildren) {
        for (int i = c->count(); i-- > 0;)
            if (auto* hit = pick(*c->at(i), q)) return hit;
        // A container has no surface of its own, but stands for children that take no input themselves.
        return o.pointer && c->count() && o.hitsLocal(q) ? &o : nullptr;
    }
    return o.pointer && o.hitsLocal(q) ? &o : nullptr;
}
DisplayObject* Stage::under(Point p) {
    for (int i = count(); i-- > 0;)
        if (auto* hit = pick(*at(i), p)) return hit;
    return this;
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
void Stage::pointerLeft() {
    PointerEvent e;
    e.stage = pointer_;
    hover(nullptr, e);
}
void Stage::pointerMove(Point p, PointerEvent e) {
    pointer_ = p;
    e.stage = p;
    Ref<DisplayObject> o = under(p);
    hover(o.get(), e);
    o->emit(Move, e);
}
void Stage::pointerDown(Point p, int button, PointerEvent e) {
    pointer_ = p;
    e.stage = p;
    e.button = button;
    Ref<DisplayObject> o = under(p);
    hover(o.get(), e);
    pressed_ = o;
    o->emit(Press, e);
}
void Stage::pointerUp(Point p, int button, PointerEvent e) {
    e.stage = p;
    e.button = button;
    Ref<DisplayObject> o = under(p), was = pressed_.lock();
    pressed_ = {};
    PointerEvent click = e;
    o->emit(Release, e);
    if (o == was) o->emit(Click, click);
}
void Stage::pointerWheel(Point p, float amount, PointerEvent e) {
    e.stage = p;
    e.wheel = amount;
    Ref<DisplayObject>(under(p))->emit(Wheel, e);
}
void Stage::key(bool down, KeyEvent e) {
    Ref<DisplayObject> o = focus_ && focus_.get()->stage() == this ? focus_.get() : this;
    o->emit(down ? KeyDown : KeyUp, e);
}
void Stage::focus(DisplayObject* o) {
    if (focus_.get() == o) return;
    focus_ = o;
    focusChanged.emit();
}

}  // namespace platform
