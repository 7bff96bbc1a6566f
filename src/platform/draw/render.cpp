#include "platform/draw/render.h"
#include <algorithm>
#include <cmath>
#include <cstring>

namespace platform {

void blitRows(const Surface& to, IRect area, const Bitmap& b, const RowTrim* t, int x, int y) {
    const IRect r = area & IRect{x, y, x + b.width(), y + b.height()};
    if (r.empty()) return;
    const uint32_t* s = b.pixels() + ptrdiff_t(r.y0 - y) * b.stride();
    uint32_t* d = to.at(x, r.y0);
    if (t)
        return px->blit(d, to.stride, s, b.stride(), &t->rows[size_t(r.y0 - y)], r.h(), r.x0 - x, r.x1 - x);
    for (int i = r.y0; i < r.y1; ++i, s += b.stride(), d += to.stride)
        px->over(d + (r.x0 - x), s + (r.x0 - x), r.w());
}

namespace {

struct Layer {  // a picture of its own that is laid over what is below in the end
    std::vector<uint32_t> px;
    Surface below;

    Surface begin(const Surface& on, IRect r, bool copies) {
        const size_t w = size_t(r.w());
        px.resize(std::max(px.size(), w * size_t(r.h())));
        for (int y = r.y0; y < r.y1; ++y) {
            uint32_t* row = &px[size_t(y - r.y0) * w];
            if (copies)
                std::memcpy(row, on.at(r.x0, y), w * 4);
            else
                std::memset(row, 0, w * 4);
        }
        below = on;
        return {px.data(), r.w(), r};
    }
};
struct Scratch {                      // one for each thread
    std::vector<uint32_t> row, mask;  // of what is drawn just now
    std::vector<Layer> layers;
};
thread_local Scratch scratch;

// n pixels of p, which it may change, onto d.
void compose(uint32_t* d, uint32_t* p, int n, const Tint& tint, const uint32_t* mask, Blend blend) {
    if (tint.kind == Tint::Alpha && !mask && blend == Blend::Normal) return px->overAlpha(d, p, n, tint.ma);
    if (tint.kind) px->tint(p, n, tint);
    if (mask) px->mask(p, mask, n);
    if (blend == Blend::Normal)
        px->over(d, p, n);
    else
        px->blend(blend, d, p, n);
}

}  // namespace

const Source* Recorder::maskOf(const Cmd& c) const {
    return c.mask >= 0 ? &sources_[size_t(c.mask)] : nullptr;
}
const Tint& Recorder::tintOf(const Cmd& c) const {
    static const Tint none;
    return c.tint >= 0 ? tints_[size_t(c.tint)] : none;
}

void Recorder::run(const Surface& to, IRect area, size_t first) const {
    Scratch& sc = scratch;
    const size_t width = size_t(area.w()) + 16;
    if (sc.row.size() < width) {
        sc.row.resize(width);
        sc.mask.resize(width);
    }
    size_t depth = 0;
    Surface on = to;
    for (size_t i = lowestSeen(area, first); i < cmds.size(); ++i) {
        const Cmd& c = cmds[i];
        if (c.op <= Cmd::Fill && !c.box.meets(area)) continue;  // most of them, where little changed
        const IRect r = c.box & area & on.box;
        if (r.empty()) {
            if (c.op == Cmd::Push || c.op == Cmd::PushAlone) i = size_t(c.match);
            continue;
        }
        switch (c.op) {
            case Cmd::Image:
                image(c, on, r);
                break;
            case Cmd::Fill:
                fill(c, on, r);
                break;
            case Cmd::Push:
            case Cmd::PushAlone:
                if (sc.layers.size() <= depth) sc.layers.resize(depth + 1);
                on = sc.layers[depth++].begin(on, r, c.op == Cmd::Push);
                break;
            case Cmd::Pop: {
                const Surface from = on;
                on = sc.layers[--depth].below;
                lay(c, from, on, r);
                break;
            }
        }
    }
}

// The last command that hides the whole area: nothing under it counts.
size_t Recorder::lowestSeen(IRect area, size_t first) const {
    for (size_t i = cmds.size(); i-- > first;) {
        const Cmd& c = cmds[i];
        if (c.op == Cmd::Pop) {
            i = size_t(c.match);
            continue;
        }
        if (!c.box.has(area) || c.blend != Blend::Normal || c.mask >= 0 || c.tint >= 0) continue;
        const Source* s = c.op == Cmd::Image ? &sources_[size_t(c.source)] : nullptr;
        if (s ? s->way == Source::Blit && s->trim && s->trim->opaque : c.fill >> 24 == 255) return i;
    }
    return first;
}

void Recorder::lay(const Cmd& pop, const Surface& layer, const Surface& to, IRect r) const {
    const Source* const mask = maskOf(pop);
    const Tint& tint = tintOf(pop);
    const bool alone = cmds[size_t(pop.match)].op == Cmd::PushAlone;
    for (int y = r.y0; y < r.y1; ++y) {
        Span sp{r.x0, r.x1};
        const uint32_t* m = mask ? mask->fetch(y, sp, scratch.mask.data()) : nullptr;
        if (sp.empty()) continue;
        uint32_t *d = to.at(sp.x0, y), *p = layer.at(sp.x0, y);
        if (alone)
            compose(d, p, sp.x1 - sp.x0, tint, m, pop.blend);
        else
            px->fade(d, p, m, sp.x1 - sp.x0, tint.kind ? tint.ma : 256);
    }
}

void Recorder::fill(const Cmd& c, const Surface& to, IRect r) const {
    static const Tint none;  // its colour has it already
    const Source* const mask = maskOf(c);
    const bool plain = !mask && c.blend == Blend::Normal;
    for (int y = r.y0; y < r.y1; ++y) {
        if (plain) {
            if (c.fill >> 24 == 255)
                std::fill_n(to.at(r.x0, y), r.w(), c.fill);
            else
                px->overFill(to.at(r.x0, y), c.fill, r.w());
            continue;
        }
        Span sp{r.x0, r.x1};
        const uint32_t* m = mask ? mask->fetch(y, sp, scratch.mask.data()) : nullptr;
        if (sp.empty()) continue;
        uint32_t* const row = scratch.row.data();
        std::fill_n(row, sp.x1 - sp.x0, c.fill);
        compose(to.at(sp.x0, y), row, sp.x1 - sp.x0, none, m, c.blend);
    }
}

void Recorder::image(const Cmd& c, const Surface& to, IRect r) const {
    const Source& s = sources_[size_t(c.source)];
    const Source* const mask = maskOf(c);
    const Tint& tint = tintOf(c);
    const bool plain = !mask && c.blend == Blend::Normal && !tint.kind;
    if (plain && s.way == Source::Blit && s.trim)
        return px->blit(to.at(s.x0, r.y0), to.stride, s.px + ptrdiff_t(r.y0 - s.y0) * s.stride, s.stride,
                        &s.trim->rows[size_t(r.y0 - s.y0)], r.h(), r.x0 - s.x0, r.x1 - s.x0);
    const bool solid = plain && s.trim && s.trim->opaque;
    // Never change the picture itself.
    const bool copied =
        s.way == Source::Blit && (mask || tint.kind > Tint::Alpha || (tint.kind && c.blend != Blend::Normal));
    uint32_t* const row = scratch.row.data();
    for (int y = r.y0; y < r.y1; ++y) {
        Span sp{r.x0, r.x1}, in;
        uint32_t* p = const_cast<uint32_t*>(s.fetch(y, sp, row, &in));
        if (sp.empty()) continue;
        if (solid) {  // only the soft edges need blending
            if (in.empty()) in = {sp.x1, sp.x1};
            px->over(to.at(sp.x0, y), p, in.x0 - sp.x0);
            std::memcpy(to.at(in.x0, y), p + (in.x0 - sp.x0), size_t(in.x1 - in.x0) * 4);
            px->over(to.at(in.x1, y), p + (in.x1 - sp.x0), sp.x1 - in.x1);
            continue;
        }
        const uint32_t* m = nullptr;
        if (mask) {
            Span ms = sp;
            m = mask->fetch(y, ms, scratch.mask.data());
            if (ms.empty()) continue;
            p += ms.x0 - sp.x0;
            sp = ms;
        }
        const int n = sp.x1 - sp.x0;
        if (copied) p = static_cast<uint32_t*>(std::memcpy(row, p, size_t(n) * 4));
        compose(to.at(sp.x0, y), p, n, tint, m, c.blend);
    }
}

void draw(const Recorder& list, const Surface& to, const std::vector<IRect>& areas, size_t first) {
    constexpr int band = 64;      // rows that stay in the cache while everything is drawn over them
    constexpr int few = 100'000;  // pixels that are drawn sooner than other threads wake up
    std::vector<IRect> jobs;
    int pixels = 0;
    for (const IRect& r : areas) {
        pixels += r.w() * r.h();
        for (int y = r.y0; y < r.y1; y += band) jobs.push_back({r.x0, y, r.x1, std::min(r.y1, y + band)});
    }
    const auto run = [&](int i) { list.run(to, jobs[size_t(i)], first); };
    if (pixels > few) return parallel(int(jobs.size()), run);
    for (int i = 0; i < int(jobs.size()); ++i) run(i);
}

}  // namespace platform
