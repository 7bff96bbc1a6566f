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

struct Layer {
    std::vector<uint32_t> px;
    Surface below;  // the one to go back to
};
struct Scratch {  // one for each thread
    std::vector<uint32_t> a, b;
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

void Recorder::run(const Surface& to, IRect area, size_t start) const {
    static const Tint none;
    Scratch& sc = scratch;
    const size_t width = size_t(area.w()) + 16;
    if (sc.a.size() < width) {
        sc.a.resize(width);
        sc.b.resize(width);
    }
    uint32_t *const a = sc.a.data(), *const b = sc.b.data();
    size_t depth = 0;
    Surface t = to;

    size_t first = start;  // nothing under the last thing that hides the whole area counts
    for (size_t i = cmds.size(); i-- > start;) {
        const Cmd& c = cmds[i];
        if (c.op == Cmd::Pop) {
            i = size_t(c.match);
            continue;
        }
        if (!c.box.has(area) || c.blend != Blend::Normal || c.mask >= 0 || c.tint >= 0) continue;
        const Source* s = c.op == Cmd::Image ? &sources_[size_t(c.source)] : nullptr;
        if (s ? s->way == Source::Blit && s->trim && s->trim->opaque : c.fill >> 24 == 255) {
            first = i;
            break;
        }
    }

    for (size_t i = first; i < cmds.size(); ++i) {
        const Cmd& c = cmds[i];
        if (c.op <= Cmd::Fill && !c.box.meets(area)) continue;  // most of them, where little changed
        const IRect r = c.box & area & t.box;
        if (c.op == Cmd::Push || c.op == Cmd::PushAlone) {
            if (r.empty()) {
                i = size_t(c.match);
                continue;
            }
            if (sc.layers.size() <= depth) sc.layers.resize(depth + 1);
            Layer& l = sc.layers[depth++];
            const size_t w = size_t(r.w());
            l.px.resize(std::max(l.px.size(), w * size_t(r.h())));
            for (int y = r.y0; y < r.y1; ++y) {
                uint32_t* row = &l.px[size_t(y - r.y0) * w];
                if (c.op == Cmd::Push)
                    std::memcpy(row, t.at(r.x0, y), w * 4);
                else
                    std::memset(row, 0, w * 4);
            }
            l.below = t;
            t = {l.px.data(), r.w(), r};
            continue;
        }
        if (r.empty()) continue;
        const Source* mask = c.mask >= 0 ? &sources_[size_t(c.mask)] : nullptr;
        const Tint& tint = c.tint >= 0 ? tints_[size_t(c.tint)] : none;

        if (c.op == Cmd::Pop) {
            const Surface from = t;
            t = sc.layers[--depth].below;
            const bool alone = cmds[size_t(c.match)].op == Cmd::PushAlone;
            for (int y = r.y0; y < r.y1; ++y) {
                Span sp{r.x0, r.x1};
                const uint32_t* m = mask ? mask->fetch(y, sp, b) : nullptr;
                if (sp.empty()) continue;
                uint32_t *d = t.at(sp.x0, y), *p = from.at(sp.x0, y);
                if (alone)
                    compose(d, p, sp.x1 - sp.x0, tint, m, c.blend);
                else
                    px->fade(d, p, m, sp.x1 - sp.x0, tint.kind ? tint.ma : 256);
            }
            continue;
        }

        const bool plain = !mask && c.blend == Blend::Normal;
        if (c.op == Cmd::Fill) {
            for (int y = r.y0; y < r.y1; ++y) {
                if (plain) {
                    if (c.fill >> 24 == 255)
                        std::fill_n(t.at(r.x0, y), r.w(), c.fill);
                    else
                        px->overFill(t.at(r.x0, y), c.fill, r.w());
                    continue;
                }
                Span sp{r.x0, r.x1};
                const uint32_t* m = mask ? mask->fetch(y, sp, b) : nullptr;
                if (sp.empty()) continue;
                std::fill_n(a, sp.x1 - sp.x0, c.fill);
                compose(t.at(sp.x0, y), a, sp.x1 - sp.x0, none, m, c.blend);
            }
            continue;
        }

        const Source& s = sources_[size_t(c.source)];
        if (s.way == Source::Blit && s.trim && plain && !tint.kind) {
            px->blit(t.at(s.x0, r.y0), t.stride, s.px + ptrdiff_t(r.y0 - s.y0) * s.stride, s.stride,
                     &s.trim->rows[size_t(r.y0 - s.y0)], r.h(), r.x0 - s.x0, r.x1 - s.x0);
            continue;
        }
        const bool solid = plain && !tint.kind && s.trim && s.trim->opaque;
        // Never change the picture itself.
        const bool copied = s.way == Source::Blit &&
                            (mask || tint.kind > Tint::Alpha || (tint.kind && c.blend != Blend::Normal));
        for (int y = r.y0; y < r.y1; ++y) {
            Span sp{r.x0, r.x1}, in;
            uint32_t* p = const_cast<uint32_t*>(s.fetch(y, sp, a, &in));
            if (sp.empty()) continue;
            if (solid) {  // only the soft edges need blending
                if (in.empty()) in = {sp.x1, sp.x1};
                px->over(t.at(sp.x0, y), p, in.x0 - sp.x0);
                std::memcpy(t.at(in.x0, y), p + (in.x0 - sp.x0), size_t(in.x1 - in.x0) * 4);
                px->over(t.at(in.x1, y), p + (in.x1 - sp.x0), sp.x1 - in.x1);
                continue;
            }
            const uint32_t* m = nullptr;
            if (mask) {
                Span ms = sp;
                m = mask->fetch(y, ms, b);
                if (ms.empty()) continue;
                p += ms.x0 - sp.x0;
                sp = ms;
            }
            const int n = sp.x1 - sp.x0;
            if (copied) p = static_cast<uint32_t*>(std::memcpy(a, p, size_t(n) * 4));
            compose(t.at(sp.x0, y), p, n, tint, m, c.blend);
        }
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
