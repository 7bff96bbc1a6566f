// The signs of the six elements going round, to show that the game waits. The origin is the middle.
#pragma once
#include "tamlings/display/ContentPicture.h"

namespace tamlings {

class ElementsCarousel : public Container {
public:
    // speed: radians a frame, at 30 frames a second.
    explicit ElementsCarousel(float radiusX = 180, float radiusY = 50, float speed = 0.07f);
    static void load();  // in good time: later the signs wait for the same slow network

protected:
    void paint(Recorder& recorder) override;

private:
    const float radiusX_, radiusY_, speed_;
    const double start_ = gameTime();
    std::vector<Ref<ContentPicture>> icons_;
};

}  // namespace tamlings
