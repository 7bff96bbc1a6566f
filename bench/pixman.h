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
    // Draws it turned and scaled from now on. back: from a place on the target to that on the picture.
    void turn(const Matrix& back) const {
        const pixman_f_transform exact = {{{back.a, back.c, back.tx}, {back.b, back.d, back.ty}, {0, 0, 1}}};
        pixman_transform transform;
        pixman_transform_from_pixman_f_transform(&transform, &exact);
        pixman_image_set_transform(image, &transform);
        pixman_image_set_filter(image, PIXMAN_FILTER_BILINEAR, nullptr, 0);
    }
    ~Image() { pixman_image_unref(image); }
};
