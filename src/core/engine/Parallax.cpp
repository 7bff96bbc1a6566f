#include "core/engine/Parallax.h"
#include <algorithm>
#include "core/managers/AssetRetriever.h"

namespace core::engine {

constexpr int side = 384;  // of clouds that are made here

// Many small ones are put together once. In each frame that would take seconds: some servers have a single
// pixel for every picture that is missing.
static Ref<const Bitmap> largeEnough(const Ref<const Bitmap>& picture) {
    constexpr int least = 128;
    if (!picture || (picture->width() >= least && picture->height() >= least)) return picture;
    const auto whole = [](int length) { return (least + length - 1) / length * length; };
    const auto all = make<Bitmap>(whole(picture->width()), whole(picture->height()));
    all->tile(*picture);
    return all;
}

ParallaxLayerNew::ParallaxLayerNew(const Value& r, Ref<const Bitmap> picture)
    : picture_(largeEnough(picture)) {
    r.read("xVel", xVel_);
    r.read("yVel", yVel_);
    r.read("xRatio", xRatio_);
    r.read("yRatio", yRatio_);
    if (r.has("imagePath")) load(r["imagePath"].toText());
}
void ParallaxLayerNew::load(const std::string& path) {
    picture_ = nullptr;
    coming_ = path.size() > 1 && path.find("/noURL") == path.npos;
    AssetRetriever::getImageAsset(path, this, [this, asked = ++newest_](Ref<const Bitmap> b) {
        if (asked != newest_) return;
        picture_ = largeEnough(b);
        coming_ = false;
    });
}
Point ParallaxLayerNew::scroll(double time, Point camera) const {
    const auto wrapped = [time](float velocity, float ratio, float at, int size) {
        const double left = std::fmod(velocity * time - double(ratio) * at, size);
        return std::isfinite(left) ? float(std::floor(left < 0 ? left + size : left)) : 0;
    };
    return {wrapped(xVel_, xRatio_, camera.x, picture_->width()),
            wrapped(yVel_, yRatio_, camera.y, picture_->height())};
}

bool ParallaxLayerGroup::coming() const {
    return std::any_of(layers.begin(), layers.end(), [](const auto& l) { return l->coming(); });
}
Ref<Bitmap> cloudsBitmap(const Value& details) {
    float density = 0.8f, spacing = 0.5f, red = 255, green = 255, blue = 255;
    int seed = -1;
    details.read("density", density);
    details.read("spacing", spacing);
    details.read("redOffset", red);
    details.read("greenOffset", green);
    details.read("blueOffset", blue);
    details.read("seed", seed);
    if (seed == -1) seed = dice().whole(0, 999);
    const auto b = noiseBitmap(side, side, 150, 75, 5, uint32_t(seed));
    b->colorMatrix({0, 0, side, side}, {{0, 0, 0, 0, red,  0,       0, 0, 0, green,
                                         0, 0, 0, 0, blue, density, 0, 0, 0, -255 * spacing}});
    return b;
}

}  // namespace core::engine
