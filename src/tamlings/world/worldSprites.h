// What the game adds to the pictures of the world: those that the program brings along, and Tamlings that
// breathe.
#pragma once
#include "core/engine/WorldSprite.h"
#include "tamlings/tamlings.h"

namespace tamlings {

void registerWorldSprites();

// Frames made of one still picture, from left to right and downwards.
struct SpriteSheet : Object {
    Ref<Bitmap> bitmapData;
    int spriteWidth = 0, spriteHeight = 0, rows = 1, cols = 1, numFrames = 1;
};
struct SpriteSheetFactory {
    struct Scale {
        float startScaleX = 1, startScaleY = 1, endScaleX = 1, endScaleY = 1;
        Ease ease = Ease::SineOut;
        Point reg{0.5f, 0.5f};  // the point that stays where it is: {0.5f, 1} is the lower middle
        bool smoothing = true;
    };
    static Ref<SpriteSheet> getSpriteSheet(const Bitmap& still, int numFrames, const Scale& how);
    // From a black shape to so many times its brightness.
    static Ref<SpriteSheet> getGlowSheet(const Bitmap& still, int numFrames, float multiplier = 2,
                                         Ease ease = Ease::Linear);
};

namespace world {
// A Tamling that stands about somewhere and breathes.
class TamlingSprite : public core::engine::WorldSprite {
public:
    explicit TamlingSprite(const Value& record, int highest = 1000);  // pixels: larger ones are drawn smaller

protected:
    void arrived(const Ref<const Bitmap>& picture) override;

private:
    const int highest_;
};
}  // namespace world

}  // namespace tamlings
