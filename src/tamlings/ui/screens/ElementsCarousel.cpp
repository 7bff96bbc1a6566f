#include "tamlings/ui/screens/ElementsCarousel.h"
#include <algorithm>
#include <cmath>
#include "tamlings/data/Element.h"
#include "tamlings/remote/paths.h"

namespace tamlings {

ElementsCarousel::ElementsCarousel(float radiusX, float radiusY, float speed)
    : radiusX_(radiusX), radiusY_(radiusY), speed_(speed) {
    for (int element = 1; element <= 6; ++element) {
        auto icon = add(make<ContentPicture>(core::RemotePicture::Fit{.fadeIn = true}));
        icon->path = elementSign(element, "huge");
        icons_.push_back(icon);
    }
}
void ElementsCarousel::load() {
    for (int element = 1; element <= 6; ++element)
        core::AssetRetriever::getImageAsset(contentPath(elementSign(element, "huge")), &app(), [](auto) {});
}
void ElementsCarousel::paint(Recorder& recorder) {
    double angle = (gameTime() - start_) * 30 * double(speed_);
    for (auto& icon : icons_) {
        icon->x = float(std::cos(angle)) * radiusX_;
        icon->y = float(std::sin(angle)) * radiusY_;
        icon->scaleX = icon->scaleY = 1 + (icon->y - radiusY_) / (4 * radiusY_);  // lower signs are nearer
        angle += M_PI / 3;
    }
    std::vector<Ref<ContentPicture>> byDepth = icons_;
    std::ranges::sort(byDepth, [](auto& a, auto& b) { return a->y < b->y; });
    for (auto& icon : byDepth) add(icon);
    Container::paint(recorder);
}

}  // namespace tamlings
