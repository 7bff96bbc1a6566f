/*
 * Turns the finished command list of a Recorder into pixels. draw() cuts the areas into bands and
 * calls run() for each, on several threads if there is much to do; the threads share the list
 * without changing it and have their own rows and layers in scratch. run() starts at the last
 * command that hides the whole band, draws fills and pictures on the current surface, and changes
 * to another surface at a Push and back at its Pop. It counts on match and tint, so finish() must
 * have gone over the list first.
 */
#include "platform/draw/render.h"
#include <algorithm>
#include <cmath>
#include <cstring>

namespace platform {

void blitRows(const Surface& to, IRect area, const Bitmap& from, const RowTrim* trim, int x, int y) {
    const IRect seen = area & IRect{x, y, x + from.width(), y + from.height()};
    if (seen.empty()) return;
    const uint32_t* source = from.pixels() + ptrdiff_t(seen.y0 - y) * from.stride();
    // Stands at column 0 of the picture, which may lie left of the area; just the columns from
    // seen.x0 to seen.x1 are drawn.
    uint32_t* target = to.at(x, seen.y0);
    if (trim)
        return px->blit(target, to.stride, source, from.stride(), &trim->rows[size_t(seen.y0 - y)], seen.h(),
                        seen.x0 - x, seen.x1 - x);
    for (int i = seen.y0; i < seen.y1; ++i, source += from.stride(), target += to.stride)
        px->over(target + (seen.x0 - x), source + (seen.x0 - x), seen.w());
}

namespace {

struct Layer {  // a picture of its own that is laid over what is below in the end
    std::vector<uint32_t> px;
    Surface below;

