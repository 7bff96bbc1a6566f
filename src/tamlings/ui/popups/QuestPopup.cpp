/*
 * Lays out a quest in two forms: a completed one gets a check mark, a sound and its reward, an
 * open one a progress bar and perhaps a tip. The reward is given while the window is made, so it
 * counts even if the window has to wait for its turn. What change() returns is kept in reward_
 * until onEnter(), and only then do the balances show the reward.
 */
#include "tamlings/ui/popups/QuestPopup.h"
#include "core/managers/AssetRetriever.h"
#include "core/ui/buttons/UITextButton.h"
#include "core/ui/interfaceSound.h"
#include "core/utils/format.h"
#include "platform/text/markup.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/remote/paths.h"
#include "tamlings/ui/screens/ProgressBar.h"
#include "tamlings/ui/tooltip/TooltipManager.h"

namespace tamlings {

constexpr float column = 422;  // middle of the right column

constexpr float questWide = 481, questHigh = 219;

// Tamling gems arrive with the player's next message instead.
static Ref<Object> rewardOf(const Achievement& quest) {
    // Gives a reward only in these three currencies; for any other the result is null and no
    // balance is changed here.
    for (const Currency c : {Currency::Gold, Currency::Platinum, Currency::Gems})
        if (currencyOf(quest.rewardType) == c) return TamlingsGlobals::player->change(c, quest.rewardCount);
    return nullptr;
}

QuestPopup::QuestPopup(const Achievement& quest, bool completed)
    : ScreenWindow(completed ? "Quest Completed" : "Quest", questWide, questHigh,
                   {.tabWidth = completed ? 221.f : 141.f}),
      quest_(quest),
      completed_(completed),
      reward_(completed ? rewardOf(quest) : nullptr) {
    hang(make<UILabelButtonNew>(UILabelButtonNew::DARK_LIGHT_BLUE, 100, 46, completed ? "Okay" : "Continue"),
         190, questHigh - 10)
        ->on(Click, this, [this] { close(); });
    const auto title = text("", questWide / 2, 63, 18, White);
    title->set(markup(quest.name));
    title->maxWidth = 405;
    frame("ContentBGDark", 10, 79, questWide - 20, questHigh - 91);

    frame("ContentBGDarker", 18, 89, 98, 101);
    const auto sprite = put(make<core::RemotePicture>(), 22, 94);
    sprite->fit.at = core::Corner;
    const auto done = icon("CheckmarkGreenLarge", 102, 176);
    done->visible = false;
    // The mark waits until the picture has settled, and then shows only for a completed quest.
    sprite->settled.add(done.get(), [done = done.get(), completed] { done->visible = completed; });
    sprite->load(contentPath(quest.spriteSmall));

    const auto words = paragraph("", 128, 0, 243, 15, Cream, Align::Left);
    words->set(markup(quest.text));
    words->maxHeight = 84;
    // Puts the upper edge of the text itself at 90: if its bounds begin at 2, y becomes 88. The
    // words must be set before this, because the bounds depend on them.
    words->y = 90 - words->bounds().y;
    if (completed)
        text("Complete!", column, 110, 16, White);
    else
        showProgress();

    const auto count =
        text(core::formatNumber(quest.rewardCount), questWide - 19, 174, 20, Gold, Align::Right);
    count->maxWidth = 60;
    // The icon stands 20 to the left of the number, wherever that begins, so the number has to be
    // set and limited first.
    icon(currencyInfo(currencyOf(quest.rewardType)).icon, count->bounds().x - 20, 173);
    TooltipManager::addTooltip(put(make<core::UIInvisibleButton>(82, 32), column - 41, 158).get(), "Reward");
}

void QuestPopup::showProgress() {
    if (!quest_.tip.empty()) {
        const auto tip = paragraph("", 128, 186, 243, 12, Faint, Align::Left);
        tip->set(markup("Tip: " + quest_.tip));
        tip->maxHeight = 32;  // two lines at most
    }
    text("Progress", column, 102, 11, Faint);
    const auto bar = put(make<ProgressBar>(76.f, 11.f, 1, 1.f), column - 38, 114);
    bar->fill = {ProgressBar::Green.dark, ProgressBar::Green.light, true};
    // 3 of 4 gives 0.75. Without a maximum there is no division, and the bar keeps the part it was
    // made with.
    if (quest_.progressMax > 0) bar->part = float(quest_.progress) / float(quest_.progressMax);
    TooltipManager::addTooltip(put(make<core::UIInvisibleButton>(82, 32), column - 41, 96).get(),
                               markup(quest_.progressText));
}

void QuestPopup::onAdded() {
    ScreenWindow::onAdded();
    if (completed_) core::playInterfaceSound("achievement");
}
void QuestPopup::onEnter() {
    ScreenWindow::onEnter();
    reward_ = nullptr;
}

}  // namespace tamlings
