#include "platform/draw/bitmap.h"
#include <csetjmp>
#include <cstdio>
#include <cstring>
#include <vector>
#include <jpeglib.h>
#include <jerror.h>
#include <png.h>
#include "platform/base/jobs.h"
#include "platform/base/log.h"
#include "platform/draw/px.h"

// Both libraries report a broken file by a jump out of the call. What must survive it is made before setjmp.
namespace platform {
namespace {

// What a picture claims is believed only within reason: memory is taken before its pixels are read.
bool sensible(uint64_t w, uint64_t h) { return w && h && w <= 16384 && h <= 16384 && w * h <= 40'000'000; }

Ref<Bitmap> decodePng(std::string_view file) {
    png_structp png = png_create_read_struct(
        PNG_LIBPNG_VER_STRING, nullptr, [](png_structp p, png_const_charp) { png_longjmp(p, 1); },
        [](png_structp, png_const_charp) {});
    png_infop info = png_create_info_struct(png);
    Bitmap* volatile made = nullptr;
    if (setjmp(png_jmpbuf(png))) {
        png_destroy_read_struct(&png, &info, nullptr);
        if (made) made->release();
        return {};
    }
    png_set_read_fn(png, &file, [](png_structp p, png_bytep to, size_t n) {
        auto& rest = *static_cast<std::string_view*>(png_get_io_ptr(p));
        if (rest.size() < n) png_error(p, "too short");
        std::memcpy(to, rest.data(), n);
        rest.remove_prefix(n);
    });
    png_read_info(png, info);
    const uint32_t w = png_get_image_width(png, info), h = png_get_image_height(png, info);
    if (!sensible(w, h)) png_error(png, "too large");
    // Gamma and colour profiles are left aside: maps are read back by the numbers in their files.
    png_set_expand(png);
    png_set_scale_16(png);
    png_set_gray_to_rgb(png);
    png_set_filler(png, 255, PNG_FILLER_AFTER);
    png_set_bgr(png);
    const int passes = png_set_interlace_handling(png);
    png_read_update_info(png, info);
    Bitmap* b = make<Bitmap>(int(w), int(h)).detach();
    made = b;
    uint32_t* p = b->edit();
    for (int pass = 1; pass <= passes; ++pass)
        for (uint32_t y = 0; y < h; ++y) {
            uint32_t* row = p + size_t(y) * size_t(b->stride());
            png_read_row(png, reinterpret_cast<png_bytep>(row), nullptr);
            for (uint32_t x = 0; x < w && pass == passes; ++x)
                if (row[x] >> 24 != 255) row[x] = premul(row[x]);
        }
    png_read_end(png, nullptr);
    png_destroy_read_struct(&png, &info, nullptr);
    return Ref<Bitmap>::adopt(b);
}

struct JpegError {
    jpeg_error_mgr base;
    jmp_buf jump;
    static void stop(j_common_ptr c) { longjmp(reinterpret_cast<JpegError*>(c->err)->jump, 1); }
};
Ref<Bitmap> decodeJpeg(std::string_view file) {
    jpeg_decompress_struct j;
    JpegError e;
    j.err = jpeg_std_error(&e.base);
    e.base.error_exit = JpegError::stop;
    e.base.emit_message = [](j_common_ptr c, int) {  // half a file would give a half grey picture
        if (c->err->msg_code == JWRN_JPEG_EOF) JpegError::stop(c);
    };
    jpeg_progress_mgr progress{};  // a small file may ask for endless refinements of a large picture
    progress.progress_monitor = [](j_common_ptr c) {
        if (reinterpret_cast<j_decompress_ptr>(c)->input_scan_number > 100) JpegError::stop(c);
    };
    Bitmap* volatile made = nullptr;
    jpeg_create_decompress(&j);
    if (setjmp(e.jump)) {
        jpeg_destroy_decompress(&j);
        if (made) made->release();
        return {};
    }
    j.progress = &progress;
    jpeg_mem_src(&j, reinterpret_cast<const unsigned char*>(file.data()), file.size());
    jpeg_read_header(&j, TRUE);
    if (!sensible(j.image_width, j.image_height)) JpegError::stop(reinterpret_cast<j_common_ptr>(&j));
    j.out_color_space = JCS_EXT_BGRA;
    jpeg_start_decompress(&j);
    Bitmap* b = make<Bitmap>(int(j.output_width), int(j.output_height)).detach();
    made = b;
    uint32_t* p = b->edit();
    while (j.output_scanline < j.output_height) {
        auto row = reinterpret_cast<JSAMPROW>(p + size_t(j.output_scanline) * size_t(b->stride()));
        jpeg_read_scanlines(&j, &row, 1);
    }
    jpeg_finish_decompress(&j);
    jpeg_destroy_decompress(&j);
    return Ref<Bitmap>::adopt(b);
}

}  // namespace

Ref<Bitmap> decodePicture(const void* data, size_t size) {
    const std::string_view file(static_cast<const char*>(data), size);
    if (file.starts_with("\x89PNG")) return decodePng(file);
    if (file.starts_with("\xff\xd8")) return decodeJpeg(file);
    return {};
}
void decodePicture(Object* owner, std::string file, std::string name, Fn<void(Ref<Bitmap>)> done) {
    inBackground(
        owner, [file = std::move(file)] { return decodePicture(file.data(), file.size()); },
        [name = std::move(name), done = std::move(done)](Ref<Bitmap> b) {
            if (!b) logLine("This is no picture: " + name);
            done(std::move(b));
        });
}

std::string Bitmap::straight() const {
    std::string out(size_t(w_) * size_t(h_) * 4, '\0');
    char* o = out.data();
    for (int y = 0; y < h_; ++y)
        for (int x = 0; x < w_; ++x) {
            const uint32_t c = platform::straight(pixels()[y * stride_ + x]).argb;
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
        for (int x = 0; x < w_; ++x)
            s[size_t(y * w_ + x)] = platform::straight(pixels()[y * stride_ + x]).argb;
    png_image im{};
    im.version = PNG_IMAGE_VERSION;
    im.width = png_uint_32(w_);
    im.height = png_uint_32(h_);
    im.format = PNG_FORMAT_BGRA;
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(im);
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
