/*
 * Brings a creature's picture to life with a scale tween for breathing and two scripts for
 * blinking and moving. load() asks for the picture and its extra parts, and change() starts the
 * animation when the picture comes. The scripts only set shut_ and step_; compose() then redraws
 * frame_ from them. Parts that never arrive leave the picture as it is.
 */
#include "tamlings/display/AnimatedTamlingSprite.h"
#include "core/sound/SoundManager.h"
#include "tamlings/data/TamlingsGlobals.h"

namespace tamlings {

void AnimatedTamlingSprite::dispose() {
    // This clears mainSprite() first, so rest() stops the scripts without composing.
    TamlingSprite::dispose();
    rest();
    frame_ = nullptr;
    eyes_ = strip_ = nullptr;
    if (breath_) breath_->stop();
    if (light_) light_->finish();
    breath_ = light_ = nullptr;
    // Stopping the breath leaves the scale wherever it was.
    scaleX = scaleY = scaleXSnapshot = scaleYSnapshot = 1;
}

void AnimatedTamlingSprite::load(const std::string& path) {
    // Must come before strip_ is cleared, since compose() reads strip_ whenever step_ is not 0.
    rest();
    eyes_ = strip_ = nullptr;
    TamlingSprite::load(path);
    const size_t back = path.find("_back");
    if (!TamlingsGlobals::animateTamlings || usingHouse() || back == path.npos) return;
    // Replaces the five characters of "_back": "/x_back.png" gives "/x_eyes.png" and
    // "/x_anim.png".
    const auto part = [&](const char* name) { return std::string(path).replace(back, 5, name); };
    ask(part("_eyes"), [this](auto& b) { eyes_ = b; });
    ask(part("_anim"), [this](auto& b) { strip_ = b; });
}
void AnimatedTamlingSprite::change(const Ref<const Bitmap>& to) {
    rest();
    TamlingSprite::change(to);
    // A clone, because compose() overwrites its pixels and still needs the main picture untouched
    // to draw from.
    bitmap->bitmap = frame_ = to->clone();
    if (glowIn)
        appear();
    else
        breathe();
    if (!TamlingsGlobals::animateTamlings || usingDefault()) return;
    blinking_ = blink();
    moving_ = move();
}

void AnimatedTamlingSprite::appear() {
    if (breath_) breath_->stop();
    scaleX = 0.9f;
    scaleY = 0.5f;
    breath_ =
        tween(this, 0.4, {.scale = 1.01f}, {.ease = Ease::StrongOut, .alongside = true})->then(this, [this] {
            breathe();
        });
    // Ends an earlier flash, so that two do not work on the same colour and filter.
    if (light_) light_->finish();
    light_ = tweenFrom(this, 0.6,
                       {.color = ColorTransform::tint(0xffffffff, 1), .filter = Filter::glow(0xffffffaa, 35)},
                       {.ease = Ease::SineInOut, .alongside = true});
    core::SoundManager::playSFX("/game/assets/sfx/ui/training/train_select.mp3", 100);
}
void AnimatedTamlingSprite::breathe() {
    if (breath_) breath_->stop();
    // The same scale at which appear() ends, so breathing goes on without a jump. While paused the
    // scale belongs to somebody else and is left alone.
    if (!paused_) scaleX = scaleY = 1.01f;
    breath_ = tween(this, 1.3, {.scaleX = 0.98f, .scaleY = 1.04f},
                    {.ease = Ease::SineInOut,
                     .delay = float(dice().real()),
                     .repeat = -1,
                     .back = true,
                     .alongside = true});
    if (paused_) breath_->pause();
}
void AnimatedTamlingSprite::pauseBreathing() {
    // A second pause must not overwrite the snapshot with a scale set from outside.
    if (std::exchange(paused_, true)) return;
    if (breath_) breath_->pause();
    scaleXSnapshot = scaleX;
    scaleYSnapshot = scaleY;
}
void AnimatedTamlingSprite::resumeBreathing() {
    if (!std::exchange(paused_, false)) return;
    scaleX = scaleXSnapshot;
    scaleY = scaleYSnapshot;
    if (breath_) breath_->resume();
}

Script AnimatedTamlingSprite::blink() {
    co_await seconds(0.03);
    for (;;) {
        // A roll of 0 gives a double blink.
        const int times = dice().whole(0, 2) ? 1 : 2;
        for (int i = 0; i < times; ++i) {
            if (i) co_await seconds(0.133);
            shut_ = true;
            compose();
            co_await seconds(0.1);
            shut_ = false;
            compose();
        }
        co_await seconds(dice().real(1.666, 4.332));
    }
}
Script AnimatedTamlingSprite::move() {
    for (;;) {
        co_await seconds(dice().real(2.666, 5.999));
        // Read after the wait, so a strip that came late counts. A strip 900 wide with a frame of
        // 300 has 3 steps; without a strip there are none.
        const int steps = strip_ ? strip_->width() / frame_->width() : 0;
        while (step_ < steps) {
            ++step_;
            compose();
            co_await seconds(Tamling::frameDelay / 1000.);
        }
        step_ = 0;
        compose();
    }
}
void AnimatedTamlingSprite::rest() {
    blinking_.stop();
    moving_.stop();
    shut_ = false;
    step_ = 0;
    if (frame_ && mainSprite()) compose();
}
// Needs frame_ and mainSprite(). Step 1 is the strip's first picture: with a width of 300, step 2
// is copied from x = 300.
void AnimatedTamlingSprite::compose() {
    const int w = frame_->width(), h = frame_->height();
    if (step_)
        frame_->set(*strip_, {(step_ - 1) * w, 0, w, h}, 0, 0);
    else
        frame_->set(*mainSprite(), {0, 0, w, h}, 0, 0);
    if (shut_ && eyes_) frame_->put(*eyes_, 0, 0);
}

}  // namespace tamlings