    Surface begin(const Surface& on, IRect area, bool copies) {
        const size_t width = size_t(area.w());
        // The buffer grows and is used again, so its old pixels have to be overwritten below, one
        // way or the other. The surface that is returned keeps the target's coordinates through
        // its box.
        px.resize(std::max(px.size(), width * size_t(area.h())));
        for (int y = area.y0; y < area.y1; ++y) {
            uint32_t* row = &px[size_t(y - area.y0) * width];
            if (copies)
                std::memcpy(row, on.at(area.x0, y), width * 4);
            else
                std::memset(row, 0, width * 4);
        }
        below = on;
        return {px.data(), area.w(), area};
    }
};
struct Scratch {                      // one for each thread
    std::vector<uint32_t> row, mask;  // of what is drawn just now
    std::vector<Layer> layers;
};
thread_local Scratch scratch;

// Draws some pixels, which it may change, over others.
void compose(uint32_t* to, uint32_t* pixels, int count, const Tint& tint, const uint32_t* mask, Blend blend) {
    // The one tinted case that leaves pixels as they were, and image() counts on that to spare a
    // copy. Otherwise the tint comes before the mask, since colour that is added must be masked
    // too.
    if (tint.kind == Tint::Alpha && !mask && blend == Blend::Normal)
        return px->overAlpha(to, pixels, count, tint.ma);
    if (tint.kind) px->tint(pixels, count, tint);
    if (mask) px->mask(pixels, mask, count);
    if (blend == Blend::Normal)
        px->over(to, pixels, count);
    else
        px->blend(blend, to, pixels, count);
}

}  // namespace

const Source* Recorder::maskOf(const DrawCommand& command) const {
    return command.mask >= 0 ? &sources_[size_t(command.mask)] : nullptr;
}
const Tint& Recorder::tintOf(const DrawCommand& command) const {
    static const Tint none;
    return command.tint >= 0 ? tints_[size_t(command.tint)] : none;
}

void Recorder::run(const Surface& to, IRect area, size_t first) const {
    Scratch& own = scratch;
    const size_t width = size_t(area.w()) + 16;
    if (own.row.size() < width) {
        own.row.resize(width);
        own.mask.resize(width);
    }
    size_t depth = 0;
    Surface on = to;
    for (size_t i = lowestSeen(area, first); i < commands.size(); ++i) {
        const DrawCommand& command = commands[i];
        // Most of them, where little has changed.
        if (command.op <= DrawCommand::Fill && !command.box.meets(area)) continue;
        const IRect seen = command.box & area & on.box;
        if (seen.empty()) {
            // Jumps over its Pop as well, as no layer was begun. Both have the same box, so a
            // layer that was begun is also closed.
            if (command.op == DrawCommand::Push || command.op == DrawCommand::PushAlone)
                i = size_t(command.match);
            continue;
        }
        switch (command.op) {
            case DrawCommand::Image:
                image(command, on, seen);
                break;
            case DrawCommand::Fill:
                fill(command, on, seen);
                break;
            case DrawCommand::Push:
            case DrawCommand::PushAlone:
                // on may point into the pixels of an earlier layer, so growing the list must move
                // the layers, not copy them.
                if (own.layers.size() <= depth) own.layers.resize(depth + 1);
                on = own.layers[depth].begin(on, seen, command.op == DrawCommand::Push);
                ++depth;
                break;
            case DrawCommand::Pop: {
                const Surface from = on;
                --depth;
                on = own.layers[depth].below;
                lay(command, from, on, seen);
                break;
            }
        }
    }
}

// The last command that hides the whole area: nothing under it counts.
size_t Recorder::lowestSeen(IRect area, size_t first) const {
    for (size_t i = commands.size(); i-- > first;) {
        const DrawCommand& command = commands[i];
        // Passes over the whole group: what is in it lands on a layer and can't hide the band by
        // itself.
        if (command.op == DrawCommand::Pop) {
            i = size_t(command.match);
            continue;
        }
        // An alpha below 1 is caught here too, as finish() has put it into the tint or the fill.
        if (!command.box.has(area) || command.blend != Blend::Normal || command.mask >= 0 ||
            command.tint >= 0)
            continue;
        const Source* source = command.op == DrawCommand::Image ? &sources_[size_t(command.source)] : nullptr;
        const bool opaque = source ? source->way == Source::Blit && source->trim && source->trim->opaque
                                   : command.fill >> 24 == 255;
        if (opaque) return i;
    }
    return first;
}

void Recorder::lay(const DrawCommand& pop, const Surface& layer, const Surface& to, IRect area) const {
    const Source* const mask = maskOf(pop);
    const Tint& tint = tintOf(pop);
    const bool alone = commands[size_t(pop.match)].op == DrawCommand::PushAlone;
    for (int y = area.y0; y < area.y1; ++y) {
        Span span{area.x0, area.x1};
        // fetch() narrows span to what the mask has in this row, and shown then stands at the new
        // span.x0.
        const uint32_t* shown = mask ? mask->fetch(y, span, scratch.mask.data()) : nullptr;
        if (span.empty()) continue;
        uint32_t *below = to.at(span.x0, y), *above = layer.at(span.x0, y);
        // Without PushAlone the layer began as a copy of what is below, and laying it over would
        // count that twice. With an alpha of 0.5, ma is 128 and below goes halfway towards the
        // layer.
        if (alone)
            compose(below, above, span.x1 - span.x0, tint, shown, pop.blend);
        else
            px->fade(below, above, shown, span.x1 - span.x0, tint.kind ? tint.ma : 256);
    }
}

void Recorder::fill(const DrawCommand& command, const Surface& to, IRect area) const {
    static const Tint none;  // the colour has been tinted already
    const Source* const mask = maskOf(command);
    const bool plain = !mask && command.blend == Blend::Normal;
    for (int y = area.y0; y < area.y1; ++y) {
        if (plain) {
            if (command.fill >> 24 == 255)
                std::fill_n(to.at(area.x0, y), area.w(), command.fill);
            else
                px->overFill(to.at(area.x0, y), command.fill, area.w());
            continue;
        }
        Span span{area.x0, area.x1};
        const uint32_t* shown = mask ? mask->fetch(y, span, scratch.mask.data()) : nullptr;
        if (span.empty()) continue;
        uint32_t* const row = scratch.row.data();
        // Filled anew for each row, since compose() may change it.
        std::fill_n(row, span.x1 - span.x0, command.fill);
        compose(to.at(span.x0, y), row, span.x1 - span.x0, none, shown, command.blend);
    }
}

void Recorder::image(const DrawCommand& command, const Surface& to, IRect area) const {
    const Source& source = sources_[size_t(command.source)];
    const Source* const mask = maskOf(command);
    const Tint& tint = tintOf(command);
    const bool plain = !mask && command.blend == Blend::Normal && !tint.kind;
    // The kernel does all the rows itself. Its pointers stand at the picture's first column, hence
    // the columns relative to source.x0.
    if (plain && source.way == Source::Blit && source.trim)
        return px->blit(to.at(source.x0, area.y0), to.stride,
                        source.px + ptrdiff_t(area.y0 - source.y0) * source.stride, source.stride,
                        &source.trim->rows[size_t(area.y0 - source.y0)], area.h(), area.x0 - source.x0,
                        area.x1 - source.x0);
    // Plain blits with a trim have returned above, so this is for the other ways to fetch.
    const bool solid = plain && source.trim && source.trim->opaque;
    // A copy for compose(), which would change the picture itself.
    const bool copied = source.way == Source::Blit &&
                        (mask || tint.kind > Tint::Alpha || (tint.kind && command.blend != Blend::Normal));
    uint32_t* const row = scratch.row.data();
    for (int y = area.y0; y < area.y1; ++y) {
        Span span{area.x0, area.x1}, solidPart;
        // copied covers the blits that compose() would change, so dropping the const does not let
        // it write into a picture.
        uint32_t* pixels = const_cast<uint32_t*>(source.fetch(y, span, row, &solidPart));
        if (span.empty()) continue;
        if (solid) {  // only the soft edges need blending
            // With no solid part, an empty one at the end makes the first over() do the whole
            // span. With span 10..50 and a solid 12..48, 2 pixels are blended, 36 copied and 2
            // blended.
            if (solidPart.empty()) solidPart = {span.x1, span.x1};
            px->over(to.at(span.x0, y), pixels, solidPart.x0 - span.x0);
            std::memcpy(to.at(solidPart.x0, y), pixels + (solidPart.x0 - span.x0),
                        size_t(solidPart.x1 - solidPart.x0) * 4);
            px->over(to.at(solidPart.x1, y), pixels + (solidPart.x1 - span.x0), span.x1 - solidPart.x1);
            continue;
        }
        const uint32_t* shown = nullptr;
        if (mask) {
            Span masked = span;
            shown = mask->fetch(y, masked, scratch.mask.data());
            if (masked.empty()) continue;
            // The mask may begin further right than the picture, so pixels moves along with the
            // span.
            pixels += masked.x0 - span.x0;
            span = masked;
        }
        const int count = span.x1 - span.x0;
        if (copied) pixels = static_cast<uint32_t*>(std::memcpy(row, pixels, size_t(count) * 4));
        compose(to.at(span.x0, y), pixels, count, tint, shown, command.blend);
    }
}

// The areas must not overlap: jobs may run at the same time and would write to the same pixels,
// and what is half transparent would be drawn twice.
void draw(const Recorder& list, const Surface& to, const std::vector<IRect>& areas, size_t first) {
    constexpr int band = 64;      // rows that stay in the cache while everything is drawn over them
    constexpr int few = 100'000;  // pixels that are drawn sooner than other threads wake up
    std::vector<IRect> jobs;
    int pixels = 0;
    for (const IRect& area : areas) {
        pixels += area.w() * area.h();
        // An area of 150 rows makes bands of 64, 64 and 22.
        for (int y = area.y0; y < area.y1; y += band)
            jobs.push_back({area.x0, y, area.x1, std::min(area.y1, y + band)});
    }
    const auto run = [&](int i) { list.run(to, jobs[size_t(i)], first); };
    if (pixels > few) return parallel(int(jobs.size()), run);
    for (int i = 0; i < int(jobs.size()); ++i) run(i);
}

}  // namespace platform
