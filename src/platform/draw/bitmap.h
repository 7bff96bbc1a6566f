// Pictures in memory: 32-bit premultiplied ARGB.
#pragma once
#include <string>
#include <string_view>
#include "platform/base/object.h"
#include "platform/base/geom.h"

namespace platform {

class DisplayObject;
struct RowTrim;

struct DrawOptions {
    Matrix matrix{};
    ColorTransform color{};
    Blend blend = Blend::Normal;
    const Rect* clip = nullptr;
    bool smooth = true;
};

// Ref<Bitmap> may be changed; Ref<const Bitmap> (what the picture library hands out) may not: clone() it.
class Bitmap final : public Object {
public:
    Bitmap(int width, int height, Color fill = 0);
    ~Bitmap() override;

    int width() const { return w_; }
    int height() const { return h_; }
    Color pixel(int x, int y) const;  // straight colour; 0 outside
    Ref<Bitmap> clone() const;
    Ref<Bitmap> clone(Area part) const;
    Ref<const Bitmap> part(Area area) const;  // the same pixels, no copy; changes show in it

    void clear(Color c = 0);
    void fill(Area area, Color c);                          // replaces
    void set(const Bitmap& from, Area area, int x, int y);  // copies, replacing
    void put(const Bitmap& from, int x, int y);             // blends at whole pixels, the fast one
    void put(const Bitmap& from, Area area, int x, int y);
    struct Put {
        const Bitmap* from;
        int x, y;
    };
    void put(const std::vector<Put>& all);  // in this order, on all drawing threads
    void draw(const Bitmap& from, const DrawOptions& = {});
    void draw(DisplayObject& tree, const DrawOptions& = {});
    void colorMatrix(Area area, const ColorMatrix&);
    void colorTransform(Area area, const ColorTransform&);
    void setAlpha(const Bitmap& from, Area area, int x, int y);  // copies that channel alone
    // Stretches the one row and the one column; corners stay as they are. Never smaller than the picture.
    void nineSlice(const Bitmap& from, int row, int column, Area to);
    enum class Flip { LeftRight, UpsideDown };
    void flip(Flip way, int cellWidth = 0, int cellHeight = 0);  // each cell in itself; 0: the whole
    // Takes away the pixels between two fractions of a random order; 0 to 1 takes all.
    void dissolve(uint32_t seed, float from, float to);

    std::string straight() const;  // all pixels as bytes A R G B, not premultiplied
    void setStraight(std::string_view);
    std::string png() const;
    bool savePng(const char* path) const;

    // For code that writes pixels itself.
    uint32_t* edit();  // marks the picture as changed
    const uint32_t* pixels() const { return px_; }
    int stride() const { return stride_; }  // in pixels
    uint64_t content() const;               // a new number after every change
    const Bitmap& half() const;             // half the size, kept until this one changes
    // Per row: where it has pixels, where it is solid. Worth working out from the second use on; none before.
    const RowTrim* trim(bool now = false) const;

private:
    Bitmap(const Bitmap& whole, IRect area);
    Area box() const { return {0, 0, w_, h_}; }
    uint32_t* px_;
    int w_, h_, stride_;
    uint64_t content_;
    Ref<const Bitmap> whole_;  // whose pixels these are
    mutable RowTrim* trim_ = nullptr;
    mutable uint64_t trimOf_ = 0, seen_ = 0, halfOf_ = 0;
    mutable Ref<Bitmap> half_;
};

// Grey clouds that repeat without a seam; larger forms are (w / baseX) a side, every octave halves them.
Ref<Bitmap> noiseBitmap(int width, int height, float baseX, float baseY, int octaves, uint32_t seed);

Ref<Bitmap> decodePicture(const void* data, size_t size);  // PNG or JPEG; thread-safe; empty on error

}  // namespace platform
