// Pictures in memory: 32-bit premultiplied ARGB.
#pragma once
#include <string>
#include <string_view>
#include "platform/base/object.h"
#include "platform/base/geom.h"

namespace platform {

class DisplayObject;
struct Filter;
struct RowTrim;

struct DrawOptions {
    Matrix matrix{};
    ColorTransform color{};
    Blend blend = Blend::Normal;
    const Rect* clip = nullptr;
    bool smooth = true;
};

// Ref<Bitmap> may be changed; Ref<const Bitmap> (what the picture library hands out) may not: clone() it.
// Areas are clipped to the pictures, so any area and place is safe.
class Bitmap final : public Object {
public:
    Bitmap(int width, int height, Color fill = 0);  // at least one pixel, at most 16384 a side
    ~Bitmap() override;

    int width() const { return w_; }
    int height() const { return h_; }
    Color pixel(int x, int y) const;  // straight colour; 0 outside
    Point solidPixel() const;         // a random opaque one; the middle if there is none
    Ref<Bitmap> clone() const;
    Ref<Bitmap> clone(Area part) const;
    Ref<const Bitmap> part(Area area) const;  // the same pixels, no copy; changes show in it

    // Replacing what is there.
    void clear(Color color = 0);
    void fill(Area area, Color color);
    void set(const Bitmap& from, Area area, int x, int y);       // from itself: scrolls
    void setAlpha(const Bitmap& from, Area area, int x, int y);  // that channel alone
    void tile(const Bitmap& from, bool blend = false);

    // Blending over it.
    void put(const Bitmap& from, int x, int y);  // at whole pixels, the fast one
    void put(const Bitmap& from, Area area, int x, int y);
    void draw(const Bitmap& from, const DrawOptions& = {});
    void draw(DisplayObject& tree, const DrawOptions& = {});
    // Stretches that one row and that one column; corners stay as they are. Never smaller than the picture.
    void nineSlice(const Bitmap& from, int row, int column, Area to);

    // Changing it.
    void colorMatrix(Area area, const ColorMatrix&);
    void colorTransform(Area area, const ColorTransform&);
    void filter(const Filter&);  // what reaches beyond the edges is lost
    enum class Flip { LeftRight, UpsideDown };
    void flip(Flip way, int cellWidth = 0, int cellHeight = 0);  // each cell by itself; 0: all as one
    // Clears pixels in a random order, from one share of them to another: 0 to 1 clears all.
    void dissolve(uint32_t seed, float from, float to);

    std::string straight() const;  // all pixels as bytes A R G B, not premultiplied
    void setStraight(std::string_view);
    std::string png() const;
    bool savePng(const char* path) const;

    // The same picture in double size. On large screens it is drawn where this one would be enlarged. All
    // changes above apply to both; edit() changes only this one.
    static inline bool useFiner = false;  // on a large screen
    const Bitmap* finer() const { return useFiner ? findFiner() : nullptr; }
    void forgetFiner() const {  // the window has left the large screen
        if (finer_) dropFiner();
    }
    void setFiner(Fn<Ref<Bitmap>()> make);  // called when it is needed, again on the next large screen
    void refine();                          // gives it one that looks the same, to draw finer things on both
    // A picture of half the size, with this one as its finer(). Its own pixels are computed when they are
    // first read.
    static Ref<Bitmap> halfOf(Ref<Bitmap> finer);

    // For code that writes pixels itself.
    uint32_t* edit();  // marks the picture as changed
    const uint32_t* pixels() const { return px_ ? px_ : findPixels(); }
    int stride() const { return stride_; }  // in pixels
    uint64_t content() const;               // a new number after every change
    const Bitmap& half() const;             // half the size, kept until this one changes
    // Per row: where it has pixels, and where it is solid. Null when first asked for after a change, unless
    // `now`: a picture that is drawn once is not worth measuring.
    const RowTrim* trim(bool now = false) const;

private:
    static constexpr int longest = 16384, most = 1 << 26;
    Bitmap(const Bitmap& whole, IRect area);
    explicit Bitmap(Ref<Bitmap> finer);
    Area box() const { return {0, 0, w_, h_}; }
    static int twice(int length);  // a place or a size of a picture, in the finer one
    static Area twice(Area area);
    uint32_t* change();
    const uint32_t* findPixels() const;
    bool isMerelyHalf() const { return whole_ ? whole_->isMerelyHalf() : !px_; }
    Bitmap* findFiner() const;
    void dropFiner() const;
    Bitmap* finerToChange();
    Ref<const Bitmap> doubled() const;  // the finer one, or this one enlarged
    mutable uint32_t* px_ = nullptr;    // made when they are first read
    int w_, h_, stride_;
    uint64_t content_;
    Ref<const Bitmap> whole_;  // of which this is a part(), without pixels of its own
    int place_ = 0;            // of its first pixel in the whole
    mutable RowTrim* trim_ = nullptr;
    mutable uint64_t trimOf_ = 0, seen_ = 0, halfOf_ = 0;
    mutable Ref<Bitmap> half_, finer_;
    mutable Fn<Ref<Bitmap>()> makeFiner_;
};

// Grey clouds that repeat without a seam. The largest are about baseX by baseY pixels, every octave halves
// them.
Ref<Bitmap> noiseBitmap(int width, int height, float baseX, float baseY, int octaves, uint32_t seed);

// PNG or JPEG, in exactly the colours that the file names. Nothing if it is broken or absurdly large.
Ref<Bitmap> decodePicture(std::string_view file);  // on any thread
// The same in the background; a broken one leaves a line with its name in the log.
void decodePicture(Object* owner, std::string file, std::string name, Fn<void(Ref<Bitmap>)> done);

}  // namespace platform
