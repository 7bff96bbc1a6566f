#include "platform/draw/render.h"
#include <algorithm>
#include <bit>
#include <cmath>
#include <cstring>

namespace platform {

static bool plain(const ColorTransform& c) {
    static constexpr ColorTransform none;
    return std::memcmp(&c, &none, sizeof c) == 0;
}

Ref<Bitmap> Recorder::canvas(int w, int h) {
    for (size_t i = 0; i < spare_.size(); ++i)
        if (spare_[i]->width() == w && spare_[i]->height() == h) {
            const Ref<Bitmap> found = spare_[i];
            spare_.erase(spare_.begin() + ptrdiff_t(i));
            found->clear();
            return found;
        }
    return make<Bitmap>(w, h);
}

void Recorder::reset(IRect view) {
    before.swap(cmds);
    cmds.clear();
    sources_.clear();
    colors_.clear();
    tints_.clear();
    kept_.clear();
    for (auto i = stills_.begin(); i != stills_.end();) {  // what blinks comes back soon
        if (++i->second.age <= 4) {
            ++i;
            continue;
        }
        const auto& p = i->second.picture;
        const bool known = std::find(spare_.begin(), spare_.end(), p) != spare_.end();  // two may share one
        if (p && p->width() * p->height() > 500'000 && spare_.size() < 2 && !known) spare_.push_back(p);
        i = stills_.erase(i);
    }
    state_ = {{}, view, -1};
}

// ---- what objects paint ------------------------------------------------------------------------

void Recorder::leaf(IRect box) {  // for the source that was placed last
    Cmd& c = cmds.emplace_back();
    c.box = box;
    c.color = state_.color;
    c.source = int(sources_.size()) - 1;
}
void Recorder::leaf(const Source& s) {
    const IRect box = s.box & state_.clip;
    if (box.empty()) return;
    sources_.push_back(s);
    leaf(box);
}
void Recorder::part(const Bitmap& b, IRect area, const Matrix& local, bool smooth, bool snap) {
    leaf(place(b, area, state_.matrix * local, smooth && !rough, snap));
}
void Recorder::picture(const Bitmap& b, const Matrix& local, bool smooth, bool snap) {
    if (!Bitmap::finerOnes) b.forgetFiner();
    Matrix m = state_.matrix * local;
    if (m.a == 1 && m.b == 0 && m.c == 0 && m.d == 1 &&
        (snap || !smooth)) {  // nearly always: without detours
        const int x = down(m.tx + 0.5f), y = down(m.ty + 0.5f);
        const IRect box = state_.clip & IRect{x, y, x + b.width(), y + b.height()};
        if (box.empty()) return;
        Source& s = sources_.emplace_back();
        s.px = b.pixels();
        s.stride = b.stride();
        s.w = b.width();
        s.h = b.height();
        s.trim = b.trim();
        s.box = box;
        s.x0 = x;
        s.y0 = y;
        s.hash = mix(scatter(b.content()), x, y);
        return leaf(box);
    }
    const Bitmap* from = &b;
    const auto take = [&](const Bitmap& other) {
        m = m * Matrix::scale(float(from->width()) / float(other.width()),
                              float(from->height()) / float(other.height()));
        from = &other;
    };
    float size = std::abs(m.a * m.d - m.b * m.c);
    if (const Bitmap* finer = smooth && !rough && size > 1.05f ? b.finer() : nullptr) take(*finer);
    if (smooth)  // much smaller: from a halved copy, or it would flicker
        for (; size < 0.3f && from->width() > 8 && from->height() > 8; size *= 4) take(from->half());
    leaf(place(*from, {0, 0, from->width(), from->height()}, m, smooth && !rough, snap));
}
void Recorder::box(Rect r, Color col) {
    const Matrix& m = state_.matrix;
    if (m.b != 0 || m.c != 0) return leaf(place(r, col, m));
    Cmd c;
    c.op = Cmd::Fill;
    c.fill = premul(col);
    c.box = nearest(m * r) & state_.clip;
    c.color = state_.color;
    if (!c.box.empty() && c.fill) cmds.push_back(c);
}

// ---- objects -----------------------------------------------------------------------------------

void Recorder::tree(DisplayObject& o, const Matrix& m, const ColorTransform& c, Blend blend) {
    state_.matrix = m;
    if (!plain(c)) {
        state_.color = int(colors_.size());
        colors_.push_back(c);
    }
    const size_t first = cmds.size();
    content(o, m);
    group(first, 1, blend, -1);
}
void Recorder::content(DisplayObject& o, const Matrix& parent) {
    if (o.filters.empty())
        o.paint(*this);
    else
        filtered(o, std::hypot(parent.a, parent.b), std::hypot(parent.c, parent.d));
}

void Recorder::object(DisplayObject& o) {
    if (!o.visible || o.alpha <= 0 || o.masks_ > 0) return;
    if (o.rotation > 180 || o.rotation < -180) o.rotation = std::remainder(o.rotation, 360.f);
    const State saved = state_;
    int mask = -1, window = -1;
    if (o.mask && !masked(o, mask)) return;
    state_.matrix = saved.matrix * o.matrix();
    if (o.clipped) {
        const Rect r{0, 0, o.scroll.w, o.scroll.h};
        if (state_.matrix.b == 0 && state_.matrix.c == 0)
            state_.clip = state_.clip & nearest(state_.matrix * r);
        else {  // turned: the window's own edges cut, not its bounding box
            window = int(sources_.size());
            sources_.push_back(place(r, 0xffffffff, state_.matrix));
            state_.clip = state_.clip & sources_.back().box;
        }
        state_.matrix = state_.matrix * Matrix::shift(-o.scroll.x, -o.scroll.y);
    }
    if (!plain(o.color)) {
        colors_.push_back(state_.color < 0 ? o.color : colors_[size_t(state_.color)] * o.color);
        state_.color = int(colors_.size()) - 1;
    }
    const size_t first = cmds.size();
    if (!state_.clip.empty()) content(o, saved.matrix);
    state_ = saved;
    if (cmds.size() == first) return;
    if (window >= 0) group(first, 1, Blend::Normal, window);
    if (o.alpha < 1 || o.blend != Blend::Normal || mask >= 0)
        group(first, std::min(o.alpha, 1.f), o.blend, mask);
}

// All that was recorded since first counts as one picture.
void Recorder::group(size_t first, float alpha, Blend blend, int mask) {
    const size_t n = cmds.size() - first;
    if (n == 0 || (alpha >= 1 && blend == Blend::Normal && mask < 0)) return;
    bool apart = n <= 32;  // what does not lie over each other needs no layer
    for (size_t i = first; apart && i < cmds.size(); ++i) {
        apart = cmds[i].op <= Cmd::Fill && (mask < 0 || cmds[i].mask < 0);
        for (size_t j = first; apart && j < i; ++j) apart = (cmds[i].box & cmds[j].box).empty();
    }
    const IRect room = mask >= 0 ? sources_[size_t(mask)].box : IRect{-1 << 20, -1 << 20, 1 << 20, 1 << 20};
    if (apart) {
        for (size_t i = first; i < cmds.size(); ++i) {
            Cmd& c = cmds[i];
            c.alpha *= alpha;
            if (blend != Blend::Normal) c.blend = blend;
            if (mask >= 0) c.mask = mask;
            c.box = c.box & room;
        }
        const auto hidden = [](const Cmd& c) { return c.box.empty(); };
        cmds.erase(std::remove_if(cmds.begin() + ptrdiff_t(first), cmds.end(), hidden), cmds.end());
        return;
    }
    Cmd push, pop;
    push.op = blend == Blend::Normal ? Cmd::Push : Cmd::PushAlone;
    push.box = extent(first) & room;
    if (push.box.empty()) return cmds.resize(first);
    for (size_t i = first; i < cmds.size(); ++i) cmds[i].box = cmds[i].box & push.box;
    pop.op = Cmd::Pop;
    pop.box = push.box;
    pop.alpha = alpha;
    pop.blend = blend;
    pop.mask = mask;
    cmds.insert(cmds.begin() + ptrdiff_t(first), push);
    cmds.push_back(pop);
}

// False if the mask shows nothing. An upright, solid rectangle only narrows the clip.
bool Recorder::masked(DisplayObject& o, int& mask) {
    const State saved = state_;
    const size_t first = cmds.size();
    const Ref<DisplayObject> keep = o.mask.get();
    o.mask = nullptr;  // it may hold o itself
    DisplayObject& m = *keep;
    const int others = std::exchange(m.masks_, 0);
    state_.color = -1;
    if (!m.parent_) {
        state_.matrix = state_.matrix * o.matrix();
        if (o.clipped) state_.matrix = state_.matrix * Matrix::shift(-o.scroll.x, -o.scroll.y);
    } else if (m.parent_ != o.parent_) {  // placed elsewhere: go through common ground
        const Matrix up = o.parent_ ? o.parent_->worldMatrix() : Matrix{};
        state_.matrix = state_.matrix * up.inverse() * m.parent_->worldMatrix();
    }
    // A mask counts even when it is not shown, and without its glow.
    const bool visible = std::exchange(m.visible, true);
    auto filters = std::exchange(m.filters, {});
    object(m);
    m.visible = visible;
    m.filters = std::move(filters);
    m.masks_ = others;
    o.mask = keep;
    state_ = saved;

    if (cmds.size() == first) return false;
    const Cmd c = cmds[first];
    if (cmds.size() == first + 1 && c.alpha >= 1 && c.mask < 0 && c.color < 0) {
        if (c.op == Cmd::Fill && c.fill >> 24 == 255) {
            cmds.pop_back();
            state_.clip = state_.clip & c.box;
            return true;
        }
        if (c.op == Cmd::Image) {
            cmds.pop_back();
            mask = c.source;
            sources_[size_t(mask)].box = c.box;
            return true;
        }
    }
    const Still& s = still(first);
    if (!s.picture) return false;
    mask = int(sources_.size());
    sources_.push_back(place(*s.picture, {0, 0, s.picture->width(), s.picture->height()},
                             Matrix::shift(float(s.x), float(s.y)), true, true));
    return true;
}

// ---- pictures of parts of the tree -------------------------------------------------------------

// Takes all that was recorded since first.
const Still& Recorder::still(size_t first) {
    finish(first);
    uint64_t key = 1;
    for (size_t i = first; i < cmds.size(); ++i) key = mix(key, cmds[i].hash);
    const Still& s = still(key, [&] {
        const IRect e = extent(first);
        if (e.empty()) return Still{};
        auto b = canvas(e.w(), e.h());
        if (b->width() < e.w() || b->height() < e.h()) return Still{};  // so large is no picture
        draw(*this, {b->edit(), b->stride(), e}, {e}, first);
        return Still{b, e.x0, e.y0};
    });
    cmds.resize(first);
    return s;
}
const Still& Recorder::still(const Matrix& m, IRect clip, const Fn<void()>& content) {
    const State saved = std::exchange(state_, {m, clip, -1});
    const size_t first = cmds.size();
    content();
    state_ = saved;
    return still(first);
}
const Still& Recorder::still(uint64_t key, const Fn<Still()>& make) {
    auto it = stills_.find(key);
    if (it == stills_.end()) {
        Still s = make();
        s.key = key;
        it = stills_.emplace(key, std::move(s)).first;
    }
    it->second.age = 0;
    return it->second;
}

// A shadow falls the same way however its object turns. In steps of five degrees, or each one would be a new
// picture.
static float turnedBack(float angle, const Matrix& turn) {
    const float way = angle * 0.01745329f;
    const Point p = turn.inverse() * Point{turn.tx + std::cos(way), turn.ty + std::sin(way)};
    return std::round(std::atan2(p.y, p.x) / 0.01745329f / 5) * 5;
}

// An upright object looks as without the filter, to the pixel. A turned one is drawn upright first, so that
// turning costs nothing. sx and sy: how large a pixel of the filter is on the target.
void Recorder::filtered(DisplayObject& o, float sx, float sy) {
    const Matrix m = state_.matrix;
    if (!(std::abs(m.a) + std::abs(m.b) + std::abs(m.c) + std::abs(m.d) < 1e4f)) return;
    const bool upright = m.b == 0 && m.c == 0;
    // What is blurred is drawn at a whole pixel and moved by the rest at the end. Nobody sees that, and it
    // need not be blurred again while it drifts.
    const auto blurs = [](const Filter& f) { return f.kind == Filter::Blur && f.blurX > 2 && f.blurY > 2; };
    const bool blurred = std::any_of(o.filters.begin(), o.filters.end(), blurs);
    float left = 0, top = 0;
    if (upright) {
        left = blurred ? m.tx : std::floor(m.tx);
        top = blurred ? m.ty : std::floor(m.ty);
    }
    const Matrix own = upright ? Matrix{m.a, 0, 0, m.d, m.tx - left, m.ty - top}
                               : Matrix::scale(std::hypot(m.a, m.b), std::hypot(m.c, m.d));
    const Matrix rest = upright ? Matrix::shift(left, top) : m * own.inverse();
    // Only what can be seen, in steps, so that moving on does not change it every frame.
    float reach = 2;
    for (const Filter& f : o.filters) reach += filterReach(f, sx, sy);
    const IRect c = state_.clip;
    const IRect seen = cover(rest.inverse() * Rect{float(c.x0) - reach, float(c.y0) - reach,
                                                   float(c.w()) + 2 * reach, float(c.h()) + 2 * reach});
    const IRect clip{seen.x0 & ~255, seen.y0 & ~255, (seen.x1 + 255) & ~255, (seen.y1 + 255) & ~255};

    const Still* s = &still(own, clip, [&] { o.paint(*this); });
    if (!s->picture) return;
    for (Filter f : o.filters) {
        if (f.kind == Filter::Shadow && !upright) f.angle = turnedBack(f.angle, rest);
        uint64_t key = mix(mix(s->key, uint64_t(f.kind)), uint64_t(f.quality));
        for (float v : {f.blurX, f.blurY, f.strength, f.distance, f.angle, sx, sy})
            key = mix(key, std::bit_cast<uint32_t>(v));
        if (f.kind == Filter::Colors)
            for (float v : f.matrix.m) key = mix(key, std::bit_cast<uint32_t>(v));
        const Still& before = *s;
        if (isShade(f)) {
            const Still& shade = still(key, [&] { return shadeOf(before, f, sx, sy); });
            key = mix(mix(key, f.color.argb), std::bit_cast<uint32_t>(f.alpha));
            s = &still(key, [&] { return applyShade(before, shade, f); });
        } else {
            s = &still(key, [&] { return applyFilter(before, f, sx, sy); });
        }
    }
    state_.matrix = rest;
    picture(*s->picture, Matrix::shift(float(s->x), float(s->y)), true, upright && !blurred);
    state_.matrix = m;
}

// ---- finishing ---------------------------------------------------------------------------------

void Recorder::finish(size_t first) {
    int open = -1;  // the innermost Push; each remembers the one around it until its Pop comes
    for (size_t i = first; i < cmds.size(); ++i) {
        Cmd& c = cmds[i];
        uint64_t h = mix(scatter(uint64_t(c.op) << 8 | uint64_t(c.blend)), c.box.x0, c.box.y0);
        h = mix(h, c.box.x1, c.box.y1);
        if (c.op == Cmd::Push || c.op == Cmd::PushAlone) {
            c.match = open;
            open = int(i);
        } else if (c.op == Cmd::Pop) {
            c.match = open;
            open = std::exchange(cmds[size_t(open)].match, int(i));
        }
        if (c.alpha != 1 || c.color >= 0) {
            ColorTransform t = c.color < 0 ? ColorTransform{} : colors_[size_t(c.color)];
            if (t.addA == 0)
                t.a *= c.alpha;
            else
                t = ColorTransform{1, 1, 1, c.alpha} * t;
            const Tint tint = Tint::from(t);
            if (c.op == Cmd::Fill) {
                px->tint(&c.fill, 1, tint);
                c.color = -1;
                c.alpha = 1;
            } else if (tint.kind) {
                c.tint = int(tints_.size());
                tints_.push_back(tint);
                h = mix(mix(mix(mix(h, tint.ma, tint.mr), tint.mg, tint.mb), tint.r, tint.g), tint.b, tint.a);
            }
        }
        h = mix(h, c.source >= 0 ? sources_[size_t(c.source)].hash : c.fill);
        if (c.mask >= 0) h = mix(h, sources_[size_t(c.mask)].hash);
        c.hash = h;
    }
}
IRect Recorder::extent(size_t first) const {
    IRect e;
    for (size_t i = first; i < cmds.size(); ++i) e = e | cmds[i].box;
    return e;
}

}  // namespace platform
