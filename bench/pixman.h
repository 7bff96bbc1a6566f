// Other people's way to draw the same, to measure ours by.
#pragma once
#include <pixman.h>
#include "bench.h"

struct Image {  // a bitmap as pixman sees it
    Ref<const Bitmap> bitmap;
    pixman_image_t* image;
    explicit Image(Ref<const Bitmap> b)
        : bitmap(b),
          image(pixman_image_create_bits(PIXMAN_a8r8g8b8, b->width(), b->height(),
                                         const_cast<uint32_t*>(b->pixels()), b->stride() * 4)) {}
    Image(const Image&) = delete;
    ~Image() { pixman_image_unref(image); }
};
