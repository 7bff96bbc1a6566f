/*
 * Turns PNG and JPEG files into premultiplied pictures, and pictures into PNG files or plain
 * straight bytes. decodePicture() chooses the decoder by the first bytes. Both decoders check the
 * claimed size before they take memory for pixels, and hold the new picture by a bare pointer,
 * because a jump out of the library runs no destructors; the code at setjmp then releases it by
 * hand. The background form passes its result to `done` whether or not there is a picture.
 */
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

// Both libraries report a broken file by a jump out of the call. Variables that are needed after it are made
// before setjmp.
namespace platform {
namespace {

// What a picture claims is believed only within reason: memory is taken before its pixels are read.
bool sensible(uint64_t width, uint64_t height) {
    // The sides are checked first, so the product cannot overflow. 16384 by 2441 passes and 16384
    // by 2442 does not. The limit lies below the 2^26 pixels of Bitmap, so its constructor never
    // shrinks a decoded picture, and the decoders may write every row.
    return width && height && width <= 16384 && height <= 16384 && width * height <= 40'000'000;
}

Ref<Bitmap> decodePng(std::string_view file) {
    png_structp png = png_create_read_struct(
        PNG_LIBPNG_VER_STRING, nullptr, [](png_structp png, png_const_charp) { png_longjmp(png, 1); },
        [](png_structp, png_const_charp) {});
    png_infop info = png_create_info_struct(png);
    // Volatile because it is set after setjmp: an ordinary local changed since then has no defined
    // value after the jump.
    Bitmap* volatile made = nullptr;
    if (setjmp(png_jmpbuf(png))) {
        png_destroy_read_struct(&png, &info, nullptr);
        if (made) made->release();
        return {};
    }
    // Each call takes its bytes off the front of `file`, which therefore has to outlive all
    // reading. Asking for more than is left counts as an error.
    png_set_read_fn(png, &file, [](png_structp png, png_bytep to, size_t size) {
        auto& rest = *static_cast<std::string_view*>(png_get_io_ptr(png));
        if (rest.size() < size) png_error(png, "too short");
        std::memcpy(to, rest.data(), size);
        rest.remove_prefix(size);
    });
    png_read_info(png, info);
    const uint32_t width = png_get_image_width(png, info), height = png_get_image_height(png, info);
    if (!sensible(width, height)) png_error(png, "too large");
    // Gamma and colour profiles are left aside: maps are read back by the numbers in their files.
    png_set_expand(png);
    // From here on the steps bring each kind of PNG to 8 bits in the order B, G, R, A, which is
    // one ARGB number on a little-endian machine. Files without alpha get 255.
    png_set_scale_16(png);
    png_set_gray_to_rgb(png);
    png_set_filler(png, 255, PNG_FILLER_AFTER);
    png_set_bgr(png);
    const int passes = png_set_interlace_handling(png);
    png_read_update_info(png, info);
    Bitmap* bitmap = make<Bitmap>(int(width), int(height)).detach();
    made = bitmap;
    uint32_t* pixels = bitmap->edit();
    for (int pass = 1; pass <= passes; ++pass)
        for (uint32_t y = 0; y < height; ++y) {
            uint32_t* row = pixels + size_t(y) * size_t(bitmap->stride());
            // An interlaced picture is completed over several passes that build on what the row
            // already holds. Premultiplying must wait for the last pass, or earlier pixels would
            // be multiplied more than once.
            png_read_row(png, reinterpret_cast<png_bytep>(row), nullptr);
            for (uint32_t x = 0; x < width && pass == passes; ++x)
                if (row[x] >> 24 != 255) row[x] = premul(row[x]);
        }
    // An error after the last row still jumps back and refuses the whole picture.
    png_read_end(png, nullptr);
    png_destroy_read_struct(&png, &info, nullptr);
    return Ref<Bitmap>::adopt(bitmap);
}

// `base` has to stay the first member: the library only knows its address, and stop() casts that
// back to the whole struct.
struct JpegError {
    jpeg_error_mgr base;
    jmp_buf jump;
    static void stop(j_common_ptr c) { longjmp(reinterpret_cast<JpegError*>(c->err)->jump, 1); }
};
Ref<Bitmap> decodeJpeg(std::string_view file) {
    jpeg_decompress_struct jpeg;
    JpegError error;
    jpeg.err = jpeg_std_error(&error.base);
    // Set after jpeg_std_error(), which fills in the default handlers; the default for errors
    // would end the program.
    error.base.error_exit = JpegError::stop;
    // Other warnings pass without a word, so a slightly damaged file still gives a picture.
    error.base.emit_message = [](j_common_ptr common, int) {  // a file that is cut off is refused
        if (common->err->msg_code == JWRN_JPEG_EOF) JpegError::stop(common);
    };
    jpeg_progress_mgr progress{};  // a small file may ask for endless refinements of a large picture
    progress.progress_monitor = [](j_common_ptr common) {
        if (reinterpret_cast<j_decompress_ptr>(common)->input_scan_number > 100) JpegError::stop(common);
    };
    Bitmap* volatile made = nullptr;
    jpeg_create_decompress(&jpeg);
    if (setjmp(error.jump)) {
        jpeg_destroy_decompress(&jpeg);
        if (made) made->release();
        return {};
    }
    // Must follow jpeg_create_decompress(), which clears the struct except for a few fields such
    // as err.
    jpeg.progress = &progress;
    jpeg_mem_src(&jpeg, reinterpret_cast<const unsigned char*>(file.data()), file.size());
    jpeg_read_header(&jpeg, TRUE);
    if (!sensible(jpeg.image_width, jpeg.image_height))
        JpegError::stop(reinterpret_cast<j_common_ptr>(&jpeg));
    // This format sets alpha to 255, so the pixels need no premultiplying.
    jpeg.out_color_space = JCS_EXT_BGRA;
    jpeg_start_decompress(&jpeg);
    Bitmap* bitmap = make<Bitmap>(int(jpeg.output_width), int(jpeg.output_height)).detach();
    made = bitmap;
    uint32_t* pixels = bitmap->edit();
    // jpeg_read_scanlines() advances output_scanline itself, which moves the row pointer on and
    // ends the loop.
    while (jpeg.output_scanline < jpeg.output_height) {
        auto row =
            reinterpret_cast<JSAMPROW>(pixels + size_t(jpeg.output_scanline) * size_t(bitmap->stride()));
        jpeg_read_scanlines(&jpeg, &row, 1);
    }
    jpeg_finish_decompress(&jpeg);
    jpeg_destroy_decompress(&jpeg);
    return Ref<Bitmap>::adopt(bitmap);
}

}  // namespace

Ref<Bitmap> decodePicture(std::string_view file) {
    if (file.starts_with("\x89PNG")) return decodePng(file);
    if (file.starts_with("\xff\xd8")) return decodeJpeg(file);
    return {};
}
void decodePicture(Object* owner, std::string file, std::string name, Fn<void(Ref<Bitmap>)> done) {
    // The bytes are moved into the job, so the caller need not keep them while it runs.
    inBackground(
        owner, [file = std::move(file)] { return decodePicture(file); },
        [name = std::move(name), done = std::move(done)](Ref<Bitmap> bitmap) {
            if (!bitmap) logLine("This is no picture: " + name);
            done(std::move(bitmap));
        });
}

// Writes the highest byte first whatever the machine's byte order, and leaves out the padding at
// the end of rows.
std::string Bitmap::straight() const {
    std::string out(size_t(w_) * size_t(h_) * 4, '\0');
    char* to = out.data();
    for (int y = 0; y < h_; ++y)
        for (int x = 0; x < w_; ++x) {
            const uint32_t color = platform::straight(pixels()[y * stride_ + x]).argb;
            for (int shift = 24; shift >= 0; shift -= 8) *to++ = char(color >> shift);
        }
    return out;
}
void Bitmap::setStraight(std::string_view bytes) {
    uint32_t* pixels = edit();
    // Stops at whichever ends first: too few bytes leave the remaining pixels as they were, while
    // surplus bytes and an incomplete last group are ignored.
    for (size_t i = 0; i + 4 <= bytes.size() && i / 4 < size_t(w_) * size_t(h_); i += 4) {
        uint32_t color = 0;
        for (size_t part = 0; part < 4; ++part) color = color << 8 | uint8_t(bytes[i + part]);
        pixels[i / 4 / size_t(w_) * size_t(stride_) + i / 4 % size_t(w_)] = premul(color);
    }
}
std::string Bitmap::png() const {
    std::vector<uint32_t> colors(size_t(w_) * size_t(h_));
    for (int y = 0; y < h_; ++y)
        for (int x = 0; x < w_; ++x)
            colors[size_t(y * w_ + x)] = platform::straight(pixels()[y * stride_ + x]).argb;
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = png_uint_32(w_);
    image.height = png_uint_32(h_);
    image.format = PNG_FORMAT_BGRA;
    // An upper bound for any picture of this size, so one write is enough; `size` then holds the
    // true length. A failure gives an empty string.
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
    std::string out(size, '\0');
    if (!png_image_write_to_memory(&image, out.data(), &size, 0, colors.data(), w_ * 4, nullptr)) return {};
    out.resize(size);
    return out;
}
bool Bitmap::savePng(const char* path) const {
    const std::string data = png();
    // The file is opened only once there is data, so a failed encoding does not empty an existing
    // file.
    FILE* file = data.empty() ? nullptr : std::fopen(path, "wb");
    if (!file) return false;
    const bool written = std::fwrite(data.data(), 1, data.size(), file) == data.size();
    // fclose() comes first so that the file is closed even after a short write. It also reports
    // errors that show only when the buffer is flushed.
    return std::fclose(file) == 0 && written;
}

}  // namespace platform
