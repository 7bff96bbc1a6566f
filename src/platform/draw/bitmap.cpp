#include "platform/draw/render.h"
#include <algorithm>
#include <atomic>
#include <cstdlib>
#include <cstring>
#include <new>
#include <utility>
#include "platform/base/clock.h"

namespace platform {

static std::atomic<uint64_t> contents{1};

// Pixels begin on a cache line. aligned_alloc() of glibc 2.36 does not find the room again that such a block
// has left: each frame's canvas would make the heap larger. So the line is found by hand within an ordinary
// block, whose own beginning is kept before the pixels.
static uint32_t* newPixels(size_t bytes) {
    constexpr uintptr_t line = 64;
    void* const block = std::malloc(bytes + line);
    if (!block) throw std::bad_alloc();
    void** const pixels = reinterpret_cast<void**>((uintptr_t(block) + line) & ~(line - 1));
    pixels[-1] = block;
    return reinterpret_cast<uint32_t*>(pixels);
}
static void freePixels(uint32_t* pixels) { std::free(reinterpret_cast<void**>(pixels)[-1]); }

int Bitmap::twice(int length) { return 2 * std::clamp(length, -(1 << 29), 1 << 29); }
Area Bitmap::twice(Area a) { return {twice(a.x), twice(a.y), twice(a.w), twice(a.h)}; }

Bitmap::Bitmap(int w, int h, Color fill)
    : w_(std::clamp(w, 1, longest)),
      h_(std::clamp(h, 1, std::min(longest, most / w_))),
      stride_((w_ + 15) & ~15),
      content_(++contents) {
    size_t n = size_t(stride_) * size_t(h_) + 16;
    px_ = newPixels(n * 4);
    if (fill.argb)
        std::fill_n(px_, n, premul(fill));
    else
        std::memset(px_, 0, n * 4);
}
Bitmap::Bitmap(const Bitmap& whole, IRect a)
    : w_(a.w()),
      h_(a.h()),
      stride_(whole.stride_),
      content_(++contents),
      whole_(&whole),
      place_(a.y0 * stride_ + a.x0) {}
Bitmap::Bitmap(Ref<Bitmap> finer)
    : w_((finer->w_ + 1) / 2),
      h_((finer->h_ + 1) / 2),
      stride_((w_ + 15) & ~15),
      content_(++contents),
      finer_(std::move(finer)) {}
Bitmap::~Bitmap() {
    if (!whole_ && px_) freePixels(px_);
    delete trim_;
}

const uint32_t* Bitmap::findPixels() const {
    if (whole_) {
        px_ = const_cast<uint32_t*>(whole_->pixels()) + place_;
    } else {
        finer_->half();
        const Ref<Bitmap> half = std::exchange(finer_->half_, nullptr);
        finer_->halfOf_ = 0;
        std::swap(px_, half->px_);
    }
    return px_;
}
uint32_t* Bitmap::change() {
    pixels();
    content_ = ++contents;
    return px_;
}
uint32_t* Bitmap::edit() {
    pixels();
    finer_ = nullptr;
    makeFiner_ = nullptr;
    return change();
}
Color Bitmap::pixel(int x, int y) const {
    return x < 0 || y < 0 || x >= w_ || y >= h_ ? Color(0) : platform::straight(pixels()[y * stride_ + x]);
}
Ref<Bitmap> Bitmap::clone() const { return clone(box()); }
Ref<Bitmap> Bitmap::clone(Area part) const {
    const Bitmap* const from = finer();
    const Ref<Bitmap> large = from ? from->clone(twice(part)) : nullptr;
    if (large && isMerelyHalf()) return halfOf(large);
    auto b = make<Bitmap>(part.w, part.h);
    b->set(*this, part, 0, 0);
    b->finer_ = large;
    return b;
}
Ref<const Bitmap> Bitmap::part(Area area) const {
    const IRect a = IRect(area) & box();
    if (a.empty()) return make<Bitmap>(1, 1);
    return Ref<const Bitmap>::adopt(new Bitmap(*this, a));
}
uint64_t Bitmap::content() const { return whole_ ? mix(scatter(whole_->content()), content_) : content_; }

// ---- the finer one -----------------------------------------------------------------------------

void Bitmap::setFiner(Fn<Ref<Bitmap>()> make) {
    pixels();
    finer_ = nullptr;
    makeFiner_ = std::move(make);
}
void Bitmap::dropFiner() const {
    pixels();
    finer_ = nullptr;
    if (whole_) whole_->forgetFiner();
}
Bitmap* Bitmap::findFiner() const {
    if (makeFiner_ && !finer_) finer_ = makeFiner_();
    if (!finer_) makeFiner_ = nullptr;
    if (!whole_) return finer_.get();
    const Bitmap* const from = whole_->finer();
    if (!from) return nullptr;
    if (!finer_ || finer_->whole_ != from) {
        const IRect area =
            IRect(twice(Area{place_ % stride_, place_ / stride_, w_, h_})) & IRect(from->box());
        finer_ = Ref<Bitmap>::adopt(new Bitmap(*from, area));
    }
    return finer_.get();
}
Ref<const Bitmap> Bitmap::doubled() const {
    if (const Bitmap* b = findFiner()) return b;
    if (whole_) {
        whole_->doubled();
        return findFiner();
    }
    const auto b = make<Bitmap>(2 * w_, 2 * h_);
    b->draw(*this, {.matrix = Matrix::scale(2, 2)});
    finer_ = b;
    return b;
}
// The finer one, if it can be changed alike; else there is none from now on.
Bitmap* Bitmap::changedToo() {
    Bitmap* const finer = finerOnes ? findFiner() : nullptr;
    makeFiner_ = nullptr;
    if (!finer) edit();
    return finer;
}
Ref<Bitmap> Bitmap::halfOf(Ref<Bitmap> finer) { return Ref<Bitmap>::adopt(new Bitmap(std::move(finer))); }
void Bitmap::refine() {
    if (finerOnes) doubled();
}

// ---- changing it -------------------------------------------------------------------------------

void Bitmap::clear(Color c) { fill(box(), c); }
void Bitmap::fill(Area area, Color c) {
    if (Bitmap* b = changedToo()) b->fill(twice(area), c);
    IRect a = IRect(area) & box();
    uint32_t *p = change(), v = premul(c);
    for (int y = a.y0; y < a.y1; ++y) std::fill_n(p + y * stride_ + a.x0, std::max(0, a.w()), v);
}
// What is left of an area of one picture that is put at x, y of another, once it is cut by both: a pixel of
// the target comes from dx, dy further on.
struct Meeting {
    IRect to;
    int dx = 0, dy = 0;
    Meeting(const Bitmap& from, Area a, int x, int y, const Bitmap& on) {
        const auto meet = [](int64_t at, int64_t length, int64_t size, int64_t put, int64_t room, int& begin,
                             int& end, int& further) {
            const int64_t d = at - put, first = std::max({put, -d, int64_t(0)}),
                          last = std::min({put + length, size - d, room});
            if (first >= last) return;
            begin = int(first);
            end = int(last);
            further = int(d);
        };
        meet(a.x, a.w, from.width(), x, on.width(), to.x0, to.x1, dx);
        meet(a.y, a.h, from.height(), y, on.height(), to.y0, to.y1, dy);
    }
};
void Bitmap::set(const Bitmap& from, Area area, int x, int y) {
    if (Bitmap* b = changedToo()) b->set(*from.doubled(), twice(area), twice(x), twice(y));
    const Meeting m(from, area, x, y, *this);
    uint32_t* p = change();
    const bool up = &from == this && m.dy < 0;  // from the last row on, or it would copy what it has copied
    for (int i = 0; i < m.to.h() && m.to.w() > 0; ++i) {
        const int yy = up ? m.to.y1 - 1 - i : m.to.y0 + i;
        std::memmove(p + yy * stride_ + m.to.x0, from.pixels() + (yy + m.dy) * from.stride_ + m.to.x0 + m.dx,
                     size_t(m.to.w()) * 4);
    }
}
static bool touches(const Bitmap& b, int x, int y, const IRect& area) {
    return x < area.x1 && y < area.y1 && x > area.x0 - b.width() && y > area.y0 - b.height();
}
void Bitmap::put(const Bitmap& from, int x, int y) {
    if (Bitmap* b = changedToo()) b->put(*from.doubled(), twice(x), twice(y));
    if (touches(from, x, y, box())) blitRows({change(), stride_, box()}, box(), from, from.trim(), x, y);
}
void Bitmap::put(const Bitmap& from, Area area, int x, int y) {
    if (Bitmap* b = changedToo()) b->put(*from.doubled(), twice(area), twice(x), twice(y));
    const Meeting m(from, area, x, y, *this);
    uint32_t* p = change();
    for (int yy = m.to.y0; yy < m.to.y1; ++yy)
        px->over(p + yy * stride_ + m.to.x0, from.pixels() + (yy + m.dy) * from.stride_ + m.to.x0 + m.dx,
                 std::max(0, m.to.w()));
}
void Bitmap::tile(const Bitmap& from, bool blend) {
    for (int y = 0; y < h_; y += from.h_)
        for (int x = 0; x < w_; x += from.w_)
            if (blend)
                put(from, from.box(), x, y);
            else
                set(from, from.box(), x, y);
}
void Bitmap::draw(const Bitmap& from, const DrawOptions& o) {
    auto p = make<Picture>(Ref<const Bitmap>(&from));
    p->smooth = o.smooth;
    p->snap = false;
    draw(*p, o);
}
void Bitmap::draw(DisplayObject& tree, const DrawOptions& o) {
    if (Bitmap* b = changedToo()) {
        DrawOptions larger = o;
        larger.matrix = Matrix::scale(2, 2) * o.matrix;
        const Rect clip = o.clip ? Matrix::scale(2, 2) * *o.clip : Rect{};
        if (o.clip) larger.clip = &clip;
        b->draw(tree, larger);
    }
    IRect view = box();
    if (o.clip) view = view & nearest(*o.clip);
    if (view.empty()) return;
    Recorder r(view);
    r.tree(tree, o.matrix, o.color, o.blend);
    r.finish();
    r.run({change(), stride_, box()}, view);
}
void Bitmap::filter(const Filter& f) {
    auto p = make<Picture>(clone());
    p->filters = {f};
    clear();
    draw(*p);
}
void Bitmap::nineSlice(const Bitmap& from, int row, int column, Area to) {
    if (Bitmap* b = changedToo()) b->nineSlice(*from.doubled(), 2 * row, 2 * column, twice(to));
    row = std::clamp(row, 0, from.h_ - 1);
    column = std::clamp(column, 0, from.w_ - 1);
    const int right = from.w_ - column - 1, below = from.h_ - row - 1;
    const int w = std::clamp(to.w, from.w_, 1 << 20), h = std::clamp(to.h, from.h_, 1 << 20);
    const IRect seen = IRect(Area{to.x, to.y, w, h}) & box();
    uint32_t* p = change();
    std::vector<uint32_t> line(size_t(w), 0u);
    for (int y = seen.y0, made = -1; y < seen.y1 && seen.w() > 0; ++y) {
        const int down = y - to.y, source = down < row ? down : down < h - below ? row : down - h + from.h_;
        if (made != source) {
            const uint32_t* s = from.pixels() + source * from.stride_;
            std::copy_n(s, column, line.begin());
            std::fill(line.begin() + column, line.end() - right, s[column]);
            std::copy_n(s + column + 1, right, line.end() - right);
            made = source;
        }
        px->over(p + y * stride_ + seen.x0, &line[size_t(seen.x0 - to.x)], seen.w());
    }
}

void Bitmap::colorTransform(Area where, const ColorTransform& c) {
    if (Bitmap* b = changedToo()) b->colorTransform(twice(where), c);
    const IRect area = IRect(where) & box();
    const Tint t = Tint::from(c);
    uint32_t* p = change();
    if (t.kind)
        for (int y = area.y0; y < area.y1; ++y)
            platform::px->tint(p + y * stride_ + area.x0, std::max(0, area.w()), t);
}
void Bitmap::setAlpha(const Bitmap& from, Area area, int x, int y) {
    if (Bitmap* b = changedToo()) b->setAlpha(*from.doubled(), twice(area), twice(x), twice(y));
    const Meeting m(from, area, x, y, *this);
    uint32_t* p = change();
    for (int yy = m.to.y0; yy < m.to.y1; ++yy)
        for (int xx = m.to.x0; xx < m.to.x1; ++xx) {
            uint32_t& q = p[yy * stride_ + xx];
            const uint32_t alpha = from.pixels()[(yy + m.dy) * from.stride_ + xx + m.dx] >> 24;
            q = premul((platform::straight(q).argb & 0xffffff) | alpha << 24);
        }
}
void Bitmap::flip(Flip way, int cw, int ch) {
    if (Bitmap* b = changedToo()) b->flip(way, twice(cw), twice(ch));
    cw = cw > 0 ? std::min(cw, w_) : w_;
    ch = ch > 0 ? std::min(ch, h_) : h_;
    uint32_t* p = change();
    for (int y0 = 0; y0 + ch <= h_; y0 += ch)
        for (int x0 = 0; x0 + cw <= w_; x0 += cw)
            if (way == Flip::LeftRight)
                for (int y = y0; y < y0 + ch; ++y)
                    std::reverse(p + y * stride_ + x0, p + y * stride_ + x0 + cw);
            else
                for (int y = 0; y < ch / 2; ++y)
                    std::swap_ranges(p + (y0 + y) * stride_ + x0, p + (y0 + y) * stride_ + x0 + cw,
                                     p + (y0 + ch - 1 - y) * stride_ + x0);
}
void Bitmap::dissolve(uint32_t seed, float from, float to) {
    if (Bitmap* b = changedToo()) b->dissolve(seed, from, to);
    const uint32_t n = uint32_t(w_) * uint32_t(h_);
    int half = 1;
    while (1u << 2 * half < n) ++half;
    const uint32_t mask = (1u << half) - 1;
    auto place =
        [&](uint32_t i) {  // a shuffle without a table: each number has one place, each place one number
            do {
                uint32_t l = i >> half, r = i & mask;
                for (uint32_t round = 1; round < 5; ++round) {
                    uint32_t f = (r + seed * round) * 0x9e3779b1u;
                    f = (f ^ f >> 15) * 0x85ebca6bu;
                    l = std::exchange(r, l ^ (f >> 13 & mask));
                }
                i = l << half | r;
            } while (i >= n);
            return i;
        };
    uint32_t* p = change();
    const auto at = [n](float f) { return uint32_t(double(std::clamp(f, 0.f, 1.f)) * n + 0.5); };
    for (uint32_t i = at(from), e = at(to); i < e; ++i) {
        const uint32_t k = place(i);
        p[k / uint32_t(w_) * uint32_t(stride_) + k % uint32_t(w_)] = 0;
    }
}

Point Bitmap::solidPixel() const {
    const auto solid = [this](int x, int y) { return pixels()[y * stride_ + x] >> 24 == 255; };
    for (int tries = 0; tries < 64; ++tries) {
        const int x = dice().whole(0, w_ - 1), y = dice().whole(0, h_ - 1);
        if (solid(x, y)) return {float(x), float(y)};
    }
    std::vector<Point> all;  // there are few, if any
    for (int y = 0; y < h_; ++y)
        for (int x = 0; x < w_; ++x)
            if (solid(x, y)) all.push_back({float(x), float(y)});
    return all.empty() ? Point{float(w_ / 2), float(h_ / 2)} : all[dice().next() % all.size()];
}

const RowTrim* Bitmap::trim(bool now) const {
    const uint64_t content = this->content();
    if (trimOf_ == content) return trim_;
    if (!now && std::exchange(seen_, content) != content) return nullptr;
    if (!trim_) trim_ = new RowTrim;
    RowTrim& t = *trim_;
    t.rows.assign(size_t(h_), {});
    t.box = {w_, h_, 0, 0};
    t.opaque = true;
    for (int y = 0; y < h_; ++y) {
        const uint32_t* p = pixels() + y * stride_;
        auto& r = t.rows[size_t(y)];
        int a = 0, b = w_;
        while (a < b && !p[a]) ++a;
        while (b > a && !p[b - 1]) --b;
        r.x0 = int16_t(a);
        r.x1 = int16_t(b);
        int best = 0, from = a;
        for (int i = a; i <= b; ++i)
            if (i == b || p[i] >> 24 != 255) {
                if (i - from > best) {
                    best = i - from;
                    r.o0 = int16_t(from);
                    r.o1 = int16_t(i);
                }
                from = i + 1;
            }
        if (best < w_) t.opaque = false;
        if (a < b) t.box = {std::min(t.box.x0, a), std::min(t.box.y0, y), std::max(t.box.x1, b), y + 1};
    }
    if (t.box.x1 <= t.box.x0) t.box = {0, 0, 0, 0};
    trimOf_ = content;
    return trim_;
}

const Bitmap& Bitmap::half() const {
    if (halfOf_ == content()) return *half_;
    int w = (w_ + 1) / 2, h = (h_ + 1) / 2;
    if (!half_ || half_->w_ != w || half_->h_ != h) half_ = make<Bitmap>(w, h);
    const uint32_t* const from = pixels();
    uint32_t* d = half_->edit();
    for (int y = 0; y < h; ++y)
        for (int x = 0; x < w; ++x) {
            int x1 = std::min(2 * x + 1, w_ - 1), y0 = 2 * y * stride_,
                y1 = std::min(2 * y + 1, h_ - 1) * stride_;
            uint32_t p[4] = {from[y0 + 2 * x], from[y0 + x1], from[y1 + 2 * x], from[y1 + x1]}, lo = 0x20002,
                     hi = 0x20002;
            for (uint32_t c : p) {
                lo += c & 0xff00ff;
                hi += c >> 8 & 0xff00ff;
            }
            d[y * half_->stride_ + x] = (lo >> 2 & 0xff00ff) | (hi >> 2 & 0xff00ff) << 8;
        }
    halfOf_ = content();
    return *half_;
}

}  // namespace platform
