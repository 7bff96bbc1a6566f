#include "platform/draw/render.h"
#include <algorithm>
#include <cmath>
#include <utility>
#include <atomic>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <jpeglib.h>
#include <png.h>
#include <csetjmp>

namespace platform {

static std::atomic<uint64_t> contents{1};

Bitmap::Bitmap(int w, int h, Color fill)
    : w_(std::max(1, w)), h_(std::max(1, h)), stride_((w_ + 15) & ~15), content_(++contents) {
    size_t n = size_t(stride_) * size_t(h_) + 16;
    px_ = static_cast<uint32_t*>(std::aligned_alloc(64, (n * 4 + 63) & ~size_t(63)));
    if (fill.argb)
        std::fill_n(px_, n, premul(fill));
    else
        std::memset(px_, 0, n * 4);
}
Bitmap::Bitmap(const Bitmap& whole, IRect a)
    : px_(whole.px_ + ptrdiff_t(a.y0) * whole.stride_ + a.x0),
      w_(a.w()),
      h_(a.h()),
      stride_(whole.stride_),
      content_(++contents),
      whole_(&whole) {}
Bitmap::~Bitmap() {
    if (!whole_) std::free(px_);
    delete trim_;
}

uint32_t* Bitmap::edit() {
    content_ = ++contents;
    return px_;
}
Color Bitmap::pixel(int x, int y) const {
    return x < 0 || y < 0 || x >= w_ || y >= h_ ? Color(0) : platform::straight(px_[y * stride_ + x]);
}
Ref<Bitmap> Bitmap::clone() const { return clone(box()); }
Ref<Bitmap> Bitmap::clone(Area part) const {
    auto b = make<Bitmap>(part.w, part.h);
    b->set(*this, part, 0, 0);
    return b;
}
Ref<const Bitmap> Bitmap::part(Area area) const {
    const IRect a = IRect(area) & box();
    if (a.empty()) return make<Bitmap>(1, 1);
    return Ref<const Bitmap>::adopt(new Bitmap(*this, a));
}
uint64_t Bitmap::content() const { return whole_ ? mix(scatter(whole_->content()), content_) : content_; }
void Bitmap::clear(Color c) { fill(box(), c); }
void Bitmap::fill(Area area, Color c) {
    IRect a = IRect(area) & box();
    uint32_t *p = edit(), v = premul(c);
    for (int y = a.y0; y < a.y1; ++y) std::fill_n(p + y * stride_ + a.x0, std::max(0, a.w()), v);
}
void Bitmap::set(const Bitmap& from, Area area, int x, int y) {
    IRect a = area, s = a & from.box();
    IRect d = IRect{x + s.x0 - a.x0, y + s.y0 - a.y0, x + s.x1 - a.x0, y + s.y1 - a.y0} & IRect(box());
    if (d.empty()) return;
    uint32_t* p = edit();
    int ox = a.x0 - x, oy = a.y0 - y;
    bool up = &from == this && oy < 0;
    for (int i = 0; i < d.h(); ++i) {
        int yy = up ? d.y1 - 1 - i : d.y0 + i;
        std::memmove(p + yy * stride_ + d.x0, from.px_ + (yy + oy) * from.stride_ + d.x0 + ox,
                     size_t(d.w()) * 4);
    }
}
void Bitmap::put(const Bitmap& from, int x, int y) {
    blitRows({edit(), stride_, box()}, box(), from, from.trim(), x, y);
}
void Bitmap::put(const std::vector<Put>& all) {
    std::vector<const RowTrim*> trims;
    for (auto& p : all) trims.push_back(p.from->trim());
    Surface to{edit(), stride_, box()};
    int band = std::max(16, (h_ + bandThreads() * 4 - 1) / (bandThreads() * 4));
    if (bandThreads() == 1) band = h_;
    parallel((h_ + band - 1) / band, [&](int i) {
        IRect area = IRect{0, i * band, w_, (i + 1) * band} & IRect(box());
        for (size_t k = 0; k < all.size(); ++k)
            if (all[k].y < area.y1 && all[k].y + all[k].from->h_ > area.y0)
                blitRows(to, area, *all[k].from, trims[k], all[k].x, all[k].y);
    });
}
void Bitmap::put(const Bitmap& from, Area area, int x, int y) {
    IRect a = area, s = a & from.box(),
          d = IRect{x + s.x0 - a.x0, y + s.y0 - a.y0, x + s.x1 - a.x0, y + s.y1 - a.y0} & IRect(box());
    uint32_t* p = edit();
    for (int yy = d.y0; yy < d.y1; ++yy)
        px->over(p + yy * stride_ + d.x0, from.px_ + (yy - y + a.y0) * from.stride_ + d.x0 - x + a.x0, d.w());
}
void Bitmap::draw(const Bitmap& from, const DrawOptions& o) {
    auto p = make<Picture>(Ref<const Bitmap>(&from));
    p->smooth = o.smooth;
    p->snap = false;
    draw(*p, o);
}
void Bitmap::draw(DisplayObject& tree, const DrawOptions& o) {
    IRect view = box();
    if (o.clip)
        view = view & IRect{int(o.clip->x), int(o.clip->y), int(o.clip->right()), int(o.clip->bottom())};
    if (view.empty()) return;
    Recorder r(view);
    r.tree(tree, o.matrix, o.color, o.blend);
    r.finish();
    r.run({edit(), stride_, box()}, view);
}
void Bitmap::nineSlice(const Bitmap& from, int row, int column, Area target) {
    column = std::clamp(column, 0, from.w_ - 1);
    row = std::clamp(row, 0, from.h_ - 1);
    const int w = std::max(target.w, from.w_), h = std::max(target.h, from.h_);
    const int sx[4] = {0, column, column + 1, from.w_}, sy[4] = {0, row, row + 1, from.h_};
    const int dx[4] = {0, column, w - (from.w_ - column - 1), w},
              dy[4] = {0, row, h - (from.h_ - row - 1), h};
    Recorder r(box());
    for (int j = 0; j < 3; ++j)
        for (int i = 0; i < 3; ++i) {
            const IRect s{sx[i], sy[j], sx[i + 1], sy[j + 1]}, d{dx[i], dy[j], dx[i + 1], dy[j + 1]};
            if (s.empty() || d.empty()) continue;
            // By nearest pixels: the neighbours' colours never bleed in, and no seam shows.
            r.part(from, s,
                   {float(d.w()) / float(s.w()), 0, 0, float(d.h()) / float(s.h()), float(target.x + d.x0),
                    float(target.y + d.y0)},
                   false, true);
        }
    r.finish();
    r.run({edit(), stride_, box()}, box());
}

void Bitmap::colorTransform(Area where, const ColorTransform& c) {
    const IRect area = IRect(where) & box();
    const Tint t = Tint::from(c);
    uint32_t* p = edit();
    if (t.kind)
        for (int y = area.y0; y < area.y1; ++y)
            platform::px->tint(p + y * stride_ + area.x0, std::max(0, area.w()), t);
}
void Bitmap::setAlpha(const Bitmap& from, Area area, int x, int y) {
    const IRect s = IRect(area) & from.box();
    const IRect d =
        IRect{x + s.x0 - area.x, y + s.y0 - area.y, x + s.x1 - area.x, y + s.y1 - area.y} & IRect(box());
    uint32_t* p = edit();
    for (int yy = d.y0; yy < d.y1; ++yy)
        for (int xx = d.x0; xx < d.x1; ++xx) {
            uint32_t& q = p[yy * stride_ + xx];
            const uint32_t a = from.px_[(yy - y + area.y) * from.stride_ + xx - x + area.x] >> 24;
            q = premul((platform::straight(q).argb & 0xffffff) | a << 24);
        }
}
void Bitmap::flip(Flip way, int cw, int ch) {
    cw = cw > 0 ? std::min(cw, w_) : w_;
    ch = ch > 0 ? std::min(ch, h_) : h_;
    uint32_t* p = edit();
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
    uint32_t* p = edit();
    const auto at = [n](float f) { return uint32_t(double(std::clamp(f, 0.f, 1.f)) * n + 0.5); };
    for (uint32_t i = at(from), e = at(to); i < e; ++i) {
        const uint32_t k = place(i);
        p[k / uint32_t(w_) * uint32_t(stride_) + k % uint32_t(w_)] = 0;
    }
}

Ref<Bitmap> noiseBitmap(int w, int h, float baseX, float baseY, int octaves, uint32_t seed) {
    auto out = make<Bitmap>(w, h);
    std::vector<float> sum(size_t(out->width()) * size_t(out->height()), 0.f);
    float total = 0, weight = 1;
    for (int o = 0; o < std::clamp(octaves, 1, 10); ++o, weight /= 2) {
        // Whole numbers of cells, so that the last one meets the first.
        const int nx = std::max(1, int(float(w) / std::max(1.f, baseX) + 0.5f)) << o,
                  ny = std::max(1, int(float(h) / std::max(1.f, baseY) + 0.5f)) << o;
        auto slope = [&](int x, int y, float dx, float dy) {
            uint32_t k = (uint32_t(x % nx) * 0x8da6b343u) ^ (uint32_t(y % ny) * 0xd8163841u) ^
                         (seed + uint32_t(o)) * 0xcb1ab31fu;
            k = (k ^ k >> 15) * 0x2c1b3c6du;
            k ^= k >> 12;
            const float a = float(k & 1023) * 6.2831853f / 1024;
            return std::cos(a) * dx + std::sin(a) * dy;
        };
        auto soft = [](float t) { return t * t * t * (t * (t * 6 - 15) + 10); };
        for (int y = 0; y < out->height(); ++y)
            for (int x = 0; x < out->width(); ++x) {
                const float fx = (float(x) + 0.5f) * float(nx) / float(w),
                            fy = (float(y) + 0.5f) * float(ny) / float(h);
                const int ix = int(fx), iy = int(fy);
                const float dx = fx - float(ix), dy = fy - float(iy), u = soft(dx), v = soft(dy);
                const float a = slope(ix, iy, dx, dy), b = slope(ix + 1, iy, dx - 1, dy),
                            c = slope(ix, iy + 1, dx, dy - 1), d = slope(ix + 1, iy + 1, dx - 1, dy - 1);
                sum[size_t(y * out->width() + x)] +=
                    weight * ((a + (b - a) * u) * (1 - v) + (c + (d - c) * u) * v);
            }
        total += weight;
    }
    uint32_t* p = out->edit();
    for (int y = 0; y < out->height(); ++y)
        for (int x = 0; x < out->width(); ++x) {
            const float v = 128 + 180 * sum[size_t(y * out->width() + x)] / total * 1.4f;
            const uint32_t g = uint32_t(std::clamp(v, 0.f, 255.f));
            p[y * out->stride() + x] = 0xff000000u | g << 16 | g << 8 | g;
        }
    return out;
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
        const uint32_t* p = px_ + y * stride_;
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
    uint32_t* d = half_->edit();
    for (int y = 0; y < h; ++y)
        for (int x = 0; x < w; ++x) {
            int x1 = std::min(2 * x + 1, w_ - 1), y0 = 2 * y * stride_,
                y1 = std::min(2 * y + 1, h_ - 1) * stride_;
            uint32_t p[4] = {px_[y0 + 2 * x], px_[y0 + x1], px_[y1 + 2 * x], px_[y1 + x1]}, lo = 0x20002,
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

// ---- files -------------------------------------------------------------------------------------

// What a picture claims is believed only within reason: memory is taken before its pixels are read.
static bool sensible(uint64_t w, uint64_t h) {
    return w && h && w <= 16384 && h <= 16384 && w * h <= 40'000'000;
}

static Ref<Bitmap> decodePng(const void* data, size_t size) {
    png_image im{};
    im.version = PNG_IMAGE_VERSION;
    if (!png_image_begin_read_from_memory(&im, data, size)) return {};
    im.format = PNG_FORMAT_BGRA;
    if (!sensible(im.width, im.height)) return png_image_free(&im), nullptr;
    auto b = make<Bitmap>(int(im.width), int(im.height));
    uint32_t* p = b->edit();
    if (!png_image_finish_read(&im, nullptr, p, b->stride() * 4, nullptr)) return {};
    for (int y = 0; y < b->height(); ++y)
        for (int x = 0; x < b->width(); ++x) {
            uint32_t& c = p[y * b->stride() + x];
            if (c >> 24 != 255) c = premul(c);
        }
    return b;
}
struct JpegError {
    jpeg_error_mgr base;
    jmp_buf jump;
};
static Ref<Bitmap> decodeJpeg(const void* data, size_t size) {
    jpeg_decompress_struct j;
    JpegError e;
    j.err = jpeg_std_error(&e.base);
    e.base.error_exit = [](j_common_ptr c) { longjmp(reinterpret_cast<JpegError*>(c->err)->jump, 1); };
    e.base.output_message = [](j_common_ptr) {};
    jpeg_create_decompress(&j);
    Bitmap* volatile b = nullptr;
    if (setjmp(e.jump)) {
        jpeg_destroy_decompress(&j);
        if (b) b->release();
        return {};
    }
    jpeg_mem_src(&j, static_cast<const unsigned char*>(data), static_cast<unsigned long>(size));
    jpeg_read_header(&j, TRUE);
    if (!sensible(j.image_width, j.image_height)) longjmp(e.jump, 1);
    j.out_color_space = JCS_EXT_BGRA;
    jpeg_start_decompress(&j);
    b = make<Bitmap>(int(j.output_width), int(j.output_height)).detach();
    uint32_t* p = b->edit();
    while (j.output_scanline < j.output_height) {
        JSAMPROW row = reinterpret_cast<JSAMPROW>(p + j.output_scanline * unsigned(b->stride()));
        jpeg_read_scanlines(&j, &row, 1);
    }
    jpeg_finish_decompress(&j);
    jpeg_destroy_decompress(&j);
    return Ref<Bitmap>::adopt(b);
}
Ref<Bitmap> decodePicture(const void* data, size_t size) {
    auto* p = static_cast<const unsigned char*>(data);
    if (size > 8 && p[0] == 0x89 && p[1] == 'P') return decodePng(data, size);
    if (size > 8 && p[0] == 0xff && p[1] == 0xd8) return decodeJpeg(data, size);
    return {};
}
std::string Bitmap::straight() const {
    std::string out(size_t(w_) * size_t(h_) * 4, '\0');
    char* o = out.data();
    for (int y = 0; y < h_; ++y)
        for (int x = 0; x < w_; ++x) {
            const uint32_t c = platform::straight(px_[y * stride_ + x]).argb;
            for (int s = 24; s >= 0; s -= 8) *o++ = char(c >> s);
        }
    return out;
}
void Bitmap::setStraight(std::string_view bytes) {
    uint32_t* p = edit();
    for (size_t i = 0; i + 4 <= bytes.size() && i / 4 < size_t(w_) * size_t(h_); i += 4) {
        uint32_t c = 0;
        for (size_t k = 0; k < 4; ++k) c = c << 8 | uint8_t(bytes[i + k]);
        p[i / 4 / size_t(w_) * size_t(stride_) + i / 4 % size_t(w_)] = premul(c);
    }
}
std::string Bitmap::png() const {
    std::vector<uint32_t> s(size_t(w_) * size_t(h_));
    for (int y = 0; y < h_; ++y)
        for (int x = 0; x < w_; ++x) s[size_t(y * w_ + x)] = platform::straight(px_[y * stride_ + x]).argb;
    png_image im{};
    im.version = PNG_IMAGE_VERSION;
    im.width = png_uint_32(w_);
    im.height = png_uint_32(h_);
    im.format = PNG_FORMAT_BGRA;
    png_alloc_size_t size = 0;
    if (!png_image_write_get_memory_size(im, size, 0, s.data(), w_ * 4, nullptr)) return {};
    std::string out(size, '\0');
    if (!png_image_write_to_memory(&im, out.data(), &size, 0, s.data(), w_ * 4, nullptr)) return {};
    out.resize(size);
    return out;
}
bool Bitmap::savePng(const char* path) const {
    const std::string data = png();
    FILE* f = data.empty() ? nullptr : std::fopen(path, "wb");
    if (!f) return false;
    const bool written = std::fwrite(data.data(), 1, data.size(), f) == data.size();
    return std::fclose(f) == 0 && written;
}

}  // namespace platform
