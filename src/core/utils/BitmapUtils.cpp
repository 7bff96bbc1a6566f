#include "core/utils/BitmapUtils.h"

namespace core {

ColorTransform tintGreyscale(Color c, float strength) {
    const auto part = [&](int shift) { return 1 + (float(c.argb >> shift & 255) / 255 - 1) * strength; };
    return {part(16), part(8), part(0)};
}
void tintGreyscaleOverlay(Bitmap& b, Color c) {
    const auto before = b.clone();
    const Area all{0, 0, b.width(), b.height()};
    b.draw(*make<Bitmap>(all.w, all.h, Color::rgb(c.argb)), {.blend = Blend::Overlay});
    b.setAlpha(*before, all, 0, 0);
}

}  // namespace core
