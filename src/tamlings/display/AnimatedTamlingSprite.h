// A creature as it stands there: it breathes, and blinks and moves now and then.
#pragma once
#include "tamlings/display/TamlingSprite.h"

namespace tamlings {

class AnimatedTamlingSprite : public TamlingSprite {
public:
    using TamlingSprite::TamlingSprite;
    void dispose() override;
    bool glowIn = false;  // every new picture appears in a flash of light

    void pauseBreathing();   // so that somebody else can change its scale
    void resumeBreathing();  // from the scale that it had then
    float scaleXSnapshot = 1, scaleYSnapshot = 1;

protected:
    void load(const std::string& path) override;
    void change(const Ref<const Bitmap>& to) override;
    Ref<Bitmap> frame_;  // what bitmap shows; its pixels change

private:
    void appear(), breathe();
    Script blink(), move();
    void rest();
    void compose();
    Ref<const Bitmap> eyes_;   // shut; they lie over the picture
    Ref<const Bitmap> strip_;  // its movement, the steps side by side
    bool shut_ = false;
    int step_ = 0;  // 0: it stands
    Script blinking_, moving_;
    Ref<Tween> breath_, light_;
    bool paused_ = false;
};

}  // namespace tamlings
