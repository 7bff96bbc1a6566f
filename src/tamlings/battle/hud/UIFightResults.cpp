/*
 * Builds the windows shown after a fight and, for ordinary fights, plays the gain of experience.
 * UIFightResults lays everything out in its constructor; onEnter() then starts present(), which
 * brings in the banner and lets each creature with a gain run its own count. These report through
 * signalDone, and counting_ holds how many are still running, so that the sound can stop at 0. A
 * click or the closing of the window leads to skip(), which ends the script and puts the creatures
 * in their final state. UIDuelResults reuses the creature panels without gains and leaves the
 * player's choice in rematch.
 */
#include "tamlings/battle/hud/UIFightResults.h"
#include <algorithm>
#include <cmath>
#include "core/sound/SoundManager.h"
#include "tamlings/data/TamlingsAssetPaths.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/ui/ConversationManager.h"
#include "tamlings/ui/UITutorialArrowManager.h"
#include "tamlings/ui/buttons/UILabelButtonNew.h"
#include "tamlings/ui/creatures/AvatarTile.h"
#include "tamlings/ui/creatures/UIFightResultsTamlingHealthBar.h"
#include "tamlings/ui/screens/Rays.h"
#include "tamlings/ui/tooltip/TooltipManager.h"

namespace tamlings::battle {

using core::Corner, core::Middle, core::Panel, core::SoundManager;

// ---- a creature ---------------------------------------------------------------------------------

UIFightResultsTamling::UIFightResultsTamling(const Ref<Tamling>& creature, Kind kind, int xpGained)
    : xpGained(xpGained), full_(creature->xp >= creature->xpNeeded) {
    const auto tile = add(make<UIFightResultsTamlingAvatar>());
    tile->init(creature);
    tile->showLevel = kind != Theirs;
    // xp_ stays null for the other kinds. count() and skip() use it unchecked, so a gain above 0
    // may be passed only together with Ours.
    if (kind == Ours) {
        xp_ = put(make<UIFightResultsTamlingXPBar>(134.f), 0, 44);
        xp_->init(creature);
        xp_->signalNewBarFull.add(this, [this] { signalDone.emit(); });
    }
    put(make<UIFightResultsTamlingHealthBar>(kind == Ours ? 70.f : 76.f), kind == Ours ? 2 : 0,
        kind == Ours ? 66 : 46)
        ->init(creature);
    if (creature->isCapturedInBattle) text("Captured", 20, 35, 14, 0xffe04a45)->style.outlineColor = White;
}
// Runs once at most, since gained_ is never cleared after count() has set it. Without a gain
// nothing starts and signalDone stays silent, which is why present() must not count such a
// creature.
void UIFightResultsTamling::applyXP() {
    if (xpGained > 0 && !gained_) counting_ = count();
}
Script UIFightResultsTamling::count() {
    gained_ = put(make<Panel>(), 82, 22);  // grows about its middle
    gained_->text("+" + std::to_string(xpGained) + "xp", -33, 0, 19, Fresh, Align::Left)->maxWidth = 66;
    tweenFrom(gained_, 0.5, {.scale = 2.5f}, {.ease = Ease::StrongOut});
    // The bar starts while the words are still settling: their tween takes 0.5 seconds.
    co_await seconds(0.4);
    xp_->addNewXP(xpGained);
    if (full_) signalDone.emit();  // no bar to fill
}
// Does nothing unless count() has begun. Afterwards signalDone has to be sent whichever stage was
// interrupted, or the owner's count would never reach 0.
void UIFightResultsTamling::skip() {
    if (!gained_) return;
    // Read before stop(), which would wipe out the answer. If count() was still waiting, the bar
    // had not begun to fill and has nothing to report, so the signal is sent below instead.
    const bool waits = counting_.running();
    counting_.stop();
    stopTweens(gained_);
    // A stopped tween leaves the scale somewhere between 2.5 and 1, so the end value is set by
    // hand.
    gained_->scaleX = gained_->scaleY = 1;
    xp_->setNewXP(xpGained);  // ends a filling that has begun, and reports it
    if (waits) signalDone.emit();
}

// ---- both sides ---------------------------------------------------------------------------------

static void addSide(Panel& panel, Rect field, const std::string& name, bool winner, bool bright) {
    const float middle = field.x + field.w / 2;
    panel.frame(bright ? "ContentBGLight" : "ContentBGDark", field.x, field.y, field.w, field.h);
    const Color loser = bright ? White : Pale;
    const auto words = panel.text(name, middle, field.y + 20, 18, winner ? Gold : loser);
    // Leaves room for the winner's icon. In a field 309 wide the name gets 229 at most, which puts
    // the middle of the icon 114.5 + 24 = 138.5 left of the centre, within the half width of
    // 154.5.
    words->maxWidth = field.w - 80;
    if (winner) panel.icon("IconWinner", middle - words->width() / 2 - 24, field.y + 18, Middle, 0.9f);
}

// Two rows of two for each side, the upper row first. shown() measures only the first table but
// limits both sides, so the two must keep the same length.
static constexpr Point PLAYER_TAMLING_LOCATIONS[] = {{-323, -138}, {-168, -138}, {-323, -35}, {-168, -35}},
                       ENEMY_TAMLING_LOCATIONS[] = {{65, -138}, {210, -138}, {65, -35}, {210, -35}};
using Team = std::vector<Ref<Tamling>>;
// A team of six gives 4, and the last two are left out; an empty team gives 0.
static size_t shown(const Team& team) { return std::min(team.size(), std::size(PLAYER_TAMLING_LOCATIONS)); }

// ---- rewards ------------------------------------------------------------------------------------

static Ref<Panel> currencyPanel(const TamlingsReward& reward) {
    const auto panel = make<Panel>();
    constexpr float wide = 116;
    panel->frame("ContentBGDarker", 0, 0, wide, 52);
    const auto amount = panel->text(std::to_string(reward.count), 0, 26, 22, Gold, Align::Left);
    amount->maxWidth = wide - 60;
    constexpr float coin = 42;
    // Centres coin and number as a pair, which needs the width of the finished text; until then
    // the number stands at 0. A number 40 wide gives left = (116 - 40 - 42) / 2 = 17, so the
    // icon's middle is at 34 and the number begins at 59.
    const float left = (wide - amount->width() - coin) / 2;
    panel->icon(currencyInfo(currencyOf(reward.type)).icon, left + 17, 26, Middle, 1.1f);
    amount->x = left + coin;
    return panel;
}
static Ref<Panel> itemsPanel(const std::vector<const TamlingsReward*>& items) {
    const auto panel = make<Panel>();
    // Cells are 40 wide and 46 apart, with 9 before the first. Two items give 12 + 92 = 104; the
    // second cell ends at 9 + 46 + 40 = 95, which leaves 9 on the right as well.
    panel->frame("ContentBGDarker", 0, 0, 12 + 46 * float(items.size()), 52);
    float x = 9;
    for (const TamlingsReward* item : items) {
        const auto cell = panel->put(make<Panel>(), x, 6);
        cell->frame("ContentBGLight", 0, 0, 40, 40);
        cell->put(make<ContentPicture>(core::RemotePicture::Fit{.maxWidth = 34, .maxHeight = 34}), 20, 20)
            ->path = item->smallImage;
        if (item->count > 1) cell->text("x" + std::to_string(item->count), 39, 34, 12, White, Align::Right);
        TooltipManager::addTooltip(cell.get(), item->name);
        x += 46;
    }
    return panel;
}
// A panel for each currency, then one for all items.
static std::vector<Ref<Panel>> rewardPanels(const std::vector<TamlingsReward>& rewards) {
    std::vector<Ref<Panel>> panels;
    // Points into rewards, which outlives the list: itemsPanel() has used it up before this
    // function returns.
    std::vector<const TamlingsReward*> items;
    for (const TamlingsReward& reward : rewards) {
        const Currency currency = currencyOf(reward.type);
        if (currency == Currency::Gold || currency == Currency::Platinum)
            panels.push_back(currencyPanel(reward));
        // A reward that is neither of the two currencies nor an item or relic gets no panel.
        if (reward.type == "item" || reward.type == "relic") items.push_back(&reward);
    }
    if (!items.empty()) panels.push_back(itemsPanel(items));
    return panels;
}

// ---- the results --------------------------------------------------------------------------------

UIFightResults::UIFightResults(const TamlingsPlayer& player, const TamlingsPlayer& enemy, bool victory,
                               const FightResult& result, const FightConfig& config)
    : victory_(victory), tutorial_(config.tutorial) {
    const Team &ours = player.tamlingsNew.active(), &theirs = enemy.tamlingsNew.active();
    if (victory) put(make<Rays>(464.f, 0.55f), 0, -226);
    // Added before the frame, which therefore covers its top edge: the button begins at y 142, the
    // frame ends at -216 + 366 = 150.
    const auto next =
        put(make<UILabelButtonNew>(UILabelButtonNew::DARK_LIGHT_BLUE, 120, 46, "Continue"), -60, 142);
    next->label->y += 3;
    next->on(Click, this, [this] {
        ConversationManager::forceClose();
        UITutorialArrowManager::removeArrow();
        close();
    });
    frame("ButtonBGDarkLightBlue3Corner", -343, -216, 686, 366);
    addSide(*this, {-333, -176, 309, 240}, player.name, victory, true);
    addSide(*this, {24, -176, 309, 240}, enemy.name, !victory, false);
    text("VS", 0, -56, 24, Pale);

    for (size_t i = 0; i < shown(ours); ++i) {
        const Point at = PLAYER_TAMLING_LOCATIONS[i];
        ours_.push_back(
            put(make<UIFightResultsTamling>(ours[i], UIFightResultsTamling::Ours, result.xpGained(*ours[i])),
                at.x, at.y));
    }
    const bool known = config.battleArena || config.boss || config.duel;
    // A fight with isZir() reveals only the first enemy. The min with the team's size keeps the
    // loop from reading an empty team.
    const size_t enemies = config.isZir() ? std::min<size_t>(theirs.size(), 1) : shown(theirs);
    for (size_t i = 0; i < enemies; ++i) {
        const Point at = ENEMY_TAMLING_LOCATIONS[i];
        put(make<UIFightResultsTamling>(
                theirs[i], known ? UIFightResultsTamling::TheirsWithLevel : UIFightResultsTamling::Theirs),
            at.x, at.y);
    }

    banner_ = put(make<Panel>(), 0, -220);
    banner_->icon(victory ? "ResultBannerWon" : "ResultBannerLost", 0, 0);
    banner_->text(victory ? "You Won!" : "You Lost", 0, -8, 32, White);
    // Stays unseen until present() runs; its tweens start from 0 and end at the values set there.
    banner_->alpha = 0;

    const auto rewards = put(make<Panel>(), 0, 76);
    float x = 0;
    for (const auto& panel : rewardPanels(result.rewards)) {
        rewards->put(panel, x, 0);
        // Leaves a gap of 15 after every panel, including the last, so one gap is taken off again
        // before halving. Two panels 116 wide bring x to 262, and the row moves to -round(247 / 2)
        // = -124.
        x += std::round(panel->width()) + 15;
    }
    rewards->x = -std::round((x - 15) / 2);
}
void UIFightResults::onEnter() {
    PopupWindow::onEnter();
    presenting_ = present();
    if (tutorial_) startTutorial();
}
Script UIFightResults::present() {
    banner_->alpha = 1;
    if (victory_)
        tweenFrom(banner_, 0.3, {.y = banner_->y - 60, .alpha = 0}, {.ease = Ease::BackOut});
    else
        tweenFrom(banner_, 0.3, {.alpha = 0});
    co_await seconds(0.2);
    // The window can be closed during the wait; no count or sound may start after that.
    if (closed()) co_return;

    for (auto& tamling : ours_) {
        if (tamling->xpGained <= 0) continue;
        ++counting_;
        // Joined, and the count raised, before applyXP(), so no report can be missed. once() lets
        // a creature lower the count by one only, even if it should report again.
        tamling->signalDone.once(this, [this] {
            --counting_;
            if (!counting_) quiet();
        });
        tamling->applyXP();
    }
    if (counting_) SoundManager::playSFX(TamlingsAssetPaths::SFX_TAMLING_XP, 0, 10);
    // Listens only from here on, so a click during the first 0.2 seconds does not skip.
    stage()->on(Click, this, [this] { skip(); });
}
// Runs on a click and again when the window closes, so each step must bear being repeated. If
// present() is stopped before its loop, no creature has begun and their own skip() returns at
// once.
void UIFightResults::skip() {
    // On closing, the window may already be off the stage.
    if (stage()) stage()->off(Click, this);
    presenting_.stop();
    for (auto& tamling : ours_) tamling->skip();
    quiet();
}
void UIFightResults::quiet() { SoundManager::stopSFX(TamlingsAssetPaths::SFX_TAMLING_XP); }
void UIFightResults::onClosed() {
    skip();
    PopupWindow::onClosed();
}
void UIFightResults::startTutorial() {
    UITutorialArrowManager::addArrow(UITutorialArrowManager::UP, {{0.5f, 0.5f}, {-253, -51}});
    // Without a guard the arrow stands alone, and the Continue button removes it.
    if (!TamlingsGlobals::tutorialGuardNPC) return;
    ConversationManager::startConversation(*TamlingsGlobals::tutorialGuardNPC, "xp",
                                           {{0.5f, 0.5f}, {-316, 30}});
    ConversationManager::signalChoiceSelected.once(this, [] { UITutorialArrowManager::removeArrow(); });
    // The window closes along with the conversation, so the player need not press Continue as
    // well.
    ConversationManager::signalClosed.once(this, [this] {
        UITutorialArrowManager::removeArrow();  // nothing was chosen if the guard could not be heard
        close();
    });
}

// ---- a duel -------------------------------------------------------------------------------------

UIDuelResults::UIDuelResults(const TamlingsPlayer& player, const TamlingsPlayer& enemy, bool winner) {
    const Team &ours = player.tamlingsNew.active(), &theirs = enemy.tamlingsNew.active();
    // Both buttons close the window and differ only in the value they leave in rematch. Closed in
    // another way, it keeps its default, false.
    const auto button = [this](const char* label, float x, bool again) {
        const auto added =
            put(make<UILabelButtonNew>(UILabelButtonNew::DARK_LIGHT_BLUE, 120, 46, label), x, 142);
        added->label->y += 3;
        added->on(Click, this, [this, again] {
            rematch = again;
            close();
        });
    };
    button("Rematch", -128, true);
    button("Done", 8, false);
    frame("ButtonBGDarkGreen", -340, -189, 166, 60);
    text(winner ? "You Win!" : "You Lose!", -257, -170, 22, White)->maxWidth = 150;
    frame("ButtonBGDarkLightBlue3Corner", -340, -149, 680, 298);
    text("Summary:", 0, -127, 18, White);
    for (const auto& [name, x] : {std::pair(player.name, -328.f), std::pair(enemy.name, 29.f)}) {
        frame("PanelBGTransparent", x, -106, 298, 231);
        text(name, x + 149, -86, 18, White)->maxWidth = 280;
    }
    text("VS", 0, 14, 28, White);

    // The rows land at -138 + 73 = -65 and -35 + 73 = 38, inside the frames, which reach from -106
    // to 125.
    constexpr float lower = 73;  // than in other results
    for (size_t i = 0; i < shown(ours); ++i)
        put(make<UIFightResultsTamling>(ours[i], UIFightResultsTamling::Ours), PLAYER_TAMLING_LOCATIONS[i].x,
            PLAYER_TAMLING_LOCATIONS[i].y + lower);
    for (size_t i = 0; i < shown(theirs); ++i)
        put(make<UIFightResultsTamling>(theirs[i], UIFightResultsTamling::TheirsWithLevel),
            ENEMY_TAMLING_LOCATIONS[i].x, ENEMY_TAMLING_LOCATIONS[i].y + lower);
}

}  // namespace tamlings::battle
