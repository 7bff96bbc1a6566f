/*
 * Works out which picture a background layer shows and where it lies for a time and camera place,
 * and makes cloud pictures out of noise. load() empties the layer until the new picture arrives,
 * and scroll() divides by that picture's size, so callers have to check picture() first.
 */
#include "core/engine/Parallax.h"
#include <algorithm>
#include "core/data/GameGlobals.h"
#include "core/managers/AssetRetriever.h"

namespace core::engine {

constexpr int side = 384;  // of clouds that are made here

// A small picture is repeated here, once: some servers send a single pixel for every missing picture, and to
// draw that one side by side in each frame would take seconds.
static Ref<const Bitmap> largeEnough(const Ref<const Bitmap>& picture) {
    constexpr int least = 128;
    if (!picture || (picture->width() >= least && picture->height() >= least)) return picture;
    // Rounds up to whole repeats, so that the seams still fit: a length of 50 gives 177 / 50 = 3
    // times, so 150, and 1 gives 128. A side of 200 stays 200.
    const auto whole = [](int length) { return (least + length - 1) / length * length; };
    const auto all = make<Bitmap>(whole(picture->width()), whole(picture->height()));
    all->tile(*picture);
    return all;
}

ParallaxLayerNew::ParallaxLayerNew(const Value& record, Ref<const Bitmap> picture)
    : picture_(largeEnough(picture)) {
    record.read("xVel", xVel_);
    record.read("yVel", yVel_);
    record.read("xRatio", xRatio_);
    record.read("yRatio", yRatio_);
    if (record.has("imagePath")) load(record["imagePath"].toText());
}
void ParallaxLayerNew::load(const std::string& path) {
    picture_ = nullptr;
    coming_ = GameGlobals::namesFile(path);
    // Only the newest request may set the picture: an earlier one that arrives late has a lower
    // number and is dropped.
    AssetRetriever::getImageAsset(path, this, [this, asked = ++newest_](Ref<const Bitmap> picture) {
        if (asked != newest_) return;
        picture_ = largeEnough(picture);
        coming_ = false;
    });
}
Point ParallaxLayerNew::scroll(double time, Point camera) const {
    const auto wrapped = [time](float velocity, float ratio, float at, int size) {
        // fmod keeps the sign: with no velocity, ratio 1, the camera at 100 and a width of 384
        // this is -100, which becomes 284 below.
        const double left = std::fmod(velocity * time - double(ratio) * at, size);
        if (!std::isfinite(left)) return 0.f;
        return float(std::floor(left < 0 ? left + size : left));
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
    const auto clouds = noiseBitmap(side, side, 150, 75, 5, uint32_t(seed));
    // Colour comes from the offsets alone. Alpha is density * red - 255 * spacing: by default a
    // red of 255 gives 76.5, and below about 159 nothing is left.
    clouds->colorMatrix({0, 0, side, side}, {{0, 0, 0, 0, red,  0,       0, 0, 0, green,
                                              0, 0, 0, 0, blue, density, 0, 0, 0, -255 * spacing}});
    return clouds;
}

}  // namespace core::engine
