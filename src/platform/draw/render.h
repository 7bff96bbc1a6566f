// Turns a display tree into a flat list of commands, and the list into pixels.
// The list can be run for any part of the target, so tiles and threads need nothing more.
#pragma once
#include <functional>
#include <unordered_map>
#include "platform/draw/display.h"
#include "platform/draw/source.h"

namespace platform {

struct Cmd {
    // Push: what comes up to its Pop is drawn on a copy of what is there, or alone, and then laid over it.
    enum Op : uint8_t { Image, Fill, Push, PushAlone, Pop } op = Image;
    Blend blend = Blend::Normal;
    IRect box;
    float alpha = 1;
    int source = -1, mask = -1;  // in sources
    int color = -1;              // in colors
    int tint = -1;               // in tints, made of alpha and color
    int match = 0;               // Push: index of its Pop, and back
    uint32_t fill = 0;
    uint64_t hash = 0;
};

struct Surface {
    uint32_t* px;
    int stride;
    IRect box;
    uint32_t* at(int x, int y) const { return px + ptrdiff_t(y - box.y0) * stride + (x - box.x0); }
};

// Something drawn by itself. Kept for as long as it is asked for again.
struct Still {
    Ref<Bitmap> picture;  // none: nothing was drawn
    int x = 0, y = 0;     // of its first pixel
    uint64_t key = 0;     // the same for the same pixels
    int age = 0;
};

class Recorder {
public:
    explicit Recorder(IRect view) { reset(view); }
    void reset(IRect view);
    void object(DisplayObject& o);
    // What o consists of, without its own placement.
    void tree(DisplayObject& o, const Matrix& m, const ColorTransform& c = {}, Blend blend = Blend::Normal);

    // For paint(): in the object's own coordinates.
    void picture(const Bitmap& b, const Matrix& local = {}, bool smooth = true, bool snap = true);
    void part(const Bitmap& b, IRect area, const Matrix& local, bool smooth, bool snap);
    void box(Rect r, Color c);
    bool rough = false;  // no picture is smooth, whatever it wants
    const Matrix& matrix() const { return state_.matrix; }
    void keep(Ref<const Bitmap> b) { kept_.push_back(std::move(b)); }  // it is about to be replaced
    // What content records with this matrix, as a picture; and a picture made from others, by a key for all
    // that decides how it looks.
    const Still& still(const Matrix& m, IRect clip, const Fn<void()>& content);
    const Still& still(uint64_t key, const Fn<Still()>& make);

    void finish(size_t first = 0);  // tints and hashes
    void run(const Surface& to, IRect area, size_t first = 0) const;
    IRect extent(size_t first = 0) const;
    std::vector<Cmd> cmds, before;  // before: what was recorded until the last reset

private:
    struct State {
        Matrix matrix;
        IRect clip;
        int color = -1;
    } state_;
    void content(DisplayObject& o, const Matrix& parent);
    void filtered(DisplayObject& o, float sx, float sy);
    void group(size_t first, float alpha, Blend blend, int mask);
    const Still& still(size_t first);
    bool masked(DisplayObject& o, int& mask);
    void leaf(const Source& s);
    void leaf(IRect box);
    // Parts of run(): each draws what a command says onto that area of a surface.
    size_t lowestSeen(IRect area, size_t first) const;
    void image(const Cmd& c, const Surface& to, IRect area) const;
    void fill(const Cmd& c, const Surface& to, IRect area) const;
    void lay(const Cmd& pop, const Surface& layer, const Surface& to, IRect area) const;
    const Source* maskOf(const Cmd& c) const;  // none: it has none
    const Tint& tintOf(const Cmd& c) const;
    std::vector<Source> sources_;
    std::vector<ColorTransform> colors_;
    std::vector<Tint> tints_;
    std::vector<Ref<const Bitmap>> kept_;
    std::unordered_map<uint64_t, Still> stills_;
    Ref<Bitmap> canvas(int w, int h);
    std::vector<Ref<Bitmap>> spare_;  // large ones, to be drawn over: fresh memory costs more than drawing
};

// Draws a finished list into all these areas, in bands on the drawing threads.
void draw(const Recorder& list, const Surface& to, const std::vector<IRect>& areas, size_t first = 0);

// At whole pixels, blending.
void blitRows(const Surface& to, IRect area, const Bitmap& from, const RowTrim* t, int x, int y);
Still applyFilter(const Still& s, const Filter& f, float scaleX, float scaleY);
// Glows and shadows come in two steps, so that one whose alpha changes is blurred only once: how strong it is
// at every pixel, and then its colour, over or under the picture.
bool isShade(const Filter& f);
Still shadeOf(const Still& s, const Filter& f, float scaleX, float scaleY);
Still applyShade(const Still& s, const Still& shade, const Filter& f);
float filterReach(const Filter& f, float scaleX, float scaleY);  // how far it goes beyond the picture
void parallel(int jobs, const std::function<void(int)>& f);  // on the drawing threads; Fn is for the main one
void setBandThreads(int n);

}  // namespace platform
