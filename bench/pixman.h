// Draws the same with the library pixman, to compare the speed.
#pragma once
#include <pixman.h>
#include "bench.h"

struct Image {  // a bitmap as pixman sees it
    Ref<const Bitmap> bitmap;
    pixman_image_t* image;
    explicit Image(Ref<const Bitmap> picture)
        : bitmap(picture),
          image(pixman_image_create_bits(PIXMAN_a8r8g8b8, picture->width(), picture->height(),
                                         const_cast<uint32_t*>(picture->pixels()), picture->stride() * 4)) {}
    Image(const Image&) = delete;
    ~Image() { pixman_image_unref(image); }
};
