#include "platform/draw/render.h"
#include <algorithm>
#include <cmath>
#include <cstring>
#include <unordered_map>

namespace platform {

static IRect cover(const Rect& r) {
    return {int(std::floor(r.x + 1e-3f)), int(std::floor(r.y + 1e-3f)), int(std::ceil(r.right() - 1e-3f)),
            int(std::ceil(r.bottom() - 1e-3f))};
}
static IRect nearest(const Rect& r) {
    return {int(std::floor(r.x + 0.5f)), int(std::floor(r.y + 0.5f)), int(std::floor(r.right() + 0.5f)),
            int(std::floor(r.bottom() + 0.5f))};
}

// ---- placing a picture -------------------------------------------------------------------------

Source place(const Bitmap& b, IRect area, const Matrix& m, bool smooth, bool snap) {
    Source s;
    s.px = b.pixels() + area.y0 * b.stride() + area.x0;
    s.stride = b.stride();
    s.w = area.w();
    s.h = area.h();
    s.content = b.content() * 0x9e3779b97f4a7c15u + uint64_t(area.x0) * 8191 + uint64_t(area.y0) * 131071;
    bool whole = area.w() == b.width() && area.h() == b.height();
    s.trim = whole ? b.trim() : nullptr;
    if (std::abs(m.a - 1) < 1e-4f && std::abs(m.d - 1) < 1e-4f && std::abs(m.b) < 1e-4f &&
        std::abs(m.c) < 1e-4f) {
        float ix = std::floor(m.tx), iy = std::floor(m.ty);
        int fx = int((m.tx - ix) * 256 + 0.5f), fy = int((m.ty - iy) * 256 + 0.5f);
        if (snap || !smooth || ((fx == 0 || fx == 256) && (fy == 0 || fy == 256))) {
            s.x0 = int(std::floor(m.tx + 0.5f));
            s.y0 = int(std::floor(m.ty + 0.5f));
            s.box = {s.x0, s.y0, s.x0 + s.w, s.y0 + s.h};
            return s;
        }
        s.way = Source::Shift;
        s.x0 = int(ix);
        s.y0 = int(iy);
        s.fx = 256 - fx;
        s.fy = 256 - fy;  // reads from x-1 and x
        s.box = {s.x0, s.y0, s.x0 + s.w + 1, s.y0 + s.h + 1};
        return s;
    }
    Matrix i = m.inverse();
    s.way = smooth ? Source::Sample : Source::Nearest;
    Rect r =
        m * Rect{smooth ? -0.5f : 0, smooth ? -0.5f : 0, s.w + (smooth ? 1.f : 0), s.h + (smooth ? 1.f : 0)};
    s.box = cover(r);
    s.x0 = s.box.x0;
    s.y0 = s.box.y0;
    double half = smooth ? 0.5 : 0;
    s.u0 = std::llround((double(i.a) * (s.x0 + 0.5) + double(i.c) * (s.y0 + 0.5) + i.tx - half) * 65536);
    s.v0 = std::llround((double(i.b) * (s.x0 + 0.5) + double(i.d) * (s.y0 + 0.5) + i.ty - half) * 65536);
    s.du = int32_t(std::lround(i.a * 65536.0));
    s.dv = int32_t(std::lround(i.b * 65536.0));
    s.duy = i.c * 65536.0;
    s.dvy = i.d * 65536.0;
    return s;
}

struct Span {
    int x0, x1;
    bool empty() const { return x0 >= x1; }
};

// Narrows k (counted from the source's x0) to where lo <= base + step k < hi, exactly.
static void narrow(Span& k, int64_t base, int32_t step, int64_t lo, int64_t hi) {
    if (step == 0) {
        if (base < lo || base >= hi) k.x1 = k.x0;
        return;
    }
    double inv = 1.0 / step;
    auto first = [&](int64_t edge) {  // smallest k from which base + step k is past the edge
        double q = double(edge - base) * inv;
        if (q < -1e6 || q > 1e6) return q < 0 ? -1000000 : 1000000;
        int64_t n = int64_t(std::ceil(q));
        auto past = [&](int64_t n) { return step > 0 ? base + step * n >= edge : base + step * n < edge; };
        while (!past(n)) ++n;
        while (past(n - 1)) --n;
        return int(n);
    };
    int a = first(step > 0 ? lo : hi), b = first(step > 0 ? hi : lo);
    if (a > k.x0) k.x0 = a;
    if (b < k.x1) k.x1 = b;
}

static uint32_t edgeSample(const Source& s, int64_t u, int64_t v) {  // taps outside count as clear
    int x = int(u >> 16), y = int(v >> 16);
    uint32_t fx = uint32_t(u >> 8 & 255), fy = uint32_t(v >> 8 & 255), out = 0;
    auto tap = [&](int x, int y) {
        return x < 0 || y < 0 || x >= s.w || y >= s.h ? 0u : s.px[y * s.stride + x];
    };
    uint32_t p[4] = {tap(x, y), tap(x + 1, y), tap(x, y + 1), tap(x + 1, y + 1)};
    for (int sh = 0; sh < 32; sh += 8) {
        uint32_t a = (p[0] >> sh & 255) * (256 - fx) + (p[1] >> sh & 255) * fx,
                 b = (p[2] >> sh & 255) * (256 - fx) + (p[3] >> sh & 255) * fx;
        out |= (a * (256 - fy) + b * fy + 32768) >> 16 << sh;
    }
    return out;
}

// The source's pixels in row y within sp. Narrows sp; the result points at sp.x0 (into buf, or into the
// picture itself). solid, if asked for, gets the part that came from inside the picture.
static const uint32_t* fetch(const Source& s, int y, Span& sp, uint32_t* buf, Span* solid = nullptr) {
    if (y < s.box.y0 || y >= s.box.y1) {
        sp.x1 = sp.x0;
        return buf;
    }
    sp.x0 = std::max(sp.x0, s.box.x0);
    sp.x1 = std::min(sp.x1, s.box.x1);
    if (s.way == Source::Blit) {
        int sy = y - s.y0;
        if (s.trim) {
            auto& r = s.trim->rows[size_t(sy)];
            sp.x0 = std::max(sp.x0, s.x0 + r.x0);
            sp.x1 = std::min(sp.x1, s.x0 + r.x1);
        }
        return s.px + sy * s.stride + (sp.x0 - s.x0);
    }
    if (sp.empty()) return buf;
    if (s.way == Source::Shift) {
        int sy = y - s.y0 - 1;  // taps at sy and sy + 1
        Span in{std::max(sp.x0, s.x0 + 1), std::min(sp.x1, s.x0 + s.w)};
        if (sy < 0 || sy + 1 >= s.h) in.x1 = in.x0 = sp.x1;
        if (in.empty()) in = {sp.x1, sp.x1};
        auto edge = [&](int a, int b) {
            for (int x = a; x < b; ++x)
                buf[x - sp.x0] = edgeSample(s, (int64_t(x - s.x0 - 1) << 16) + s.fx * 256,
                                            (int64_t(sy) << 16) + s.fy * 256);
        };
        edge(sp.x0, in.x0);
        if (!in.empty()) {
            const uint32_t* p = s.px + sy * s.stride + (in.x0 - s.x0 - 1);
            px->shift(buf + (in.x0 - sp.x0), in.x1 - in.x0, p, p + s.stride, s.fx, s.fy);
        }
        edge(in.x1, sp.x1);
        if (solid) *solid = in;
        return buf;
    }
    int64_t u = s.u0 + std::llround(s.duy * (y - s.y0)), v = s.v0 + std::llround(s.dvy * (y - s.y0));
    Span k{sp.x0 - s.x0, sp.x1 - s.x0};
    if (s.way == Source::Nearest) {
        narrow(k, u, s.du, 0, int64_t(s.w) << 16);
        narrow(k, v, s.dv, 0, int64_t(s.h) << 16);
        sp = {k.x0 + s.x0, k.x1 + s.x0};
        for (int i = k.x0; i < k.x1; ++i)
            buf[i - k.x0] =
                s.px[((v + int64_t(s.dv) * i) >> 16) * s.stride + ((u + int64_t(s.du) * i) >> 16)];
        if (solid) *solid = sp;
        return buf;
    }
    IRect t = s.trim ? s.trim->box : IRect{0, 0, s.w, s.h};
    narrow(k, u, s.du, int64_t(t.x0 - 1) * 65536, int64_t(t.x1) << 16);
    if (!k.empty()) narrow(k, v, s.dv, int64_t(t.y0 - 1) * 65536, int64_t(t.y1) << 16);
    if (k.empty()) {
        sp.x1 = sp.x0;
        return buf;
    }
    sp = {k.x0 + s.x0, k.x1 + s.x0};
    Span in = k;
    if (t.x0 < 1 || t.y0 < 1 || t.x1 >= s.w || t.y1 >= s.h) {  // else every tap is inside already
        narrow(in, u, s.du, 0, int64_t(s.w - 1) << 16);
        if (!in.empty()) narrow(in, v, s.dv, 0, int64_t(s.h - 1) << 16);
        if (in.empty()) in = {k.x1, k.x1};
    }
    for (int i = k.x0; i < in.x0; ++i)
        buf[i - k.x0] = edgeSample(s, u + int64_t(s.du) * i, v + int64_t(s.dv) * i);
    if (!in.empty())
        px->sample(buf + (in.x0 - k.x0), in.x1 - in.x0, s.px, s.stride, int32_t(u + int64_t(s.du) * in.x0),
                   int32_t(v + int64_t(s.dv) * in.x0), s.du, s.dv);
    for (int i = in.x1; i < k.x1; ++i)
        buf[i - k.x0] = edgeSample(s, u + int64_t(s.du) * i, v + int64_t(s.dv) * i);
    if (solid) *solid = {in.x0 + s.x0, in.x1 + s.x0};
    return buf;
}

void drawSource(const Source& s, const Surface& to) {
    const IRect r = s.box & to.box;
    std::vector<uint32_t> buffer(size_t(std::max(0, r.w())) + 16);
    for (int y = r.y0; y < r.y1; ++y) {
        Span sp{r.x0, r.x1};
        const uint32_t* p = fetch(s, y, sp, buffer.data());
        if (!sp.empty()) std::memcpy(to.at(sp.x0, y), p, size_t(sp.x1 - sp.x0) * 4);
    }
}

void blitRows(const Surface& to, IRect area, const Bitmap& b, const RowTrim* t, int x, int y) {
    IRect r = area & IRect{x, y, x + b.width(), y + b.height()};
    if (r.empty()) return;
    const uint32_t* s = b.pixels() + ptrdiff_t(r.y0 - y) * b.stride() - x;
    uint32_t* d = to.at(0, r.y0);
    for (int yy = r.y0; yy < r.y1; ++yy, s += b.stride(), d += to.stride) {
        int x0 = r.x0, x1 = r.x1;
        if (!t) {
            px->over(d + x0, s + x0, x1 - x0);
            continue;
        }
        auto& row = t->rows[size_t(yy - y)];
        x0 = std::max(x0, x + row.x0);
        x1 = std::min(x1, x + row.x1);
        if (x0 >= x1) continue;
        int o0 = std::clamp(x + row.o0, x0, x1), o1 = std::clamp(x + row.o1, o0, x1);
        if (o1 - o0 < 16) {
            px->over(d + x0, s + x0, x1 - x0);
            continue;
        }
        if (o0 > x0) px->over(d + x0, s + x0, o0 - x0);
        std::memcpy(d + o0, s + o0, size_t(o1 - o0) * 4);
        if (x1 > o1) px->over(d + o1, s + o1, x1 - o1);
    }
}

// ---- running the list --------------------------------------------------------------------------

namespace {
struct Layer {
    std::vector<uint32_t> px;
    Surface surface;
};
struct Scratch {
    std::vector<uint32_t> a, b;
    std::vector<Layer> layers;
};
thread_local Scratch scratch;
}  // namespace

static void compose(uint32_t* d, uint32_t* p, int n, const Tint& tint, const uint32_t* m, Blend blend) {
    if (tint.kind == Tint::Alpha && !m && blend == Blend::Normal) {
        px->overAlpha(d, p, n, tint.ma);
        return;
    }
    if (tint.kind) px->tint(p, n, tint);
    if (m) px->mask(p, m, n);
    if (blend == Blend::Normal)
        px->over(d, p, n);
    else
        px->blend(blend, d, p, n);
}

void Recorder::run(const Surface& to, IRect area) const {
    Scratch& sc = scratch;
    size_t width = size_t(area.w()) + 16;
    if (sc.a.size() < width) {
        sc.a.resize(width);
        sc.b.resize(width);
    }
    size_t depth = 0;
    Surface t = to;

    size_t first = 0;  // nothing under the last thing that hides the whole area counts
    for (size_t i = cmds.size(); i-- > 0;) {
        const Cmd& c = cmds[i];
        if (c.op == Cmd::Pop) {
            i = size_t(c.match);
            continue;
        }
        if (c.blend != Blend::Normal || c.mask >= 0 || c.tint.kind || (c.box & area) != area) continue;
        if (c.op == Cmd::Fill ? c.fill >> 24 == 255
                              : c.src.way == Source::Blit && c.src.trim && c.src.trim->opaque) {
            first = i;
            break;
        }
    }
    for (size_t i = first; i < cmds.size(); ++i) {
        const Cmd& c = cmds[i];
        IRect r = c.box & area & t.box;
        if (c.op == Cmd::Push) {
            if (r.empty()) {
                i = size_t(c.match);
                continue;
            }
            if (sc.layers.size() <= depth) sc.layers.resize(depth + 1);
            Layer& l = sc.layers[depth++];
            l.px.assign(size_t(r.w()) * size_t(r.h()), 0);
            l.surface = t;  // the one to go back to
            t = {l.px.data(), r.w(), r};
            continue;
        }
        if (c.op == Cmd::Pop) {
            Surface from = t;
            t = sc.layers[--depth].surface;
            r = from.box;
            for (int y = r.y0; y < r.y1; ++y) {
                Span sp{r.x0, r.x1};
                const uint32_t* m = nullptr;
                if (c.mask >= 0) {
                    m = fetch(masks[size_t(c.mask)], y, sp, sc.b.data());
                    if (sp.empty()) continue;
                }
                compose(t.at(sp.x0, y), from.at(sp.x0, y), sp.x1 - sp.x0, c.tint, m, c.blend);
            }
            continue;
        }
        if (r.empty()) continue;
        bool plain = c.mask < 0 && !c.tint.kind && c.blend == Blend::Normal;
        if (c.op == Cmd::Fill) {
            for (int y = r.y0; y < r.y1; ++y) {
                if (c.mask < 0 && c.blend == Blend::Normal) {
                    if (c.fill >> 24 == 255)
                        std::fill_n(t.at(r.x0, y), r.w(), c.fill);
                    else
                        px->overFill(t.at(r.x0, y), c.fill, r.w());
                    continue;
                }
                Span sp{r.x0, r.x1};
                const uint32_t* m = nullptr;
                if (c.mask >= 0) {
                    m = fetch(masks[size_t(c.mask)], y, sp, sc.b.data());
                    if (sp.empty()) continue;
                }
                std::fill_n(sc.a.data(), sp.x1 - sp.x0, c.fill);
                compose(t.at(sp.x0, y), sc.a.data(), sp.x1 - sp.x0, {}, m, c.blend);
            }
            continue;
        }
        const Source& s = c.src;
        if (s.way == Source::Blit && plain) {
            for (int y = r.y0; y < r.y1; ++y) {
                Span sp{r.x0, r.x1};
                const uint32_t* p = fetch(s, y, sp, nullptr);
                if (sp.empty()) continue;
                uint32_t* d = t.at(sp.x0, y);
                if (s.trim) {
                    auto& row = s.trim->rows[size_t(y - s.y0)];
                    int o0 = std::clamp(s.x0 + row.o0, sp.x0, sp.x1) - sp.x0,
                        o1 = std::clamp(s.x0 + row.o1, sp.x0, sp.x1) - sp.x0, n = sp.x1 - sp.x0;
                    if (o1 - o0 >= 16) {
                        if (o0) px->over(d, p, o0);
                        std::memcpy(d + o0, p + o0, size_t(o1 - o0) * 4);
                        if (n > o1) px->over(d + o1, p + o1, n - o1);
                        continue;
                    }
                }
                px->over(d, p, sp.x1 - sp.x0);
            }
            continue;
        }
        bool direct = plain && s.trim && s.trim->opaque;
        for (int y = r.y0; y < r.y1; ++y) {
            Span sp{r.x0, r.x1}, in{0, 0};
            uint32_t* p = const_cast<uint32_t*>(fetch(s, y, sp, sc.a.data(), &in));
            if (sp.empty()) continue;
            if (direct) {  // solid inside: only the soft edges need blending
                if (in.empty()) in = {sp.x1, sp.x1};
                px->over(t.at(sp.x0, y), p, in.x0 - sp.x0);
                std::memcpy(t.at(in.x0, y), p + (in.x0 - sp.x0), size_t(in.x1 - in.x0) * 4);
                px->over(t.at(in.x1, y), p + (in.x1 - sp.x0), sp.x1 - in.x1);
                continue;
            }
            const uint32_t* m = nullptr;
            if (c.mask >= 0) {
                Span ms = sp;
                m = fetch(masks[size_t(c.mask)], y, ms, sc.b.data());
                if (ms.empty()) continue;
                p += ms.x0 - sp.x0;
                sp = ms;
            }
            int n = sp.x1 - sp.x0;
            if (s.way == Source::Blit &&
                (m || c.tint.kind > Tint::Alpha || (c.tint.kind && c.blend != Blend::Normal))) {
                std::memcpy(sc.a.data(), p, size_t(n) * 4);
                p = sc.a.data();  // never change the picture itself
            }
            compose(t.at(sp.x0, y), p, n, c.tint, m, c.blend);
        }
    }
}

static uint64_t mix(uint64_t h, uint64_t v) {
    h = (h ^ v) * 0x9e3779b97f4a7c15u;
    return h ^ h >> 32;
}

// ---- recording ---------------------------------------------------------------------------------

void Recorder::reset(IRect view) {
    cmds.clear();
    masks.clear();
    owned_.clear();
    state_ = {};
    state_.clip = view;
}

void Recorder::part(const Bitmap& b, IRect area, const Matrix& local, bool smooth, bool snap) {
    Cmd c;
    Matrix m = state_.matrix * local;
    const Bitmap* from = &b;
    if (smooth && area.w() == b.width() &&
        area.h() == b.height())  // much smaller: from a halved copy, or it would flicker
        for (float size = std::sqrt(std::abs(m.a * m.d - m.b * m.c));
             size < 0.55f && from->width() > 8 && from->height() > 8; size *= 2) {
            const Bitmap& half = from->half();
            m = m * Matrix::scale(float(from->width()) / half.width(), float(from->height()) / half.height());
            from = &half;
        }
    c.src = place(*from, from == &b ? area : IRect{0, 0, from->width(), from->height()}, m, smooth, snap);
    c.box = c.src.box & state_.clip;
    if (c.box.empty()) return;
    if (state_.tinted) c.color = state_.color;
    cmds.push_back(c);
}
void Recorder::picture(const Bitmap& b, const Matrix& local, bool smooth, bool snap) {
    part(b, {0, 0, b.width(), b.height()}, local, smooth, snap);
}

// A turned rectangle is a picture of about as many pixels, for soft edges.
Source Recorder::patch(Rect r, Color col) {
    const Matrix& m = state_.matrix;
    const int w = std::clamp(int(r.w * std::hypot(m.a, m.b) + 0.5f), 1, 2048),
              h = std::clamp(int(r.h * std::hypot(m.c, m.d) + 0.5f), 1, 2048);
    if (patches_.size() > 64) patches_.clear();
    auto& b = patches_[uint64_t(col.argb) << 24 | uint64_t(w) << 12 | uint64_t(h)];
    if (!b) b = make<Bitmap>(w, h, col);
    Source s = place(*b, {0, 0, w, h}, m * Matrix{r.w / w, 0, 0, r.h / h, r.x, r.y}, true, false);
    keep(b);
    return s;
}

void Recorder::box(Rect r, Color col) {
    const Matrix& m = state_.matrix;
    Cmd c;
    if (m.b == 0 && m.c == 0) {
        c.op = Cmd::Fill;
        c.fill = premul(col);
        c.box = nearest(m * r) & state_.clip;
    } else {
        c.src = patch(r, col);
        c.box = c.src.box & state_.clip;
    }
    if (c.box.empty()) return;
    if (state_.tinted) c.color = state_.color;
    cmds.push_back(c);
}

void Recorder::tree(DisplayObject& o, const Matrix& m, const ColorTransform& c) {
    state_.matrix = m;
    state_.color = c;
    state_.tinted = !(c == ColorTransform{});
    if (o.filters.empty())
        o.paint(*this);
    else
        filtered(o);
}

void Recorder::object(DisplayObject& o) {
    if (!o.visible || o.alpha <= 0) return;
    State saved = state_;
    int mask = o.mask ? maskFor(o) : -1;
    if (mask == -2) return;  // the mask shows nothing
    state_.matrix = saved.matrix * o.matrix();
    int window = -1;
    if (o.clipped) {
        const Rect r{0, 0, o.scroll.w, o.scroll.h};
        if (state_.matrix.b == 0 && state_.matrix.c == 0)
            state_.clip = state_.clip & nearest(state_.matrix * r);
        else {  // turned: the window's own edges cut, not its bounding box
            state_.clip = state_.clip & cover(state_.matrix * r);
            masks.push_back(patch(r, 0xffffffff));
            window = int(masks.size()) - 1;
        }
        state_.matrix = state_.matrix * Matrix::shift(-o.scroll.x, -o.scroll.y);
    }
    if (!(o.color == ColorTransform{})) {
        state_.color = saved.color * o.color;
        state_.tinted = true;
    }
    size_t first = cmds.size();
    if (!state_.clip.empty()) {
        if (o.filters.empty())
            o.paint(*this);
        else
            filtered(o);
    }
    state_ = saved;
    if (window >= 0) group(first, 1, Blend::Normal, window);
    group(first, o.alpha, o.blend, mask);
}

void Recorder::group(size_t first, float alpha, Blend blend, int mask) {
    size_t n = cmds.size() - first;
    if (n == 0 || (alpha >= 1 && blend == Blend::Normal && mask < 0)) return;
    auto leaf = [](const Cmd& c) { return c.op <= Cmd::Fill; };
    Cmd& one = cmds[first];
    if (n == 1 && leaf(one) && (mask < 0 || one.mask < 0)) {
        one.alpha *= alpha;
        if (blend != Blend::Normal) one.blend = blend;
        if (mask >= 0) {
            one.mask = mask;
            one.box = one.box & masks[size_t(mask)].box;
        }
        return;
    }
    if (mask < 0 && blend == Blend::Normal) {  // a layer is only needed where parts lie over each other
        bool apart = true, effects = false;
        for (size_t i = first; i < cmds.size(); ++i) {
            if (!leaf(cmds[i])) {
                apart = false;
                break;
            }
            if (cmds[i].blend != Blend::Normal)
                effects = true;  // light effects keep acting on what lies behind
            if (apart && n <= 32)
                for (size_t j = first; j < i; ++j)
                    if (!(cmds[i].box & cmds[j].box).empty()) {
                        apart = false;
                        break;
                    }
        }
        if ((apart && n <= 32) || effects) {
            for (size_t i = first; i < cmds.size(); ++i) cmds[i].alpha *= alpha;
            return;
        }
    }
    Cmd push, pop;
    push.op = Cmd::Push;
    pop.op = Cmd::Pop;
    for (size_t i = first; i < cmds.size(); ++i) push.box = push.box | cmds[i].box;
    if (mask >= 0) push.box = push.box & masks[size_t(mask)].box;
    pop.box = push.box;
    pop.alpha = alpha;
    pop.blend = blend;
    pop.mask = mask;
    cmds.insert(cmds.begin() + ptrdiff_t(first), push);
    cmds.push_back(pop);
}

int Recorder::maskFor(DisplayObject& o) {
    DisplayObject& m = *o.mask;
    Recorder r(state_.clip);
    Matrix base = state_.matrix;
    if (m.parent_ && m.parent_ != o.parent_) {  // placed elsewhere: go through common ground
        Matrix up = o.parent_ ? o.parent_->worldMatrix() : Matrix{};
        base = base * up.inverse() * m.parent_->worldMatrix();
    }
    r.state_.matrix = base;
    bool was =
        std::exchange(m.visible, true);  // a mask counts even when it is not shown, and without its glow
    auto filters = std::exchange(m.filters, {});
    r.object(m);
    m.visible = was;
    m.filters = std::move(filters);
    if (r.cmds.empty()) return -2;
    if (r.cmds.size() == 1 && r.cmds[0].op == Cmd::Image && r.cmds[0].mask < 0 && r.cmds[0].alpha >= 1) {
        masks.push_back(r.cmds[0].src);
        masks.back().box = masks.back().box & r.cmds[0].box;
        for (auto& b : r.owned_) owned_.push_back(std::move(b));
        return int(masks.size()) - 1;
    }
    r.finish();
    IRect e = r.extent();
    auto b = make<Bitmap>(e.w(), e.h());
    r.run({b->edit(), b->stride(), e}, e);
    Source s = place(*b, {0, 0, e.w(), e.h()}, Matrix::shift(float(e.x0), float(e.y0)), true, true);
    s.content = r.hash();
    masks.push_back(s);
    keep(std::move(b));
    return int(masks.size()) - 1;
}

// The content is drawn upright into a bitmap, filtered, and kept until it changes; moving, turning and
// breathing cost nothing extra.
void Recorder::filtered(DisplayObject& o) {
    const Matrix& m = state_.matrix;
    float size = std::sqrt(std::abs(m.a * m.d - m.b * m.c)), scale = 1;
    while (scale < size * 0.75f && scale < 4) scale *= 2;  // sharp on dense screens, still reusable
    while (scale > size * 1.5f && scale > 0.25f) scale /= 2;
    Recorder r({-4096, -4096, 4096, 4096});
    r.state_.matrix = Matrix::scale(scale, scale);
    o.paint(r);
    if (r.cmds.empty()) return;
    r.finish();
    uint64_t key = r.hash();
    auto add = [&key](float v) {
        uint32_t w;
        std::memcpy(&w, &v, 4);
        key = mix(key, w);
    };
    for (const Filter& f : o.filters) {
        key = mix(key, uint64_t(f.kind) << 32 | f.color.argb);
        add(f.blur);
        add(f.strength);
        add(f.dx);
        add(f.dy);
        if (f.kind == Filter::MatrixKind)
            for (float v : f.matrix.m) add(v);
    }
    auto& c = o.filtered_;
    if (!c.picture || c.key != key) {
        IRect e = r.extent();
        auto b = make<Bitmap>(e.w(), e.h());
        r.run({b->edit(), b->stride(), e}, e);
        float ox = float(e.x0), oy = float(e.y0);
        for (const Filter& f : o.filters) {
            float gx = 0, gy = 0;
            b = applyFilter(*b, f, scale, gx, gy);
            ox -= gx;
            oy -= gy;
        }
        c = {key, b, ox / scale, oy / scale, scale};
    }
    picture(*c.picture, Matrix{1 / c.scale, 0, 0, 1 / c.scale, c.x, c.y}, true, false);
}

static uint64_t hashSource(uint64_t h, const Source& s) {
    h = mix(h, s.content);
    h = mix(h, uint64_t(uint32_t(s.x0)) << 32 | uint32_t(s.y0));
    if (s.way == Source::Blit) return h;
    h = mix(h, uint64_t(s.way) << 48 | uint64_t(s.fx) << 16 | uint64_t(s.fy));
    if (s.way == Source::Shift) return h;
    h = mix(h, uint64_t(s.u0));
    h = mix(h, uint64_t(s.v0));
    h = mix(h, uint64_t(uint32_t(s.du)) << 32 | uint32_t(s.dv));
    uint64_t a, b;
    std::memcpy(&a, &s.duy, 8);
    std::memcpy(&b, &s.dvy, 8);
    return mix(mix(h, a), b);
}

void Recorder::finish() {
    std::vector<size_t> open;
    for (size_t i = 0; i < cmds.size(); ++i) {
        Cmd& c = cmds[i];
        if (c.op == Cmd::Push) open.push_back(i);
        if (c.op == Cmd::Pop) {
            cmds[open.back()].match = int(i);
            c.match = int(open.back());
            open.pop_back();
        }
        bool tinted = c.alpha != 1 || !(c.color == ColorTransform{});
        if (tinted) {
            ColorTransform t = c.color;
            if (t.addA == 0)
                t.a *= c.alpha;
            else
                t = ColorTransform{1, 1, 1, c.alpha} * t;
            c.tint = Tint::from(t);
            if (c.op == Cmd::Fill) {
                px->tint(&c.fill, 1, c.tint);
                c.tint = {};
            }
        }
        uint64_t h = mix(uint64_t(c.op) << 8 | uint64_t(c.blend),
                         uint64_t(uint32_t(c.box.x0)) << 32 | uint32_t(c.box.y0));
        h = mix(h, uint64_t(uint32_t(c.box.x1)) << 32 | uint32_t(c.box.y1));
        if (c.op == Cmd::Fill) h = mix(h, c.fill);
        if (c.op == Cmd::Image) h = hashSource(h, c.src);
        if (c.tint.kind) {
            const Tint& t = c.tint;
            h = mix(h, uint64_t(t.ma) << 32 | uint32_t(t.mr));
            h = mix(h, uint64_t(t.mg) << 32 | uint32_t(t.mb));
            h = mix(h, uint64_t(t.r) << 32 | uint32_t(t.g));
            h = mix(h, uint64_t(t.b) << 32 | uint32_t(t.a));
        }
        if (c.mask >= 0) h = hashSource(h, masks[size_t(c.mask)]);
        c.hash = h;
    }
}
uint64_t Recorder::hash() const {
    uint64_t h = 1;
    for (auto& c : cmds) h = mix(h, c.hash);
    return h;
}
IRect Recorder::extent() const {
    IRect e;
    for (auto& c : cmds) e = e | c.box;
    return e;
}

}  // namespace platform
