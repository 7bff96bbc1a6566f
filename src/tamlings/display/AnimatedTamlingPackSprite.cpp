/*
 * Plays a six-frame loop from a sprite sheet, started by boxImageLoaded() and run by a script that
 * draws through drawBoxFrame().
 */
#include "tamlings/display/AnimatedTamlingPackSprite.h"
#include "core/data/GameGlobals.h"
#include "core/sound/SoundManager.h"

namespace tamlings {

AnimatedTamlingPackSprite::AnimatedTamlingPackSprite(int frameWidth, int frameHeight, bool sfxEnabled)
    : frameWidth_(frameWidth), frameHeight_(frameHeight), sfxEnabled_(sfxEnabled) {}

// Without a sheet the present box and its animation go on.
void AnimatedTamlingPackSprite::boxImageLoaded(const Ref<const Bitmap>& sheet, double animateOffsetSecs) {
    if (!sheet) return;
    // Stopped before box_ is replaced, or the old cycle could show the new box before its delay is
    // over.
    stopAnimation();
    removeAll();
    box_ = add(make<Sprite>(make<Sheet>(sheet, frameWidth_, frameHeight_)));
    // Whole-number halves: a frame of 283 by 268 puts the box at -141, -134.
    box_->x = -float(frameWidth_ / 2);
    box_->y = -float(frameHeight_ / 2);
    box_->visible = false;
    cycle_ = cycle(animateOffsetSecs);
}
void AnimatedTamlingPackSprite::drawBoxFrame(int frame) {
    if (!box_) return;
    box_->visible = true;
    box_->frame = frame;
    if (!sfxEnabled_ || dice().real() <= 0.7) return;
    const std::string hop = core::GameGlobals::cdnURL + "/game/assets/sfx/interface/walk.mp3";
    core::SoundManager::stopSFX(hop);  // the one before may still be heard
    core::SoundManager::playSFX(hop);
}
Script AnimatedTamlingPackSprite::cycle(double delay) {
    if (delay > 0) co_await seconds(delay);
    // Frame 1 is held for 0.6 seconds, the other five for 0.1, so a round takes 1.1 seconds.
    for (int frame = 0;; frame = (frame + 1) % 6) {
        drawBoxFrame(frame);
        co_await seconds(frame == 1 ? 0.6 : 0.1);
    }
}

}  // namespace tamlings
