// Backgrounds that move slower than the land: pictures that repeat without end, one over the other.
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
    // All of them in one square that repeats. It moves, and only of whole pictures the renderer looks up where
    // they are empty, again after each change: so the picture is a column wider than its square.
    const Ref<Bitmap>& tile(double time, Point camera);

private:
    struct Seen {
        uint64_t content;
        Point scroll;
        bool operator==(const Seen& o) const {
            return content == o.content && scroll.x == o.scroll.x && scroll.y == o.scroll.y;
        }
    };
    std::vector<Seen> seen_;
    Ref<Bitmap> tile_;
};

// White clouds if nothing else is said: {density: 0.8, spacing: 0.5, redOffset, greenOffset, blueOffset: 255,
// seed}. More spacing leaves more sky.
Ref<Bitmap> cloudsBitmap(const Value& details);

}  // namespace core::engine
