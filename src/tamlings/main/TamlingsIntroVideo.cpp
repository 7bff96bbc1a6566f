#include "tamlings/main/TamlingsIntroVideo.h"
#include <cmath>
#include "core/console/Console.h"
#include "core/data/GameGlobals.h"
#include "core/display/StageProxy.h"
#include "core/sound/SoundManager.h"

namespace tamlings {
using core::Console;
using core::SoundManager;
using core::StageProxy;

static constexpr const char *films = "/game/assets/films/films.json", *introFilm = "intro";

TamlingsIntroVideo::TamlingsIntroVideo()
    : dark_(add(make<Box>(0.f, 0.f, Color(0xff000000)))),
      skipButton_(add(make<core::UITextButton>("Skip Video", TextStyle{.size = 16, .color = 0xff999999},
                                               Color(0xffdddddd)))) {
    name = "intro video";
    on(AddedToStage, this, [this] { start(); });
}

void TamlingsIntroVideo::start() {
    player_ = addAt(make<VideoPlayer>(core::GameGlobals::cdnURL + films), 1);
    player_->w = 760;
    player_->h = 750;
    player_->ready.add(this, [this] {
        Console::log("The video player is ready");
        loaderDone_ = true;
        silence_ = SoundManager::interruptMusic();
        player_->volume = SoundManager::musicMuted() ? 0 : SoundManager::VOLUME_MUSIC;
        player_->load(introFilm);
    });
    player_->stateChanged.add(this, [this](VideoPlayer::State state) {
        Console::log("Player state changed to: " + std::to_string(state));
        if (state == VideoPlayer::Paused) skip();
    });
    player_->error.add(this, [this] { loaderDone_ ? skip() : finish(); });

    skipButton_->alpha = 0;
    tween(skipButton_, 1, {.alpha = 1});
    skipButton_->on(Click, this, [this] { skip(); });
    StageProxy::resized.add(this, [this] { layOut(); });
    layOut();
}

void TamlingsIntroVideo::layOut() {
    if (done_) return;
    const Point middle{std::floor(StageProxy::width() / 2), std::floor(StageProxy::height() / 2)};
    scaleX = scaleY = StageProxy::scale();
    dark_->w = StageProxy::width();
    dark_->h = StageProxy::height();
    player_->x = middle.x - 380;
    player_->y = middle.y - 375;
    skipButton_->x = middle.x - std::floor(skipButton_->width() / 2);
    skipButton_->y = middle.y + 280;
}

void TamlingsIntroVideo::skip() {
    if (done_) return;
    if (loaderDone_) {
        Console::log("SKIP was clicked AFTER loader finished downloading");
        Console::log("Player state is: " + std::to_string(player_->state()));
    } else
        Console::log("SKIP was clicked BEFORE loader finished downloading");
    finish();
}
void TamlingsIntroVideo::finish() {
    done_ = true;
    remove(player_);
    player_ = nullptr;
    remove(skipButton_);
    silence_ = nullptr;
    after(&app(), 1, [] { returnMemory(); });  // the film's pictures have left holes
    signalDone.emit();
}

void addIntroVideo(Container& over, Fn<void()> then) {
    const auto video = make<TamlingsIntroVideo>();
    video->signalDone.add(video.get(), [video = video.get(), then] {
        video->removeFromParent();
        if (then) then();
    });
    over.add(video);
}

}  // namespace tamlings
