/*
 * Tints by a factor for each channel, or by an overlay of one flat colour.
 */
#include "core/utils/BitmapUtils.h"

namespace core {

ColorTransform tintGreyscale(Color color, float strength) {
    // A channel of 51 at strength 0.5 gives 0.6; strength 0 gives 1, no change.
    const auto part = [&](int shift) { return 1 + (float(color.argb >> shift & 255) / 255 - 1) * strength; };
    return {part(16), part(8), part(0)};
}
void tintGreyscaleOverlay(Bitmap& bitmap, Color color) {
    const auto before = bitmap.clone();
    const Area all{0, 0, bitmap.width(), bitmap.height()};
    bitmap.draw(*make<Bitmap>(all.w, all.h, Color::rgb(color.argb)), {.blend = Blend::Overlay});
    // The rectangle also covers transparent places, so the old alpha is put back.
    bitmap.setAlpha(*before, all, 0, 0);
}

}  // namespace core
