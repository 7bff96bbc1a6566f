#include "platform/draw/render.h"
#include <algorithm>
#include <atomic>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#if !defined(DL_LEAN)  // the core alone, for trying other machines
#include <jpeglib.h>
#include <png.h>
#endif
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
Bitmap::~Bitmap() {
    std::free(px_);
    delete trim_;
}

uint32_t* Bitmap::edit() {
    content_ = ++contents;
    return px_;
}
Color Bitmap::pixel(int x, int y) const {
    return x < 0 || y < 0 || x >= w_ || y >= h_ ? Color(0) : straight(px_[y * stride_ + x]);
}
Ref<Bitmap> Bitmap::clone() const { return clone(box()); }
Ref<Bitmap> Bitmap::clone(Area part) const {
    auto b = make<Bitmap>(part.w, part.h);
    b->set(*this, part, 0, 0);
    return b;
}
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
    r.tree(tree, o.matrix, o.color);
    if (o.blend != Blend::Normal)
        for (auto& c : r.cmds)
            if (c.blend == Blend::Normal) c.blend = o.blend;
    r.finish();
    r.run({edit(), stride_, box()}, view);
}
void Bitmap::nineSlice(const Bitmap& from, Area middle, Area target) {
    IRect m = middle, to = target;
    int sx[4] = {0, m.x0, m.x1, from.w_}, sy[4] = {0, m.y0, m.y1, from.h_};
    int dx[4] = {to.x0, to.x0 + m.x0, to.x1 - (from.w_ - m.x1), to.x1},
        dy[4] = {to.y0, to.y0 + m.y0, to.y1 - (from.h_ - m.y1), to.y1};
    Recorder r(box());
    for (int j = 0; j < 3; ++j)
        for (int i = 0; i < 3; ++i) {
            IRect s{sx[i], sy[j], sx[i + 1], sy[j + 1]}, d{dx[i], dy[j], dx[i + 1], dy[j + 1]};
            if (s.empty() || d.empty()) continue;
            if (s.w() == d.w() && s.h() == d.h()) {
                put(from, Area{s.x0, s.y0, s.w(), s.h()}, d.x0, d.y0);
                continue;
            }
            // Stretched by nearest pixels: the neighbours' colours never bleed in, and no seam shows.
            r.part(from, s, {float(d.w()) / s.w(), 0, 0, float(d.h()) / s.h(), float(d.x0), float(d.y0)},
                   false, true);
        }
    r.finish();
    r.run({edit(), stride_, box()}, box());
}

const RowTrim* Bitmap::trim() const {
    if (trimOf_ == content_) return trim_;
    if (seen_ != content_) {
        seen_ = content_;
        return nullptr;
    }  // worth it from the second use on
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
    trimOf_ = content_;
    return trim_;
}

const Bitmap& Bitmap::half() const {
    if (halfOf_ == content_) return *half_;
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
    halfOf_ = content_;
    return *half_;
}

#if !defined(DL_LEAN)
// ---- files -------------------------------------------------------------------------------------

static Ref<Bitmap> decodePng(const void* data, size_t size) {
    png_image im{};
    im.version = PNG_IMAGE_VERSION;
    if (!png_image_begin_read_from_memory(&im, data, size)) return {};
    im.format = PNG_FORMAT_BGRA;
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
bool Bitmap::savePng(const char* path) const {
    std::vector<uint32_t> s(size_t(w_) * size_t(h_));
    for (int y = 0; y < h_; ++y)
        for (int x = 0; x < w_; ++x) s[size_t(y * w_ + x)] = straight(px_[y * stride_ + x]).argb;
    png_image im{};
    im.version = PNG_IMAGE_VERSION;
    im.width = png_uint_32(w_);
    im.height = png_uint_32(h_);
    im.format = PNG_FORMAT_BGRA;
    return png_image_write_to_file(&im, path, 0, s.data(), w_ * 4, nullptr);
}

#endif

}  // namespace platform
