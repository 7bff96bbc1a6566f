// The signs of the six elements going round, to show that the game waits.
#pragma once
#include "tamlings/display/ContentPicture.h"

namespace tamlings {

class ElementsCarousel : public Container {
public:
    // speed: radians a frame, at 30 frames a second.
    explicit ElementsCarousel(float radiusX = 180, float radiusY = 50, float speed = 0.07f);
    float below = 0;  // how far their middle lies below the origin; makes them larger, as if they were nearer
    void scatter();   // they go round in wider and wider circles, and fade
    static void load();  // in good time: later the signs wait for the same slow network

protected:
    void paint(Recorder& recorder) override;

private:
    const float radiusX_, radiusY_, speed_;
    const double start_ = gameTime();
    double scattered_ = 0;  // when that began
    std::vector<Ref<ContentPicture>> icons_;
};

}  // namespace tamlings
