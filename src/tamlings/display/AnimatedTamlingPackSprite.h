// The box of a creature pack: it rests, hops, and lifts its lid a little. Its middle is its origin.
#pragma once
#include "tamlings/tamlings.h"

namespace tamlings {

class AnimatedTamlingPackSprite : public Container {
public:
    explicit AnimatedTamlingPackSprite(int frameWidth = 283, int frameHeight = 268, bool sfxEnabled = true);
    // All its frames side by side. Nothing is shown before, and without a sheet. It begins after that time:
    // boxes beside each other should not hop as one.
    void boxImageLoaded(const Ref<const Bitmap>& sheet, double animateOffsetSecs = 0);
    void drawBoxFrame(int frame);
    void stopAnimation() { cycle_.stop(); }  // as it is now

private:
    Script cycle(double delay);
    const int frameWidth_, frameHeight_;
    const bool sfxEnabled_;
    Ref<Sprite> box_;
    Script cycle_;
};

}  // namespace tamlings
