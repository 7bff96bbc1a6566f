/*
 * Controls the one current track of SoundManager and shows its state. The panel starts a track
 * from the list and edits its loop offset, while the seekbar reads position, length and loading
 * progress anew at each paint, so nobody has to notify it. Dragging its thumb starts the track
 * again at another place. The volume slider opens on demand and lives by a timer: opening and
 * releasing start it, dragging and toggling cancel it.
 */
#include "viewer/MusicPanel.h"
#include <algorithm>
#include "core/sound/SoundManager.h"
#include "platform/draw/keys.h"

namespace viewer {

static constexpr float barWidth = 300, barHeight = 80;

// ---- the position -------------------------------------------------------------------------------

Seekbar::Seekbar()
    : bar_(add(make<Box>(barWidth, 6.f, 0xff0b2436))),
      loadbar_(add(make<Box>(0.f, 6.f, 0xff3b7fa5))),
      offset_(add(make<Box>(1.f, 16.f, 0xffaaaaaa))),
      thumb_(add(make<Box>(10.f, 16.f, Gold))) {
    // Centres the bars, 6 pixels high, on the marks, which are 16 high.
    bar_->y = loadbar_->y = 5;
    onDrag(
        *thumb_,
        [this](Point p) {
            const float x = toLocal(p).x;
            // The first call of a drag notes how far the thumb is from the pointer, so that it
            // does not jump. A thumb at 100 taken at 104 gives -4, and a pointer at 154 then puts
            // it at 150.
            if (!std::exchange(drags_, true)) grabbed_ = thumb_->x - x;
            thumb_->x = std::clamp(x + grabbed_, 0.f, barWidth);
        },
        [this] {
            drags_ = false;
            // Seeking means playing the same address from a new start in milliseconds: a thumb at
            // 150 of 300 in a track of 180000 starts at 90000.
            if (const auto now = SoundManager::currentMusic())
                SoundManager::playMusic(now->mp3Loader->url, int(thumb_->x / barWidth * float(now->length())),
                                        false, false);
        });
}
void Seekbar::paint(Recorder& recorder) {
    const Ref<SoundItem> now = SoundManager::currentMusic();
    const Ref<Voice> voice = SoundManager::musicChannel();
    const float length = now ? float(now->length()) : 0;  // unknown until the track is loaded
    // Width on the bar for a part of a whole. An unknown total gives 0 instead of a division by
    // zero, and a part beyond the total fills the bar.
    const auto share = [](double part, double of) {
        return of > 0 ? barWidth * float(std::min(1., part / of)) : 0;
    };
    thumb_->visible = offset_->visible = voice && length > 0;
    // During a drag the thumb belongs to the pointer; the playing position would pull it back.
    if (voice && !drags_) thumb_->x = share(voice->position(), length);
    offset_->x = now ? share(now->loopOffset, length) : 0;
    loadbar_->w =
        now ? share(double(now->mp3Loader->bytesLoaded()), double(now->mp3Loader->bytesTotal())) : 0;
    Panel::paint(recorder);
}

// ---- the volume ---------------------------------------------------------------------------------

VolumeSlider::VolumeSlider()
    : bar_(make<Box>(6.f, barHeight, 0xff3b7fa5)),
      thumb_(make<Box>(20.f, 10.f, Gold)),
      level_(make<Text>("", 13)) {
    frame("ContentBGDark", -20, -10, 80, barHeight + 24);
    add(bar_);
    // Volume grows upwards, so full volume is at 0. The 5 is half the thumb's height.
    put(thumb_, -7, barHeight * (1 - SoundManager::VOLUME_MUSIC) - 5);
    put(level_, 38, 0);
    visible = false;
    alpha = 0;
    onDrag(
        *thumb_,
        [this](Point p) {
            // The slider must not close while it is held; the release starts the wait anew.
            cancel(timer_);
            // A pointer at 20 of 80 gives a volume of 0.75, shown as 75.
            const float y = std::clamp(toLocal(p).y, 0.f, barHeight), volume = 1 - y / barHeight;
            thumb_->y = y - 5;
            level_->y = y;
            level_->text = std::to_string(int(volume * 100));
            SoundManager::setMusicVolume(volume);
        },
        [this] {
            level_->text = "";
            closeLater();
        });
}
void VolumeSlider::toggleMe() {
    cancel(timer_);
    const bool opens = !visible;
    tween(this, 0.2, {.fade = opens ? 1.f : 0.f});
    if (opens) closeLater();
}
void VolumeSlider::closeLater() {
    timer_ = after(this, 2, [this] {
        // toggleMe would open a slider that is already closed.
        if (visible) toggleMe();
    });
}

// ---- the panel ----------------------------------------------------------------------------------

MusicPanel::MusicPanel(std::string baseURL)
    : musicList(make<DropList>(250)),
      base_(std::move(baseURL)),
      offsetInput_(make<InputField>(70.f, TextStyle{.size = 14})),
      volume_(make<VolumeSlider>()) {
    frame("ContentBGDarker", -450, -6, 940, 46);
    put(musicList, -440, 6);
    button(*this, -182, 6, 60, "Play", "ButtonBGLightGreen")->on(Click, this, [this] { play(); });
    button(*this, -116, 6, 60, "Stop", "ButtonBGRed")->on(Click, this, [] { SoundManager::stopMusic(); });
    put(make<Seekbar>(), -40, 11);
    text("Loops from", 312, 19, 12);
    put(offsetInput_, 352, 9);
    offsetInput_->background = 0xff0b2436;
    offsetInput_->allowed = "0-9";
    offsetInput_->maxLength = 7;
    offsetInput_->setText("0");
    // An emptied field counts as 0, and setOffset writes that 0 back into it.
    offsetInput_->on(Changed, this, [this] { setOffset(std::atoi(offsetInput_->text().c_str())); });
    offsetInput_->on(KeyDown, this, [this](KeyEvent& event) {
        if (event.key != Key::Up && event.key != Key::Down) return;
        const int by = event.key == Key::Up ? 1 : -1;
        // The upper limit is the largest number that fits the field's seven digits.
        setOffset(std::clamp(std::atoi(offsetInput_->text().c_str()) + by, 0, 9'999'999));
    });
    put(volume_, 440, 56);
    button(*this, 430, 6, 50, "Loud")->on(Click, this, [this] { volume_->toggleMe(); });
}
void MusicPanel::play() {
    if (!musicList->chosen()) return;
    SoundManager::playMusic(base_ + musicList->chosen()->data);
    // The field takes over the offset of the track just started, so that the number of the
    // previous one does not remain.
    if (const auto now = SoundManager::currentMusic()) setOffset(now->loopOffset);
}
void MusicPanel::setOffset(int ms) {
    if (SoundManager::setLoopOffset(ms))
        ms = SoundManager::currentMusic()->loopOffset;  // clamped to the length of the track
    const std::string text = std::to_string(ms);
    if (offsetInput_->text() != text) offsetInput_->setText(text);  // setting it again would move the caret
}

}  // namespace viewer
