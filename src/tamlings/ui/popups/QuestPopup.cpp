#include "tamlings/ui/popups/QuestPopup.h"
#include "core/managers/AssetRetriever.h"
#include "core/ui/buttons/UITextButton.h"
#include "core/ui/interfaceSound.h"
#include "core/utils/format.h"
#include "tamlings/assets/icons.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/remote/paths.h"
#include "tamlings/ui/screens/ProgressBar.h"
#include "tamlings/ui/tooltip/TooltipManager.h"

namespace tamlings {

constexpr Color pale = 0xffc9eef9;
constexpr float column = 422;  // the middle of what stands on the right

QuestPopup::QuestPopup(const Achievement& quest, bool completed) : quest_(quest), completed_(completed) {
    constexpr float width = 481, height = 219;
    corner(-240, -109);
    hang(make<UILabelButtonNew>(UILabelButtonNew::DARK_LIGHT_BLUE, 100, 46, completed ? "Okay" : "Continue"),
         190, height - 10)
        ->on(Click, this, [this] { close(); });
    tab("ButtonBGDarkGreen", 6, completed ? 221 : 141, completed ? "Quest Completed" : "Quest");
    face->frame("ButtonBGDarkLightBlue3Corner", 0, 40, width, height - 40);
    face->text(quest.name, width / 2, 63, 18, core::White)->maxWidth = 405;
    face->frame("ContentBGDark", 10, 79, width - 20, height - 91);

    face->frame("ContentBGDarker", 18, 89, 98, 101);
    const auto sprite = face->put(make<core::RemotePicture>(), 22, 94);
    sprite->fit.at = core::Corner;
    const auto done = face->icon("CheckmarkGreenLarge", 102, 176);
    done->visible = false;
    sprite->settled.add(done.get(), [done = done.get(), completed] { done->visible = completed; });
    sprite->load(contentPath(quest.spriteSmall));

    const auto words = face->paragraph(quest.text, 128, 123, 243, 15, core::Cream, Align::Left);
    words->maxHeight = 62;
    if (completed)
        face->text("Complete!", column, 110, 16, core::White);
    else
        showProgress();

    const auto count =
        face->text(core::formatNumber(quest.rewardCount), width - 19, 174, 20, core::Gold, Align::Right);
    count->maxWidth = 60;
    const Currency currency = currencyOf(quest.rewardType);
    if (*currencyIcon(currency)) face->icon(currencyIcon(currency), count->bounds().x - 20, 173);
    TooltipManager::addTooltip(over(make<core::UIInvisibleButton>(82, 32), column - 41, 158).get(), "Reward");
    cross(width - 14, 31);
}

void QuestPopup::showProgress() {
    if (!quest_.tip.empty())
        face->paragraph("Tip: " + quest_.tip, 128, 175, 243, 12, pale, Align::Left)->maxHeight = 34;
    face->text("Progress", column, 102, 11, pale);
    const auto bar = face->put(make<ProgressBar>(76.f), column - 38, 114);
    bar->fill = ProgressBar::Health;
    if (quest_.progressMax > 0) bar->part = float(quest_.progress) / float(quest_.progressMax);
    TooltipManager::addTooltip(over(make<core::UIInvisibleButton>(82, 32), column - 41, 96).get(),
                               quest_.progressText);
}

void QuestPopup::onAdded() {
    NoticeWindow::onAdded();
    if (completed_) core::playInterfaceSound("achievement");
}
void QuestPopup::onEnter() {
    NoticeWindow::onEnter();
    if (!completed_) return;
    // Tamling gems come with the player's next message.
    for (const Currency c : {Currency::Gold, Currency::Platinum, Currency::Gems})
        if (currencyOf(quest_.rewardType) == c) TamlingsGlobals::player->change(c, quest_.rewardCount);
}

}  // namespace tamlings
