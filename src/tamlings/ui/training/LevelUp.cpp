#include "tamlings/ui/training/LevelUp.h"
#include <cmath>
#include "tamlings/data/PurchasePrices.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/remote/paths.h"
#include "tamlings/remote/send.h"
#include "tamlings/ui/ConversationManager.h"
#include "tamlings/ui/UITutorialArrowManager.h"
#include "tamlings/ui/ask.h"
#include "tamlings/ui/buttons/UILabelButtonNew.h"
#include "tamlings/ui/creatures/AvatarTile.h"
#include "tamlings/ui/screens/Rays.h"
#include "tamlings/ui/tooltip/TooltipCurrencyBalance.h"
#include "tamlings/ui/tooltip/TooltipManager.h"
#include "tamlings/ui/training/TamlingScene.h"

namespace tamlings {
using G = TamlingsGlobals;
using Arrow = UITutorialArrowManager;

constexpr float left = -256, top = -308, buttons = top + 563;

LevelUp::LevelUp(const Ref<Tamling>& creature, const TrainingResultsNew& results)
    : tamling_(creature),
      levels_(results.level - creature->level),
      cost_(levels_ * G::purchasePrices->advancedTrain) {
    build(results);
    creature->update(
        Value().set("level", results.level).set("xp", results.xp).set("t", results.trainingPointsNeeded));
}
void LevelUp::build(const TrainingResultsNew& results) {
    const auto go =
        put(make<UILabelButtonNew>(UILabelButtonNew::DARK_LIGHT_BLUE, 121, 44, "Continue"), 110, buttons);
    go->label->y += 4;  // the frame hides its upper edge
    continue_ = go;
    // Removes bubble and arrow at once: by the time the popup is gone, the dojo may show the next ones.
    continue_->on(Click, this, [this] {
        ConversationManager::forceClose();
        Arrow::removeArrow();
        close();
    });
    bonus_ = put(make<core::UIBitmapButton>(picture("TrainingLevelUpBonusButton")), -232, buttons);
    const std::string offer = "Add " + std::to_string(levels_) + " Bonus Stat" + (levels_ == 1 ? "" : "s") +
                              " for " + std::to_string(cost_);
    const auto words = bonus_->face->text(offer, 118, 25, 14, White);
    bonus_->face->icon("IconCurrencyPlatinum", 118 + words->width() / 2 + 17, 24, core::Middle, 0.85f);
    bonus_->on(Click, this, [this] { buyBonus(); });
    if (G::completedTutorial)  // an arrow points there in the tutorial
        TooltipManager::addSpecialTooltip(bonus_.get(),
                                          [] { return make<TooltipCurrencyBalance>(Currency::Platinum); });

    frame("ButtonBGDarkGreen", left + 4, top, 144, 58);
    text("Level Up!", left + 76, top + 19, 21, White)->style.outlineColor = Moss;
    scene_ = put(make<TamlingScene>(495.f, 518.f, Point{0, 48}), left + 8, top + 45);
    scene_->behind->put(make<Rays>(352.f, 0.6f), 247, 165);
    scene_->stand(247, 291, 255);
    scene_->init(tamling_);
    frame("TrainingLevelUpFrame", left, top + 37, 511, 536);
    text(tamling_->name + " is now level " + std::to_string(results.level) + "!", 0, top + 58, 21, White)
        ->maxWidth = 300;
    way_ = put(make<UITrainingTamlingProgressBar>(tamling_, results.level), -219, top + 331);
    stats_ = put(make<LevelUpStatsPanel>(*tamling_, results.stats), -242, top + 382);
}

void LevelUp::onEnter() {
    PopupWindow::onEnter();
    scene_->jump();
    way_->grow();
    stats_->countUp();
    stage()->on(Click, this, [this] { stats_->complete(); });
    if (!G::completedTutorial) teaching_ = teach();
}

// ---- the bonus

void LevelUp::buyBonus() {
    stats_->complete();
    ConversationManager::forceClose();
    Arrow::removeArrow();
    if (G::player->balance(Currency::Platinum) < cost_) letGo();
    const std::string info = commandPath("/training/info", {tamling_->playerTamlingID});
    spend(Currency::Platinum, cost_, "You do not have enough Platinum to complete this purchase.", [=, this] {
        ask(this, commandPath("/training/advanced_train_valor", {tamling_->playerTamlingID}),
            {.lock = this,
             .failText = "An unknown error has occurred.",
             .ok = [this](const Value& points) { bought(points); },
             .failed = [this](const Value&) { letGo(); },
             .told = [this, info] { send(this, {.path = info}); }});  // perhaps only the answer was lost
    });
}
void LevelUp::bought(const Value& points) {
    G::player->change(Currency::Platinum, -cost_);
    bonus_->visible = false;
    tween(continue_, 0.25, {.x = -60}, {.ease = Ease::StrongOut});
    stats_->showBonus(points);
}

// ---- in the tutorial

Script LevelUp::teach() {
    const StagePlace beside{{0.5f, 0.5f}, {-480, -120}};  // next to the Tamling, even in the narrowest window
    lesson_ = core::holdClicks(continue_.get());
    Arrow::addArrow(Arrow::RIGHT, {{0.5f, 0.5f}, fromMiddle({-236, 276})});
    if (G::tutorialGuardNPC) ConversationManager::startConversation(*G::tutorialGuardNPC, "level_up", beside);
    co_await stats_->signalBonusDone;
    lesson_ = nullptr;
    Arrow::addArrow(Arrow::RIGHT, {{0.5f, 0.5f}, fromMiddle({-64, 276})});
    if (G::tutorialGuardNPC)
        ConversationManager::startConversation(*G::tutorialGuardNPC, "bonus_stat", beside);
}
void LevelUp::letGo() {
    teaching_.stop();
    lesson_ = nullptr;
}

// ---- the way to the next evolution

UITrainingTamlingProgressBar::UITrainingTamlingProgressBar(const Ref<Tamling>& creature, int32_t newLevel,
                                                           float width)
    : gained_(float(newLevel - creature->level) / 10), bar_(make<ProgressBar>(width - 78, 14.f)) {
    constexpr float start = 39, y = 20;
    put(bar_, start, y);
    bar_->part = float(creature->level % 10) / 10;
    bar_->fill = {ProgressBar::Green.dark, ProgressBar::Green.light, true};
    bar_->nextFill = {ProgressBar::Yellow.dark, ProgressBar::Yellow.light, true};
    put(make<Box>(width - 82, 2.f, Color(0x4dffffff)), start + 2, y + 2);  // it gleams
    for (int k = 1; k < 10; ++k)
        put(make<Box>(1.f, 12.f, Ink), start + 2 + std::round(float(k) * (width - 82) / 10), y + 1);

    for (const bool next : {false, true}) {
        const auto tile = put(make<UIFightResultsTamlingAvatar>(), next ? width - 41 : 0, 6);
        tile->showLevel = tile->showDead = false;
        tile->useEvoName = true;
        tile->useNextEvo = next;
        tile->init(creature);
    }
}
void UITrainingTamlingProgressBar::grow() { tween(bar_, 0.4, {{&bar_->next, gained_}}); }

}  // namespace tamlings
