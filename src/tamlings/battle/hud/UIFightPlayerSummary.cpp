/*
 * Shows the player of one side, with a countdown that slides out below. The timer fixes an end
 * time and polls the clock ten times a second, rewriting its words only when the whole second
 * changes. Starting and showing are separate calls, but hiding also stops the count.
 */
#include "tamlings/battle/hud/UIFightPlayerSummary.h"
#include <algorithm>
#include "core/sound/SoundManager.h"
#include "tamlings/data/TamlingsAssetPaths.h"
#include "tamlings/display/ContentPicture.h"

namespace tamlings::battle {

UIFightPlayerTimer::UIFightPlayerTimer() {
    frame("ButtonBGLightGreen", 0, 0, 68, 36);
    words_ = text("", 34, 19, 16, White);
    words_->style.letterSpacing = 1;
    visible = false;
}
void UIFightPlayerTimer::startTimer(int seconds) {
    resetTimer();
    until_ = wallTime() + std::max<int64_t>(seconds, 0) * 1000;
    show(std::max(seconds, 0));
    // Whole seconds are rounded down: after startTimer(10) the first tick finds about 9900 ms left
    // and shows 9, and 0 stands during the last second.
    ticking_ = every(this, 0.1, [this] {
        const int64_t left = std::max<int64_t>(until_ - wallTime(), 0);
        // Must come before the return below, which is taken here whenever 0 is already shown.
        if (left == 0) resetTimer();
        const int now = int(left / 1000);
        if (now == shown_) return;
        if (now <= 5) core::SoundManager::playSFX(TamlingsAssetPaths::SFX_TIMER_TICK);
        show(now);
    });
}
void UIFightPlayerTimer::show(int seconds) {
    shown_ = seconds;
    words_->text = (seconds < 10 ? ":0" : ":") + std::to_string(seconds);
}

UIFightPlayerSummary::UIFightPlayerSummary(const TamlingsPlayer& side)
    : timer_(put(make<UIFightPlayerTimer>(), 33, 50)) {
    icon("FightPlayerBG", 0, 0, core::Corner);
    frame("ContentBGDark", 17, 19, 56, 58);
    const auto portrait =
        put(make<ContentPicture>(core::RemotePicture::Fit{.at = core::Corner, .width = 50, .height = 50}), 20,
            23);
    const auto& team = side.tamlingsNew.active();
    portrait->anywhere = !side.isNPC;
    if (!side.isNPC) portrait->path = side.avatar;
    // An NPC borrows the picture of its first creature; with an empty team the path stays unset.
    if (side.isNPC && !team.empty()) portrait->path = team[0]->spriteAvatar;
    icon("WorldNeighborButtonLevelBG", 2, 60, core::Corner);
    text(side.firstName, 44, 9, 11, White)->maxWidth = 70;
    text(std::to_string(side.level), 17, 73, 13, White)->maxWidth = 30;
}
void UIFightPlayerSummary::showTimer() {
    timer_->visible = true;
    tween(timer_, 0.2, {.y = 83});
}
void UIFightPlayerSummary::hideTimer() {
    timer_->resetTimer();
    // Hidden only after the tween, or the slide back would not be seen.
    tween(timer_, 0.2, {.y = 50})->then(this, [this] { timer_->visible = false; });
}

}  // namespace tamlings::battle
