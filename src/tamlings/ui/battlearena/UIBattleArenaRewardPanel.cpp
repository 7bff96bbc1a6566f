/*
 * Shows the wins of this week as a bar that ends at the best reward, with a box on it for each
 * lesser one. init replaces the reward data and builds the boxes anew, while paint reads the
 * number of wins each time, so bar and ticks follow it without another init. With no best reward,
 * the bar, the prize and the time left are hidden or empty.
 */
#include "tamlings/ui/battlearena/UIBattleArenaRewardPanel.h"
#include <algorithm>
#include <cmath>
#include "platform/text/letters.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/ui/screens/Rays.h"
#include "tamlings/ui/tooltip/TooltipManager.h"

namespace tamlings {

// Shared by the constructor, init and paint: the boxes stand on the same scale as the fill, which
// is barWidth - 4 long because of a margin of 2 at both ends.
constexpr float barX = 14, barY = 67, barWidth = 339, barHeight = 17;

static int winsThisWeek() {
    const WeeklyStats& stats = TamlingsGlobals::player->weeklyStats;
    return TamlingsGlobals::game == TamlingsGlobals::GAME_BRINDLE ? stats.brindleWins : stats.rkWins;
}
// Only exactly 1 takes the singular: "1 Day", but "0 Days".
static std::string counted(int64_t number, const char* unit) {
    return std::to_string(number) + " " + unit + (number == 1 ? "" : "s");
}

UIBattleArenaRewardPanel::UIBattleArenaRewardPanel()
    : bar_(make<Shape>()), marks_(make<core::Panel>()), prize_(make<core::Panel>()) {
    frame("ContentBGDark", 0, 0, 442, 128);
    text("This Week's Reward", 16, 19, 18, Gold, Align::Left)->maxWidth = 330;
    text([this] { return timeLeft(); }, 221, 115, 12, Faint)->maxWidth = 418;
    put(prize_, 364, 19);
    put(bar_, barX, barY);
    add(marks_);
    prize_->put(make<Rays>(60.f), 33, 33);
    prize_->frame("ContentBGDarker", 0, 0, 66, 66);
    picture_ =
        prize_->put(make<ContentPicture>(core::RemotePicture::Fit{.maxWidth = 52, .maxHeight = 52}), 33, 33);
    won_ = prize_->icon("CheckmarkGreenLarge", 58, 6, core::Middle, 30.f / 41);
    prize_->visible = false;
}

std::string UIBattleArenaRewardPanel::timeLeft() const {
    if (!info_.maxReward()) return {};
    const int64_t s = week_.left();
    // Each unit is what the larger one leaves over, and odd seconds are dropped: 93,784 seconds
    // give 1 day, 26 % 24 = 2 hours and 1563 % 60 = 3 minutes.
    return "Time Left: " + counted(s / 86'400, "Day") + ", " + counted(s / 3600 % 24, "Hour") + ", " +
           counted(s / 60 % 60, "Minute");
}

void UIBattleArenaRewardPanel::init(BattleArenaInfo info) {
    info_ = std::move(info);
    week_ = core::Countdown(info_.time);
    marks_->removeAll();
    // Has to go together with removeAll(), or paint would keep updating boxes that are no longer
    // shown.
    chests_.clear();
    const TamlingsReward* const best = info_.maxReward();
    prize_->visible = bar_->visible = best;
    if (!best) return;
    picture_->path = best->smallImage;
    marks_
        ->text("Win " + std::to_string(best->streak) + " Battles this week to win " + upperCase(best->name) +
                   "!",
               221, 98, 12, White)
        ->maxWidth = 418;
    for (const TamlingsReward& reward : info_.rewards) {
        // The best reward has its own frame at the end of the bar, and a streak of 0 or less has
        // no place along it.
        if (reward.streak >= best->streak || reward.streak <= 0) continue;
        // For 5 of 20 wins, 0.25 * 335 rounds to 84, and the box is put at 14 + 84 - 11 = 87.
        const float x = barX + std::round(float(reward.streak) / float(best->streak) * (barWidth - 4)) - 11;
        const std::string wins = std::to_string(reward.streak);
        const auto box = marks_->put(make<core::UIBitmapButton>(), x, 43);
        // The box is a button without an action, there for its tooltip, so it should not look or
        // sound clickable.
        box->hand = box->sounds = false;
        const auto tick = box->face->icon("CheckmarkGreenLarge", 4, -10, core::Corner, 22.f / 41);
        tick->visible = false;
        box->face->text(wins, 14, 33, 11, White);
        TooltipManager::addTooltip(box.get(), "Win " + wins + " Battles for " + upperCase(reward.name),
                                   TooltipManager::Above, 200);
        chests_.push_back({reward.streak, box, tick});
    }
}

void UIBattleArenaRewardPanel::paint(Recorder& recorder) {
    const int wins = winsThisWeek();
    const TamlingsReward* const best = info_.maxReward();
    const float filled = best ? std::min(1.f, float(wins) / float(best->streak)) : 0;
    // filled_ starts at -1, which no share equals, so the first paint draws the bar even with no
    // wins.
    if (filled != filled_) {
        filled_ = filled;
        const float width = std::round((barWidth - 4) * filled);
        bar_->clear().fill(0xff0b2536).roundRect(0, 0, barWidth, barHeight, 7);
        if (width > 0)
            bar_->fill(Gradient::linear({2, 0}, {2 + width, 0}, {{0, 0xff3f9c33}, {1, 0xffa6e45a}}))
                .roundRect(2, 2, width, barHeight - 4, std::min(5.f, width / 2));
        bar_->fill(0x40ffffff).rect(4, 4, barWidth - 8, 2);
    }
    // Stands outside the test above because new boxes get their first picture here, even if the
    // share is unchanged since the last init.
    for (const Chest& chest : chests_) {
        const bool got = wins >= chest.wins;
        chest.box->setPicture(picture(got ? "BattleArenaRewardBoxFull" : "BattleArenaRewardBoxEmpty"));
        chest.tick->visible = got;
    }
    won_->visible = best && wins >= best->streak;
    Panel::paint(recorder);
}

}  // namespace tamlings
