/*
 * Keeps pictures as rows of premultiplied pixels and changes them in memory. A picture owns its
 * pixels, borrows those of a whole that it is a part of, or has them computed from a finer one,
 * twice its size, on first read. Methods such as fill(), set() and put() first repeat the change
 * on the finer picture at doubled coordinates, then cut the area and write their own pixels
 * through change(). That call draws a new number from a shared counter, by which trim() and half()
 * know whether what they kept still holds.
 */
#include "platform/draw/render.h"
#include <algorithm>
#include <atomic>
#include <cstdlib>
#include <cstring>
#include <new>
#include <utility>
#include "platform/base/clock.h"

namespace platform {

// The first number handed out is 2, so the 0 in trimOf_, seen_ and halfOf_ stands for "nothing
// kept yet".
static std::atomic<uint64_t> contents{1};

// Pixels begin on a cache line. aligned_alloc() of glibc 2.36 does not find the room again that such a block
// has left: each frame's canvas would make the heap larger. So the line is found by hand within an ordinary
// block, whose own beginning is kept before the pixels.
static uint32_t* newPixels(size_t bytes) {
    constexpr uintptr_t line = 64;
    void* const block = std::malloc(bytes + line);
    if (!block) throw std::bad_alloc();
    // Moves on to the next line even if the block already begins on one, so that there is room for
    // the pointer before the pixels. A block at 0x1010 gives pixels at 0x1040.
    void** const pixels = reinterpret_cast<void**>((uintptr_t(block) + line) & ~(line - 1));
    pixels[-1] = block;
    return reinterpret_cast<uint32_t*>(pixels);
}
static void freePixels(uint32_t* pixels) { std::free(reinterpret_cast<void**>(pixels)[-1]); }

// Limited to 2^29 first, so that the doubled value stays within int for any argument.
int Bitmap::twice(int length) { return 2 * std::clamp(length, -(1 << 29), 1 << 29); }
Area Bitmap::twice(Area area) { return {twice(area.x), twice(area.y), twice(area.w), twice(area.h)}; }

// Width is settled first and height must fit what it leaves of the 2^26 pixels: 16384 by 16384
// becomes 16384 by 4096. Rows are padded to a multiple of 16 pixels, so 100 wide has a stride of
// 112.
Bitmap::Bitmap(int width, int height, Color fill)
    : w_(std::clamp(width, 1, longest)),
      h_(std::clamp(height, 1, std::min(longest, most / w_))),
      stride_((w_ + 15) & ~15),
      content_(++contents) {
    size_t count = size_t(stride_) * size_t(h_) + 16;
    px_ = newPixels(count * 4);
    if (fill.argb)
        std::fill_n(px_, count, premul(fill));
    else
        std::memset(px_, 0, count * 4);
}
// The area must lie within the whole and not be empty; part() sees to both. With a stride of 112,
// an area that begins at 5, 2 has place_ 229.
Bitmap::Bitmap(const Bitmap& whole, IRect area)
    : w_(area.w()),
      h_(area.h()),
      stride_(whole.stride_),
      content_(++contents),
      whole_(&whole),
      place_(area.y0 * stride_ + area.x0) {}
// Takes no memory for pixels: px_ stays null until findPixels() runs. Odd sizes round up, so 5
// becomes 3, and they are read before `finer` is moved away.
Bitmap::Bitmap(Ref<Bitmap> finer)
    : w_((finer->w_ + 1) / 2),
      h_((finer->h_ + 1) / 2),
      stride_((w_ + 15) & ~15),
      content_(++contents),
      finer_(std::move(finer)) {}
Bitmap::~Bitmap() {
    // The pixels of a part lie inside the block of its whole, which alone may free them.
    if (!whole_ && px_) freePixels(px_);
    delete trim_;
}

// Runs only while px_ is null. A picture that is no part must then still have its finer_, which is
// why whatever drops finer_ calls pixels() first.
const uint32_t* Bitmap::findPixels() const {
    if (whole_) {
        px_ = const_cast<uint32_t*>(whole_->pixels()) + place_;
    } else {
        // half() computes the picture, which is then taken out of the finer one's keeping so that
        // its block can be swapped in without a copy. Both have the same size and thus the same
        // stride.
        finer_->half();
        const Ref<Bitmap> half = std::exchange(finer_->half_, nullptr);
        // half_ is null now; if the old number stayed, half() would take it for a match and
        // dereference null.
        finer_->halfOf_ = 0;
        std::swap(px_, half->px_);
    }
    return px_;
}
// Keeps the finer picture, so callers must have made the same change there. For pixels written
// with no such counterpart there is edit().
uint32_t* Bitmap::change() {
    pixels();
    content_ = ++contents;
    return px_;
}
// Whoever writes through this pointer changes this picture alone, so the finer one would no longer
// match and is dropped, along with the function that could make it again.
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
// The finer picture is cloned first. What part reaches beyond the edges stays transparent in the
// copy.
Ref<Bitmap> Bitmap::clone(Area part) const {
    const Bitmap* const from = finer();
    const Ref<Bitmap> large = from ? from->clone(twice(part)) : nullptr;
    // Pixels that nobody has read yet need no copy: the clone can compute its own from the large
    // clone when asked.
    if (large && isMerelyHalf()) return halfOf(large);
    auto copy = make<Bitmap>(part.w, part.h);
    copy->set(*this, part, 0, 0);
    // Attached only after set(), which would drop it again or try to change it too.
    copy->finer_ = large;
    return copy;
}
Ref<const Bitmap> Bitmap::part(Area wanted) const {
    const IRect area = IRect(wanted) & box();
    // An area wholly outside gives one transparent pixel, so the caller gets a picture in either
    // case.
    if (area.empty()) return make<Bitmap>(1, 1);
    return Ref<const Bitmap>::adopt(new Bitmap(*this, area));
}
// A part has to look changed when its whole changes, though its own content_ stays the same; hence
// the mix of both numbers.
uint64_t Bitmap::content() const { return whole_ ? mix(scatter(whole_->content()), content_) : content_; }

// ---- the finer one -----------------------------------------------------------------------------

void Bitmap::setFiner(Fn<Ref<Bitmap>()> make) {
    // The pixels may still have to come from the old finer picture, so they are made before it
    // goes.
    pixels();
    finer_ = nullptr;
    makeFiner_ = std::move(make);
}
// makeFiner_ stays, so findFiner() can make the picture again later. A part also has its whole let
// go of its own.
void Bitmap::dropFiner() const {
    pixels();
    finer_ = nullptr;
    if (whole_) whole_->forgetFiner();
}
// A maker that returns nothing is dropped and not asked again. For a part the finer picture is a
// part of the whole's finer one, and without that there is none.
Bitmap* Bitmap::findFiner() const {
    if (makeFiner_ && !finer_) finer_ = makeFiner_();
    if (!finer_) makeFiner_ = nullptr;
    if (!whole_) return finer_.get();
    const Bitmap* const from = whole_->finer();
    if (!from) return nullptr;
    // The whole may have got another finer picture since; then the part is cut anew from that.
    if (!finer_ || finer_->whole_ != from) {
        // place_ is split back into x and y before doubling: 229 at stride 112 is 5, 2 and becomes
        // 10, 4. The cut is needed for odd sizes: a finer picture 5 wide has a half 3 wide, and
        // twice that is 6.
        const IRect area =
            IRect(twice(Area{place_ % stride_, place_ / stride_, w_, h_})) & IRect(from->box());
        finer_ = Ref<Bitmap>::adopt(new Bitmap(*from, area));
    }
    return finer_.get();
}
// Works whether or not useFiner is set. A part has its whole enlarged and then finds its own piece
// in that, so both go on sharing pixels.
Ref<const Bitmap> Bitmap::doubled() const {
    if (const Bitmap* large = findFiner()) return large;
    if (whole_) {
        whole_->doubled();
        return findFiner();
    }
    const auto large = make<Bitmap>(2 * w_, 2 * h_);
    large->draw(*this, {.matrix = Matrix::scale(2, 2)});
    // Set only once the drawing is done, so that the enlargement is not made from its own
    // unfinished self.
    finer_ = large;
    return large;
}
// The finer picture, if the same change can be made to it; else this one has none from now on.
Bitmap* Bitmap::finerToChange() {
    pixels();  // they may still have to be made from the finer ones, as these are before the change
    Bitmap* const finer = useFiner ? findFiner() : nullptr;
    // The maker would deliver a picture without the change that is about to happen. If no finer
    // picture is in use, edit() also drops one that is still held.
    makeFiner_ = nullptr;
    if (!finer) edit();
    return finer;
}
Ref<Bitmap> Bitmap::halfOf(Ref<Bitmap> finer) { return Ref<Bitmap>::adopt(new Bitmap(std::move(finer))); }
void Bitmap::refine() {
    if (useFiner) doubled();
}

// ---- changing it -------------------------------------------------------------------------------

void Bitmap::clear(Color color) { fill(box(), color); }
void Bitmap::fill(Area where, Color color) {
    if (Bitmap* finer = finerToChange()) finer->fill(twice(where), color);
    // The cut may leave an area of negative width, which std::max turns into zero pixels per row.
    IRect area = IRect(where) & box();
    uint32_t *to = change(), pixel = premul(color);
    for (int y = area.y0; y < area.y1; ++y)
        std::fill_n(to + y * stride_ + area.x0, std::max(0, area.w()), pixel);
}
// An area of one picture is put at x, y of another: `to` is the part of the target that it reaches, once both
// have cut it. A pixel of the target comes from dx, dy further on in the source.
struct Meeting {
    IRect to;
    int dx = 0, dy = 0;
    Meeting(const Bitmap& from, Area area, int x, int y, const Bitmap& on) {
        // One axis at a time, in 64 bits so that sums of extreme places cannot overflow. Taking 20
        // columns from 90 of a source 100 wide and putting them at 3 of a target 50 wide gives a
        // shift of 87 and the range 3 to 13, read from 90 to 100. Without overlap the outputs are
        // left untouched.
        const auto meet = [](int64_t at, int64_t length, int64_t size, int64_t put, int64_t room, int& begin,
                             int& end, int& further) {
            const int64_t shift = at - put;
            const int64_t first = std::max({put, -shift, int64_t(0)});
            const int64_t last = std::min({put + length, size - shift, room});
            if (first >= last) return;
            begin = int(first);
            end = int(last);
            further = int(shift);
        };
        meet(area.x, area.w, from.width(), x, on.width(), to.x0, to.x1, dx);
        meet(area.y, area.h, from.height(), y, on.height(), to.y0, to.y1, dy);
    }
};
void Bitmap::set(const Bitmap& from, Area area, int x, int y) {
    // from.doubled() brings real detail where the source has it and an enlargement otherwise. When
    // a picture scrolls itself, it is the same finer picture, which then scrolls itself too.
    if (Bitmap* finer = finerToChange()) finer->set(*from.doubled(), twice(area), twice(x), twice(y));
    const Meeting meeting(from, area, x, y, *this);
    uint32_t* to = change();
    const bool up = &from == this && meeting.dy < 0;  // scrolls down: the last row must be read first
    for (int i = 0; i < meeting.to.h() && meeting.to.w() > 0; ++i) {
        const int row = up ? meeting.to.y1 - 1 - i : meeting.to.y0 + i;
        // Within one row source and target may overlap when scrolling sideways, which memmove
        // allows.
        std::memmove(to + row * stride_ + meeting.to.x0,
                     from.pixels() + (row + meeting.dy) * from.stride_ + meeting.to.x0 + meeting.dx,
                     size_t(meeting.to.w()) * 4);
    }
}
static bool touches(const Bitmap& picture, int x, int y, const IRect& area) {
    // The size is subtracted from the small edge instead of added to x or y, which may be close to
    // the limit of int.
    return x < area.x1 && y < area.y1 && x > area.x0 - picture.width() && y > area.y0 - picture.height();
}
void Bitmap::put(const Bitmap& from, int x, int y) {
    if (Bitmap* finer = finerToChange()) finer->put(*from.doubled(), twice(x), twice(y));
    // trim() gives null the first time it is asked about new content, so a source that is put
    // repeatedly has its rows measured from the second time on.
    if (touches(from, x, y, box())) blitRows({change(), stride_, box()}, box(), from, from.trim(), x, y);
}
void Bitmap::put(const Bitmap& from, Area area, int x, int y) {
    if (Bitmap* finer = finerToChange()) finer->put(*from.doubled(), twice(area), twice(x), twice(y));
    const Meeting meeting(from, area, x, y, *this);
    uint32_t* to = change();
    for (int row = meeting.to.y0; row < meeting.to.y1; ++row)
        px->over(to + row * stride_ + meeting.to.x0,
                 from.pixels() + (row + meeting.dy) * from.stride_ + meeting.to.x0 + meeting.dx,
                 std::max(0, meeting.to.w()));
}
// Tiles start at the top left, and those that stick out on the right or below are cut by put() or
// set().
void Bitmap::tile(const Bitmap& from, bool blend) {
    for (int y = 0; y < h_; y += from.h_)
        for (int x = 0; x < w_; x += from.w_)
            if (blend)
                put(from, from.box(), x, y);
            else
                set(from, from.box(), x, y);
}
void Bitmap::draw(const Bitmap& from, const DrawOptions& options) {
    auto picture = make<Picture>(Ref<const Bitmap>(&from));
    picture->smooth = options.smooth;
    picture->snap = false;
    draw(*picture, options);
}
void Bitmap::draw(DisplayObject& tree, const DrawOptions& options) {
    if (Bitmap* finer = finerToChange()) {
        DrawOptions larger = options;
        // The scale stands on the left and so acts on the finished place: what would land at 10, 5
        // lands at 20, 10.
        larger.matrix = Matrix::scale(2, 2) * options.matrix;
        // Lives outside the `if` because larger.clip is only a pointer and must hold until
        // finer->draw() is done.
        const Rect clip = options.clip ? Matrix::scale(2, 2) * *options.clip : Rect{};
        if (options.clip) larger.clip = &clip;
        finer->draw(tree, larger);
    }
    IRect view = box();
    if (options.clip) view = view & nearest(*options.clip);
    if (view.empty()) return;
    // The tree is recorded first; the target's pixels are handed over only in run().
    Recorder recorder(view);
    recorder.tree(tree, options.matrix, options.color, options.blend);
    recorder.finish();
    recorder.run({change(), stride_, box()}, view);
}
// The copy must be taken before clear(), as it is what gets drawn back through the filter.
void Bitmap::filter(const Filter& filter) {
    auto picture = make<Picture>(clone());
    picture->filters = {filter};
    clear();
    draw(*picture);
}
void Bitmap::nineSlice(const Bitmap& from, int row, int column, Area to) {
    if (Bitmap* finer = finerToChange()) finer->nineSlice(*from.doubled(), 2 * row, 2 * column, twice(to));
    row = std::clamp(row, 0, from.h_ - 1);
    column = std::clamp(column, 0, from.w_ - 1);
    const int right = from.w_ - column - 1, below = from.h_ - row - 1;
    const int width = std::clamp(to.w, from.w_, 1 << 20), height = std::clamp(to.h, from.h_, 1 << 20);
    const IRect seen = IRect(Area{to.x, to.y, width, height}) & box();
    uint32_t* pixels = change();
    // Holds one stretched row. A source 10 wide with column 4, stretched to 30, gives columns 0 to
    // 3 as they are, 4 to 24 filled from column 4, and the last 5 copied.
    std::vector<uint32_t> line(size_t(width), 0u);
    for (int y = seen.y0, made = -1; y < seen.y1 && seen.w() > 0; ++y) {
        const int down = y - to.y;
        // Rows go the same way: with row 4 of 10 and a height of 30, row 12 reads source row 4 and
        // row 27 reads 7. `made` spares building the same line again while the middle row repeats.
        int source = std::min(down, row);
        if (down >= height - below) source = down - height + from.h_;
        if (made != source) {
            const uint32_t* original = from.pixels() + source * from.stride_;
            std::copy_n(original, column, line.begin());
            std::fill(line.begin() + column, line.end() - right, original[column]);
            std::copy_n(original + column + 1, right, line.end() - right);
            made = source;
        }
        px->over(pixels + y * stride_ + seen.x0, &line[size_t(seen.x0 - to.x)], seen.w());
    }
}

void Bitmap::colorTransform(Area where, const ColorTransform& color) {
    if (Bitmap* finer = finerToChange()) finer->colorTransform(twice(where), color);
    const IRect area = IRect(where) & box();
    const Tint tint = Tint::from(color);
    uint32_t* to = change();
    if (tint.kind)
        for (int y = area.y0; y < area.y1; ++y)
            platform::px->tint(to + y * stride_ + area.x0, std::max(0, area.w()), tint);
}
void Bitmap::setAlpha(const Bitmap& from, Area area, int x, int y) {
    if (Bitmap* finer = finerToChange()) finer->setAlpha(*from.doubled(), twice(area), twice(x), twice(y));
    const Meeting meeting(from, area, x, y, *this);
    uint32_t* to = change();
    for (int row = meeting.to.y0; row < meeting.to.y1; ++row)
        for (int column = meeting.to.x0; column < meeting.to.x1; ++column) {
            uint32_t& pixel = to[row * stride_ + column];
            const uint32_t alpha =
                from.pixels()[(row + meeting.dy) * from.stride_ + column + meeting.dx] >> 24;
            // Premultiplied colours depend on the old alpha, so they are made straight, given the
            // new one and multiplied again. Where the old alpha was 0 the colour is already lost.
            pixel = premul((platform::straight(pixel).argb & 0xffffff) | alpha << 24);
        }
}
void Bitmap::flip(Flip way, int cellWidth, int cellHeight) {
    if (Bitmap* finer = finerToChange()) finer->flip(way, twice(cellWidth), twice(cellHeight));
    // Zero or less means the full side, and since twice(0) is 0 the finer picture understands it
    // alike.
    cellWidth = cellWidth > 0 ? std::min(cellWidth, w_) : w_;
    cellHeight = cellHeight > 0 ? std::min(cellHeight, h_) : h_;
    uint32_t* pixels = change();
    // Only complete cells are flipped: with a width of 100 and cells of 30, columns 90 to 99 stay.
    for (int y0 = 0; y0 + cellHeight <= h_; y0 += cellHeight)
        for (int x0 = 0; x0 + cellWidth <= w_; x0 += cellWidth)
            if (way == Flip::LeftRight)
                for (int y = y0; y < y0 + cellHeight; ++y)
                    std::reverse(pixels + y * stride_ + x0, pixels + y * stride_ + x0 + cellWidth);
            else
                for (int y = 0; y < cellHeight / 2; ++y)
                    std::swap_ranges(pixels + (y0 + y) * stride_ + x0,
                                     pixels + (y0 + y) * stride_ + x0 + cellWidth,
                                     pixels + (y0 + cellHeight - 1 - y) * stride_ + x0);
}
void Bitmap::dissolve(uint32_t seed, float from, float to) {
    // The seed and shares are the same, but the finer picture shuffles its own number of pixels,
    // so its holes do not lie exactly over these.
    if (Bitmap* finer = finerToChange()) finer->dissolve(seed, from, to);
    const uint32_t count = uint32_t(w_) * uint32_t(h_);
    // Finds how many bits each half of a pixel number needs: 10000 pixels exceed 4^6 = 4096 but
    // fit in 4^7 = 16384, so 7.
    int half = 1;
    while (1u << 2 * half < count) ++half;
    const uint32_t mask = (1u << half) - 1;
    // A shuffle without a table: each number gets a place of its own.
    auto place = [&](uint32_t i) {
        // The shuffle covers all 4^half numbers, more than there are pixels. A result beyond
        // `count` is shuffled again until it falls inside, which keeps different numbers apart.
        do {
            uint32_t left = i >> half, right = i & mask;
            // Feistel rounds: each can be undone whatever the scattering does, so no two numbers
            // can meet.
            for (uint32_t round = 1; round < 5; ++round) {
                uint32_t scattered = (right + seed * round) * 0x9e3779b1u;
                scattered = (scattered ^ scattered >> 15) * 0x85ebca6bu;
                const uint32_t mixed = left ^ (scattered >> 13 & mask);
                left = right;
                right = mixed;
            }
            i = left << half | right;
        } while (i >= count);
        return i;
    };
    uint32_t* pixels = change();
    // Rounded alike for both ends, so calls from 0 to 0.3 and from 0.3 to 1 with one seed clear
    // each pixel exactly once. It counts in double because float is not exact up to 2^26.
    const auto at = [count](float share) {
        return uint32_t(double(std::clamp(share, 0.f, 1.f)) * count + 0.5);
    };
    for (uint32_t i = at(from), end = at(to); i < end; ++i) {
        const uint32_t number = place(i);
        // The number counts pixels without the padding, hence width for splitting it and stride
        // for the row.
        pixels[number / uint32_t(w_) * uint32_t(stride_) + number % uint32_t(w_)] = 0;
    }
}

Point Bitmap::solidPixel() const {
    const auto solid = [this](int x, int y) { return pixels()[y * stride_ + x] >> 24 == 255; };
    // Guessing is quick where much is solid. The full search follows only after 64 misses, and
    // both ways give each solid pixel the same chance.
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

// The first call for a content only notes its number in seen_; the second measures. The result
// belongs to the picture and is overwritten by a later measurement, so it must not be kept across
// changes.
const RowTrim* Bitmap::trim(bool now) const {
    const uint64_t content = this->content();
    if (trimOf_ == content) return trim_;
    const bool again = seen_ == content;
    seen_ = content;
    if (!now && !again) return nullptr;
    if (!trim_) trim_ = new RowTrim;
    RowTrim& found = *trim_;
    found.rows.assign(size_t(h_), {});
    // Starts inside out, so the first row with pixels sets all four sides; if none does, it
    // becomes empty at the end.
    found.box = {w_, h_, 0, 0};
    found.opaque = true;
    for (int y = 0; y < h_; ++y) {
        const uint32_t* pixel = pixels() + y * stride_;
        auto& run = found.rows[size_t(y)];
        int first = 0, end = w_;
        while (first < end && !pixel[first]) ++first;
        while (end > first && !pixel[end - 1]) --end;
        run.x0 = int16_t(first);
        run.x1 = int16_t(end);
        int best = 0, from = first;
        // Goes one step past the last pixel to close a run that reaches the end. Alphas 0, 255,
        // 255, 128, 255, 255, 255 have runs 1 to 3 and 4 to 7, and the longer one is kept.
        for (int i = first; i <= end; ++i)
            if (i == end || pixel[i] >> 24 != 255) {
                if (i - from > best) {
                    best = i - from;
                    run.o0 = int16_t(from);
                    run.o1 = int16_t(i);
                }
                from = i + 1;
            }
        // One row that is not solid over its full width is enough to make the picture not opaque.
        if (best < w_) found.opaque = false;
        if (first < end)
            found.box = {std::min(found.box.x0, first), std::min(found.box.y0, y),
                         std::max(found.box.x1, end), y + 1};
    }
    if (found.box.x1 <= found.box.x0) found.box = {0, 0, 0, 0};
    trimOf_ = content;
    return trim_;
}

const Bitmap& Bitmap::half() const {
    if (halfOf_ == content()) return *half_;
    int width = (w_ + 1) / 2, height = (h_ + 1) / 2;
    if (!half_ || half_->w_ != width || half_->h_ != height) half_ = make<Bitmap>(width, height);
    const uint32_t* const from = pixels();
    uint32_t* to = half_->edit();
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) {
            // At an odd edge the last column or row counts twice: with a width of 5, x = 2 reads
            // column 4 both times.
            const int x1 = std::min(2 * x + 1, w_ - 1);
            const int y0 = 2 * y * stride_, y1 = std::min(2 * y + 1, h_ - 1) * stride_;
            const uint32_t four[] = {from[y0 + 2 * x], from[y0 + x1], from[y1 + 2 * x], from[y1 + x1]};
            // Each sum has 16 bits of room and reaches at most 4 * 255 + 2 = 1022, so no channel
            // spills into the next. Values 0, 0, 1, 1 give (2 + 2) >> 2 = 1. Plain means are right
            // because the colours are premultiplied.
            uint32_t even = 0x20002, odd = 0x20002;  // sums of two channels each, with a half to round
            for (uint32_t pixel : four) {
                even += pixel & 0xff00ff;
                odd += pixel >> 8 & 0xff00ff;
            }
            to[y * half_->stride_ + x] = (even >> 2 & 0xff00ff) | (odd >> 2 & 0xff00ff) << 8;
        }
    halfOf_ = content();
    return *half_;
}

}  // namespace platform
