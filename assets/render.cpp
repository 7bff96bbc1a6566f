// Converts any number of SVG files into PNG or JPEG, because starting a program for each takes longer than drawing it.
// A request is a line "png ZOOM LENGTH" or "jpeg ZOOM LENGTH", followed by that many bytes of SVG. The answer is a line
// "done LENGTH" with the picture, or "failed LENGTH" with the error.
#include <cmath>
#include <iostream>
#include <memory>
#include <stdexcept>
#include <string>
#include <vector>
#include <cairo.h>
#include <jpeglib.h>
#include <librsvg/rsvg.h>
#include <png.h>

using Picture = std::unique_ptr<cairo_surface_t, decltype(&cairo_surface_destroy)>;

static void check(GError* error) {
    if (error) throw std::runtime_error(error->message);
}

static Picture draw(const std::string& svg, double zoom, bool onWhite) {
    GError* error = nullptr;
    const std::unique_ptr<GInputStream, decltype(&g_object_unref)> text(
        g_memory_input_stream_new_from_data(svg.data(), gssize(svg.size()), nullptr), g_object_unref);
    const std::unique_ptr<RsvgHandle, decltype(&g_object_unref)> drawing(
        rsvg_handle_new_from_stream_sync(text.get(), nullptr, RSVG_HANDLE_FLAG_UNLIMITED, nullptr, &error),
        g_object_unref);
    check(error);
    double width = 0, height = 0;
    if (!rsvg_handle_get_intrinsic_size_in_pixels(drawing.get(), &width, &height))
        throw std::runtime_error("it has no width and height");
    Picture picture(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, int(std::lround(width * zoom)),
                                               int(std::lround(height * zoom))),
                    cairo_surface_destroy);
    std::unique_ptr<cairo_t, decltype(&cairo_destroy)> pen(cairo_create(picture.get()), cairo_destroy);
    if (onWhite) {
        cairo_set_source_rgb(pen.get(), 1, 1, 1);
        cairo_paint(pen.get());
    }
    cairo_scale(pen.get(), zoom, zoom);
    const RsvgRectangle all{0, 0, width, height};
    rsvg_handle_render_document(drawing.get(), pen.get(), &all, &error);
    check(error);
    cairo_surface_flush(picture.get());
    return picture;
}

// Cairo multiplies colours by their opacity, PNG does not.
static std::vector<unsigned char> straight(cairo_surface_t* picture) {
    const int width = cairo_image_surface_get_width(picture),
              height = cairo_image_surface_get_height(picture);
    std::vector<unsigned char> pixels(size_t(width) * height * 4);
    unsigned char* to = pixels.data();
    for (int y = 0; y < height; ++y) {
        const unsigned char* from =
            cairo_image_surface_get_data(picture) + y * cairo_image_surface_get_stride(picture);
        for (int x = 0; x < width; ++x, from += 4, to += 4) {
            const int opacity = from[3];
            if (opacity == 0) continue;
            to[0] = (from[2] * 255 + opacity / 2) / opacity;
            to[1] = (from[1] * 255 + opacity / 2) / opacity;
            to[2] = (from[0] * 255 + opacity / 2) / opacity;
            to[3] = opacity;
        }
    }
    return pixels;
}

static std::string png(cairo_surface_t* picture) {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = cairo_image_surface_get_width(picture);
    image.height = cairo_image_surface_get_height(picture);
    image.format = PNG_FORMAT_RGBA;
    image.flags = PNG_IMAGE_FLAG_FAST;  // no filters: for flat colours they only cost time
    const std::vector<unsigned char> pixels = straight(picture);
    std::string file(PNG_IMAGE_PNG_SIZE_MAX(image), 0);
    png_alloc_size_t length = file.size();
    if (!png_image_write_to_memory(&image, file.data(), &length, 0, pixels.data(), 0, nullptr))
        throw std::runtime_error(image.message);
    file.resize(length);
    return file;
}

// Without colour subsampling, which would blur the edges of flat colours.
static std::string jpeg(cairo_surface_t* picture) {
    jpeg_compress_struct encoder;
    jpeg_error_mgr errors;
    encoder.err = jpeg_std_error(&errors);  // exits with a message on errors
    jpeg_create_compress(&encoder);
    unsigned char* data = nullptr;
    unsigned long length = 0;
    jpeg_mem_dest(&encoder, &data, &length);
    encoder.image_width = cairo_image_surface_get_width(picture);
    encoder.image_height = cairo_image_surface_get_height(picture);
    encoder.input_components = 4;
    encoder.in_color_space = JCS_EXT_BGRX;
    jpeg_set_defaults(&encoder);
    jpeg_set_quality(&encoder, 90, TRUE);
    encoder.comp_info[0].h_samp_factor = encoder.comp_info[0].v_samp_factor = 1;
    jpeg_start_compress(&encoder, TRUE);
    JSAMPROW row = cairo_image_surface_get_data(picture);
    while (encoder.next_scanline < encoder.image_height) {
        jpeg_write_scanlines(&encoder, &row, 1);
        row += cairo_image_surface_get_stride(picture);
    }
    jpeg_finish_compress(&encoder);
    jpeg_destroy_compress(&encoder);
    const std::string file(reinterpret_cast<char*>(data), length);
    std::free(data);
    return file;
}

int main() {
    std::ios::sync_with_stdio(false);
    std::string kind, svg;
    double zoom;
    size_t length;
    while (std::cin >> kind >> zoom >> length) {
        std::cin.ignore();  // the end of the line
        svg.resize(length);
        std::cin.read(svg.data(), std::streamsize(length));
        std::string word = "done", answer;
        try {
            const Picture picture = draw(svg, zoom, kind == "jpeg");
            answer = kind == "jpeg" ? jpeg(picture.get()) : png(picture.get());
        } catch (const std::exception& why) {
            word = "failed";
            answer = why.what();
        }
        std::cout << word << ' ' << answer.size() << '\n' << answer << std::flush;
    }
}
