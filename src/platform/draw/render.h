// Turns a display tree into a flat list of commands, and the list into pixels.
// The list can be run for any part of the target, so tiles and threads need nothing more.
#pragma once
#include <unordered_map>
#include "platform/draw/display.h"
#include "platform/draw/px.h"

namespace platform {

struct RowTrim {
    struct Row {
        int16_t x0 = 0, x1 = 0, o0 = 0, o1 = 0;
    };  // pixels in x0..x1, solid in o0..o1
    bool opaque = true;
    IRect box;
    std::vector<Row> rows;
};

struct Source {  // a picture placed on the target
    const uint32_t* px = nullptr;
    int stride = 0, w = 0, h = 0;
    uint64_t content = 0;
    const RowTrim* trim = nullptr;
    enum Way : uint8_t { Blit, Shift, Sample, Nearest } way = Blit;
    IRect box;               // what it can touch
    int x0 = 0, y0 = 0;      // Blit, Shift: target position; others: where u0, v0 count from
    int fx = 0, fy = 0;      // Shift: weights
    int64_t u0 = 0, v0 = 0;  // at (x0, y0), 16.16
    int32_t du = 0, dv = 0;
    double duy = 0, dvy = 0;
};

struct Cmd {
    enum Op : uint8_t { Image, Fill, Push, Pop } op = Image;
    Blend blend = Blend::Normal;
    IRect box;
    Source src;
    uint32_t fill = 0;
    float alpha = 1;
    ColorTransform color;
    Tint tint;
    int mask = -1;  // in masks
    int match = 0;  // Push: index of its Pop
    uint64_t hash = 0;
};

struct Surface {
    uint32_t* px;
    int stride;
    IRect box;
    uint32_t* at(int x, int y) const { return px + ptrdiff_t(y - box.y0) * stride + (x - box.x0); }
};

class Recorder {
public:
    explicit Recorder(IRect view) { state_.clip = view; }
    void reset(IRect view);
    void object(DisplayObject& o);
    void tree(DisplayObject& o, const Matrix& m,
              const ColorTransform& c);  // o's content, without its own placement
    // for paint(): in the object's own coordinates
    void picture(const Bitmap& b, const Matrix& local = {}, bool smooth = true, bool snap = true);
    void part(const Bitmap& b, IRect area, const Matrix& local, bool smooth, bool snap);
    void box(Rect r, Color c);
    const Matrix& matrix() const { return state_.matrix; }
    const IRect& clip() const { return state_.clip; }
    void keep(Ref<Bitmap> b) { owned_.push_back(std::move(b)); }

    void finish();  // tints and hashes
    void run(const Surface& to, IRect area) const;
    uint64_t hash() const;
    IRect extent() const;
    std::vector<Cmd> cmds;
    std::vector<Source> masks;

private:
    struct State {
        Matrix matrix;
        ColorTransform color;
        IRect clip;
        bool tinted = false;
    } state_;
    void group(size_t first, float alpha, Blend blend, int mask);
    Source patch(Rect r, Color c);
    int maskFor(DisplayObject& o);
    void filtered(DisplayObject& o);
    std::vector<Ref<Bitmap>> owned_;
    std::unordered_map<uint64_t, Ref<Bitmap>> patches_;  // the same ones come every frame
};

Source place(const Bitmap& b, IRect area, const Matrix& m, bool smooth, bool snap);
void drawSource(const Source& s, const Surface& to);  // as it stands, replacing
void blitRows(const Surface& to, IRect area, const Bitmap& from, const RowTrim* t, int x,
              int y);  // at whole pixels, blending
Ref<Bitmap> applyFilter(const Bitmap& b, const Filter& f, float scale, float& growX, float& growY);
void parallel(int jobs, const Fn<void(int)>& f);  // on the band threads
void setBandThreads(int n);
int bandThreads();

}  // namespace platform
