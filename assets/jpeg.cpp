// PNG in, JPEG out: all colours at full size, so that flat ones keep their edges.
#include <cstdio>
#include <string>
#include <vector>
#include <jpeglib.h>
#include <png.h>

int main() {
    std::string in;
    char part[65536];
    for (size_t n; (n = std::fread(part, 1, sizeof part, stdin)) > 0;) in.append(part, n);
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    png_image_begin_read_from_memory(&image, in.data(), in.size());
    image.format = PNG_FORMAT_RGB;
    std::vector<JSAMPLE> pixels(PNG_IMAGE_SIZE(image));
    const png_color white{255, 255, 255};
    if (!png_image_finish_read(&image, &white, pixels.data(), 0, nullptr)) {
        std::fprintf(stderr, "%s\n", image.message);
        return 1;
    }
    jpeg_compress_struct j;
    jpeg_error_mgr errors;
    j.err = jpeg_std_error(&errors);  // ends the program, with a word why
    jpeg_create_compress(&j);
    jpeg_stdio_dest(&j, stdout);
    j.image_width = image.width;
    j.image_height = image.height;
    j.input_components = 3;
    j.in_color_space = JCS_RGB;
    jpeg_set_defaults(&j);
    jpeg_set_quality(&j, 90, TRUE);
    j.comp_info[0].h_samp_factor = j.comp_info[0].v_samp_factor = 1;
    jpeg_start_compress(&j, TRUE);
    while (j.next_scanline < j.image_height) {
        JSAMPROW row = &pixels[size_t(j.next_scanline) * j.image_width * 3];
        jpeg_write_scanlines(&j, &row, 1);
    }
    jpeg_finish_compress(&j);
    jpeg_destroy_compress(&j);
}
