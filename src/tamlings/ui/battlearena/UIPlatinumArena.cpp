/*
 * Builds two arena lobbies on a shared silver layout: the base constructor lays out floor, frames
 * and join button, and each derived constructor adds its own panels and places the bar. Painting
 * copies the player's current numbers into the bar, the tooltip areas and the check marks, and
 * then hands over to the base. The daily lobby also depends on a server reply: onEnter() listens
 * for it, showRewards() turns it into a countdown, a number of needed wins and a row of prizes,
 * and paint() compares these with today's wins.
 */
#include "tamlings/ui/battlearena/UIPlatinumArena.h"
#include <algorithm>
#include "core/remote/WebCommandManager.h"
#include "core/utils/format.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/data/TamlingsReward.h"
#include "tamlings/display/ContentPicture.h"
#include "tamlings/remote/TamlingsWebResponseType.h"
#include "tamlings/ui/Purchaser.h"
#include "tamlings/ui/ask.h"
#include "tamlings/ui/tooltip/TooltipManager.h"

namespace tamlings {
using G = TamlingsGlobals;

// The bar is only made here. Each derived constructor puts it at its own place, after the frame
// that lies behind it.
SilverArena::SilverArena(const Arena& arena, const std::string& title, const std::string& background,
                         const std::string& join)
    : ArenaLobby(arena, title, 735, 620), bar(make<EarningsBar>()) {
    build({8, 52, 719, 480}, background,
          {{124, 412, 0, 270, true}, {272, 350, 0, 223, true}, {452, 350, 0, 223}, {592, 412, 0, 270}});
    icon("PlatinumArenaFrame", 0, 39, core::Corner)->pointer = false;  // above the floor
    frame("ButtonBGDarkLightBlue3Corner", 0, 506, 735, 114);
    frame("ContentBGDark3Corner", 12, 518, 370, 90);
    const auto button = make<core::UIBitmapButton>("PlatinumArenaJoinButtonBG", 306, 60);
    button->face->text(join, 153, 28, 19, White)->maxWidth = 224;
    addButtons({{484, 542}, {484, 511}}, button, {{406, 532}, {406, 551}});
}

// ---- platinum

UIPlatinumArena::UIPlatinumArena()
    : SilverArena(platinumArena, realmName() + " Platinum Arena", G::game, "Join a Platinum Battle Now!") {
    frame("ContentBGDark3Corner", 158, 78, 420, 78);
    text("Platinum Earnings", 368, 95, 17, Gold);
    put(bar, 204, 115);
    // The boxes start with no width, since paint() divides the bar between them. Their colour has
    // an alpha of 1 in 255, so they cover the bar without hiding it.
    const auto area = [this](const Fn<std::string()>& says, float width) {
        const auto part = bar->put(make<Box>(0.f, 22.f, Color(0x01000000)), 0, 0);
        TooltipManager::addTooltip(part.get(), says, TooltipManager::Below, width);
        return part;
    };
    // The text is a function and not a string, so that it reads the player's numbers later than
    // this constructor.
    open_ = area(
        [] {
            return "You have earned " + std::to_string(G::player->valorCaps.at(G::game).toInt()) + " of " +
                   std::to_string(G::player->valorCap) + " Platinum in " + realmName() + " this week.";
        },
        200);
    locked_ = area([] { return "LOCKED - Unlock with the Battlemaster Trait"; }, 150);
    const auto more = put(make<core::UIBitmapButton>(picture("IconCurrencyPlatinum")), 170, 110);
    more->on(Click, this, [] { Purchaser::purchaseValor(); });
    TooltipManager::addTooltip(more.get(), "Click to get more Platinum", TooltipManager::Below);
    buildBonuses();
}
// Makes a slot for each streak, 60 pixels apart (x = 32, 92, 152), and keeps its box and check
// mark in bonuses_, where paint() updates them.
void UIPlatinumArena::buildBonuses() {
    text("Platinum Bonus!", 118, 529, 15, Gold);
    float x = 32;
    for (const int wins : {5, 10, 20}) {
        const auto slot = put(make<core::Panel>(), x, 540);
        slot->icon("PlatinumArenaBonusBoxBG", 0, 0, core::Corner);
        const auto box = slot->put(
            make<core::UIBitmapButton>(picture("PlatinumArenaBonusBox" + std::to_string(wins))), 4, 4);
        // The box serves as a picture here and has no click handler, so it shows no hand and makes
        // no sound.
        box->hand = box->sounds = false;
        const auto tick = slot->icon("CheckmarkGreenLarge", 42, 8, core::Middle, 24.f / 41);
        slot->text("in a row", 27, 60, 10, Pale);
        TooltipManager::addTooltip(
            slot.get(),
            [wins] {
                // The longest streak of the week counts, not the current one, so a bonus stays
                // marked as received after a defeat. paint() makes the same test for the check
                // mark; change both together.
                if (G::player->weeklyStats.valorLongestStreak >= wins)
                    return std::string("You have already received this bonus");
                return "Win " + std::to_string(wins) + " battles in a row to receive a Platinum bonus!";
            },
            TooltipManager::Above, 200);
        bonuses_.push_back({wins, box, tick});
        x += 60;
    }
    text("My Streak", 300, 529, 15, Gold);
    frame("ContentBGDarker", 239, 542, 121, 50);
    text([] { return std::to_string(G::player->weeklyStats.valorCurrentStreak); }, 300, 567, 21, White);
}
void UIPlatinumArena::paint(Recorder& recorder) {
    const TamlingsPlayer& player = *G::player;
    const int earned = player.valorCaps.at(G::game).toInt(), cap = player.valorCap;
    constexpr float base = float(TamlingsPlayer::valorBaseCap) / TamlingsPlayer::valorMaxCap;
    bar->open = cap == TamlingsPlayer::valorMaxCap ? 1 : base;
    // The earned share is scaled to the open part, so a full cap ends where the locked part
    // begins: with an open part of 0.8 and half of the cap earned, 0.4 of the bar is filled. A cap
    // of 0 would divide by zero.
    bar->filled = cap > 0 ? bar->open * float(earned) / float(cap) : 0;
    bar->words->text = std::to_string(earned) + "/" + std::to_string(cap);
    // Both areas together span the bar's 360 pixels. While a part is locked they take 289 and 71;
    // otherwise the locked one has no width left to point at.
    open_->w = bar->open < 1 ? 289 : 360;
    locked_->x = open_->w;
    locked_->w = 360 - open_->w;
    for (const Bonus& bonus : bonuses_) {
        const bool got = player.weeklyStats.valorLongestStreak >= bonus.wins;
        bonus.box->alpha = got ? 0.6f : 1;
        bonus.box->bright = got ? ColorTransform{} : ColorTransform{1, 1.2f, 1.1f};
        bonus.tick->visible = got;
    }
    SilverArena::paint(recorder);
}

// ---- daily

UIDailyArena::UIDailyArena()
    : SilverArena(dailyArena, "World of Tamlia Daily Arena", "daily", "Join a Daily Arena Battle!") {
    const auto resets = put(make<core::Panel>(), 273, 152);
    resets->frame("ButtonBGGoldTall", 0, 0, 190, 67);
    resets->clipped = true;
    // Shows only the lower 39 of the frame's 67 pixels. The text at y = 46 therefore appears 18
    // pixels below the visible top.
    resets->scroll = {0, 28, 190, 39};
    const auto left = resets->text(
        [this] { return day_.over() ? std::string() : "Resets in " + core::formatTime(day_.left()); }, 12, 46,
        17, White, Align::Left);
    left->maxWidth = 168;
    left->style.outlineColor = Brown;
    frame("ContentBGDark3Corner", 148, 78, 440, 78);
    icon("DailyArenaMysteryIcon", 190, 98);
    text("Win Today's Mystery Tamling!", 216, 96, 20, Gold, Align::Left);
    put(bar, 188, 120);
    text("Win Items:", 100, 532, 15, Gold);
    text("Yesterday's Tamling", 298, 532, 14, Gold);
    frame("ContentBGDarker", 269, 544, 58, 58);
    // Holds what comes from the server, apart from the fixed labels, so that showRewards() can
    // empty it as a whole. It lies at the origin, so its children use the window's coordinates.
    rewards_ = put(make<core::Panel>(), 0, 0);
}
// Listens before the base enters, so that a reply to anything requested there finds its listener.
void UIDailyArena::onEnter() {
    core::WebCommandManager::listen(
        TamlingsWebResponseType::BATTLE_ARENA_REWARDS_DAILY, this,
        [this](const core::WebCommandEvent& event) {
            // A reply can arrive after the window has closed, and must then neither rebuild it nor
            // show a notice.
            if (closed()) return;
            if (event.success) return showRewards(event.data);
            notice(reason(event.data, "An error occurred when receiving battle arena reward info."));
        });
    SilverArena::onEnter();
}

// Replaces the first "back." in a path: "fox_back.png" becomes "fox_avatar.png". A path without it
// stays as it is.
static std::string portraitOf(std::string picture) {
    constexpr std::string_view back = "back.";
    if (const size_t at = picture.find(back); at != picture.npos) picture.replace(at, back.size(), "avatar.");
    return picture;
}
void UIDailyArena::showRewards(const Value& data) {
    const BattleArenaInfo info(data);
    day_ = core::Countdown(info.time);
    expectReset(info.time);
    // Takes the last reward as the day's goal, which relies on the list being in order of rising
    // streaks. With an empty list it is 0, and paint() leaves the bar alone.
    winsNeeded_ = info.rewards.empty() ? 0 : info.rewards.back().streak;
    // The check marks in prizes_ belong to this panel, so both are emptied together; otherwise
    // paint() would go on setting marks that are no longer shown.
    rewards_->removeAll();
    prizes_.clear();
    float x = 30;
    for (size_t i = 0; i < std::min<size_t>(2, info.rewards.size()); ++i) {
        const TamlingsReward& reward = info.rewards[i];
        // A skipped reward leaves no gap, because x moves on only after a prize has been placed.
        if (reward.streak <= 0) continue;
        rewards_->frame("ContentBGDarker", x, 545, 46, 46);
        const auto prize = rewards_->put(
            make<ContentPicture>(core::RemotePicture::Fit{.maxWidth = 40, .maxHeight = 40}), x + 23, 568);
        prize->path = reward.smallImage;
        TooltipManager::addTooltip(prize.get(), reward.name, TooltipManager::Above);
        rewards_->text(std::to_string(reward.streak) + (reward.streak == 1 ? " Win" : " Wins"), x + 23, 598,
                       12, White);
        prizes_.push_back(
            {reward.streak, rewards_->icon("CheckmarkGreenLarge", x + 44, 550, core::Middle, 0.6f)});
        x += 95;
    }
    // This return skips only yesterday's picture, so anything that today's rewards need must stand
    // above it.
    if (data["last_rewards"].size() == 0) return;
    rewards_->put(make<ContentPicture>(core::RemotePicture::Fit{.width = 50, .height = 50}), 298, 573)->path =
        portraitOf(data["last_rewards"].at(0)["large_image"].toText());
}
void UIDailyArena::paint(Recorder& recorder) {
    const int wins = G::player->dailyStats.wins;
    if (winsNeeded_ > 0) {
        // The bar stops at full, but the text goes on counting: 7 wins of 5 fill it and read
        // "7/5".
        bar->filled = std::min(1.f, float(wins) / float(winsNeeded_));
        bar->words->text = std::to_string(wins) + "/" + std::to_string(winsNeeded_);
    }
    for (const Prize& prize : prizes_) prize.tick->visible = wins >= prize.wins;
    SilverArena::paint(recorder);
}

}  // namespace tamlings
