// Backgrounds that move slower than the land: layers of pictures that repeat endlessly.
#pragma once
#include "core/engine/iso.h"

namespace core::engine {

class ParallaxLayerNew : public Object {
public:
    ParallaxLayerNew(const Value& record, Ref<const Bitmap> picture = nullptr);
    void load(const std::string& path);  // shows nothing until it has come
    const Ref<const Bitmap>& picture() const { return picture_; }
    bool coming() const { return coming_; }
    Point scroll(double time, Point camera) const;  // where a corner of it lies; whole pixels

private:
    float xVel_ = 0, yVel_ = 0;      // pixels a second
    float xRatio_ = 1, yRatio_ = 1;  // 1: moves with the ground; 0: with the screen
    Ref<const Bitmap> picture_;
    int newest_ = 0;
    bool coming_ = false;
};

class ParallaxLayerGroup : public Object {
public:
    std::vector<Ref<ParallaxLayerNew>> layers;  // the bottom one first
    bool alwaysVisible = false;                 // also where its layer has nothing, or is hidden
    bool coming() const;                        // one of its pictures
};

// White clouds if nothing else is said: {density: 0.8, spacing: 0.5, redOffset, greenOffset, blueOffset: 255,
// seed}. More spacing leaves more sky.
Ref<Bitmap> cloudsBitmap(const Value& details);

}  // namespace core::engine
