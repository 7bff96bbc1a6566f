#include "tamlings/ui/screens/ElementsCarousel.h"
#include <algorithm>
#include <cmath>
#include "tamlings/data/Element.h"
#include "tamlings/remote/paths.h"

namespace tamlings {

ElementsCarousel::ElementsCarousel(float radiusX, float radiusY, float speed)
    : radiusX_(radiusX), radiusY_(radiusY), speed_(speed) {
    pointer = pointerChildren = false;  // the signs pass over buttons
    for (int element = 1; element <= 6; ++element) {
        auto icon = add(make<ContentPicture>(core::RemotePicture::Fit{.fadeIn = true}));
        icon->path = elementSign(element, "huge");
        icons_.push_back(icon);
    }
}
// Keeps the pictures as long as the program runs: of those that nothing holds, the oldest are forgotten.
void ElementsCarousel::load() {
    for (int element = 1; element <= 6; ++element) {
        const auto sign = make<Picture>();
        core::AssetRetriever::getImageAsset(contentPath(elementSign(element, "huge")), &app(),
                                            [sign](Ref<const Bitmap> b) { sign->bitmap = std::move(b); });
    }
}
void ElementsCarousel::scatter() {
    if (scattered_ == 0) scattered_ = gameTime();
}
void ElementsCarousel::paint(Recorder& recorder) {
    double angle = (gameTime() - start_) * 30 * double(speed_);
    const float frames = scattered_ > 0 ? float(gameTime() - scattered_) * 30 : 0;
    const float faster = frames * (frames + 1) / 2;  // the way of what gains a pixel a frame in each frame
    const float radiusX = radiusX_ + 0.35f * faster, radiusY = radiusY_ + 0.05f * faster;
    if (frames > 0) alpha = std::max(0.f, 1 - 0.025f * frames);
    for (auto& icon : icons_) {
        icon->x = float(std::cos(angle)) * radiusX;
        icon->y = float(std::sin(angle)) * radiusY + below;
        icon->scaleX = icon->scaleY = 1 + (icon->y - radiusY) / (4 * radiusY);  // lower signs are nearer
        angle += M_PI / 3;
    }
    std::vector<Ref<ContentPicture>> byDepth = icons_;
    std::ranges::sort(byDepth, [](auto& a, auto& b) { return a->y < b->y; });
    for (auto& icon : byDepth) add(icon);
    Container::paint(recorder);
}

}  // namespace tamlings
