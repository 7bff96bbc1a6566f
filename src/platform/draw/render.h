// Turns a display tree into a flat list of commands, and the list into pixels.
// The list can be run for any part of the target, so tiles and threads need nothing more.
#pragma once
#include <functional>
#include <unordered_map>
#include "platform/draw/display.h"
#include "platform/draw/source.h"

namespace platform {

struct DrawCommand {  // one entry of the list
    // Push: what comes up to its Pop is drawn on a copy of what is there, or alone, and then laid over it.
    enum Op : uint8_t { Image, Fill, Push, PushAlone, Pop } op = Image;
    Blend blend = Blend::Normal;
    IRect box;
    float alpha = 1;
    int source = -1, mask = -1;  // in sources
    int color = -1;              // in colors
    int tint = -1;               // in tints, made of alpha and color
    int match = 0;               // of a Push: the index of its Pop; of a Pop: that of its Push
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
    void object(DisplayObject& object);
    // What the object consists of, without its own placement.
    void tree(DisplayObject& object, const Matrix& matrix, const ColorTransform& color = {},
              Blend blend = Blend::Normal);

    // For paint(): in the object's own coordinates.
    void picture(const Bitmap& bitmap, const Matrix& local = {}, bool smooth = true, bool snap = true);
    void part(const Bitmap& bitmap, IRect area, const Matrix& local, bool smooth, bool snap);
    void box(Rect rect, Color color);
    bool rough = false;  // no picture is smooth, whatever it wants
    const Matrix& matrix() const { return state_.matrix; }
    // For a picture that is recorded already, and now replaced: it lives until the frame is drawn.
    void keep(Ref<const Bitmap> bitmap) { kept_.push_back(std::move(bitmap)); }
    // What content records with this matrix, as a picture; and a picture made from others, by a key for all
    // that decides how it looks.
    const Still& still(const Matrix& matrix, IRect clip, const Fn<void()>& content);
    const Still& still(uint64_t key, const Fn<Still()>& make);

    void finish(size_t first = 0);  // tints and hashes
    void run(const Surface& to, IRect area, size_t first = 0) const;
    IRect extent(size_t first = 0) const;
    std::vector<DrawCommand> commands, before;  // before: what was recorded until the last reset

private:
    struct State {
        Matrix matrix;
        IRect clip;
        int color = -1;
    } state_;
    void content(DisplayObject& object, const Matrix& parent);
    void filtered(DisplayObject& object, float scaleX, float scaleY);
    void group(size_t first, float alpha, Blend blend, int mask);
    const Still& still(size_t first);
    bool masked(DisplayObject& object, int& mask);
    void leaf(const Source& source);
    void leaf(IRect box);
    // Parts of run(): each draws what a command says onto that area of a surface.
    size_t lowestSeen(IRect area, size_t first) const;
    void image(const DrawCommand& command, const Surface& to, IRect area) const;
    void fill(const DrawCommand& command, const Surface& to, IRect area) const;
    void lay(const DrawCommand& pop, const Surface& layer, const Surface& to, IRect area) const;
    const Source* maskOf(const DrawCommand& command) const;  // nullptr if it has none
    const Tint& tintOf(const DrawCommand& command) const;
    std::vector<Source> sources_;
    std::vector<ColorTransform> colors_;
    std::vector<Tint> tints_;
    std::vector<Ref<const Bitmap>> kept_;
    std::unordered_map<uint64_t, Still> stills_;
    Ref<Bitmap> canvas(int width, int height);
    std::vector<Ref<Bitmap>> spare_;  // large ones, to be drawn over: fresh memory costs more than drawing
};

// Draws a finished list into all these areas, in bands on the drawing threads.
void draw(const Recorder& list, const Surface& to, const std::vector<IRect>& areas, size_t first = 0);

// At whole pixels, blending.
void blitRows(const Surface& to, IRect area, const Bitmap& from, const RowTrim* trim, int x, int y);
Still applyFilter(const Still& still, const Filter& filter, float scaleX, float scaleY);
// Glows and shadows come in two steps, so that one whose alpha changes is blurred only once: how strong it is
// at every pixel, and then its colour, over or under the picture.
bool isShade(const Filter& filter);
Still shadeOf(const Still& still, const Filter& filter, float scaleX, float scaleY);
Still applyShade(const Still& still, const Still& shade, const Filter& filter);
float filterReach(const Filter& filter, float scaleX, float scaleY);  // how far it goes beyond the picture
void parallel(int jobs, const std::function<void(int)>& job);  // on the drawing threads, which Fn is not for
void setBandThreads(int count);

}  // namespace platform
