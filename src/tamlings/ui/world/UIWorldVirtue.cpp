/*
 * Shows the player's Virtue as a meter, counts down to the next portion and sells a heal for
 * Virtue. On every frame follow() first lets regenerate() work on the numbers in the shared
 * TamlingsPlayer, then shows or hides the heal button and slides the countdown if its state has
 * changed. The bar keeps no numbers of its own and reads the player on each paint. A heal changes
 * the player only when the server has answered.
 */
#include "tamlings/ui/world/UIWorldVirtue.h"
#include <algorithm>
#include "core/utils/format.h"
#include "platform/text/markup.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/events/AppEvents.h"
#include "tamlings/ui/Purchaser.h"
#include "tamlings/ui/ask.h"
#include "tamlings/ui/shop/UIShopCurrency.h"
#include "tamlings/ui/tooltip/TooltipManager.h"

namespace tamlings {
using G = TamlingsGlobals;

namespace {

class UIWorldVirtueBar : public core::Panel {
public:
    UIWorldVirtueBar() {
        icon("WorldVirtueBarBG", left, 13, core::Corner);
        fill_ = icon("WorldVirtueBarFill", left, 13, core::Corner);
        fill_->clipped = true;
        icon("WorldVirtueBarFrame", 0, 6, core::Corner);
        for (Ref<Box>& mark : marks_) mark = put(make<Box>(1.f, 14.f, Color(0x80124060)), 0, 13);
        amount_ = text("", left + width / 2, 8, 14, White);
    }

protected:
    void paint(Recorder& recorder) override {
        const TamlingsPlayer& player = *G::player;
        const int32_t virtue = player.balance(Currency::Virtue), limit = player.virtueLimit;
        // The amount may exceed the limit: 150 of 100 still fills just the 120 units. A limit of 0
        // leaves the bar empty instead of dividing by it.
        const float part = limit > 0 ? std::clamp(float(virtue) / float(limit), 0.f, 1.f) : 0;
        fill_->scroll = {0, 0, width * part, 14};
        const size_t segments = player.knowsTalent("virtue") ? 20 : 10;
        // Marks stand between segments, so ten segments show 9 of the 19 marks and twenty show
        // them all. With ten, a segment is 12 wide and the first mark is at 41 - 1 + 12 = 52.
        for (size_t i = 0; i < std::size(marks_); ++i) {
            marks_[i]->visible = i + 1 < segments;
            marks_[i]->x = left - 1 + width / float(segments) * float(i + 1);
        }
        std::string held = std::to_string(virtue);
        if (virtue > limit) held = "<font color='#ffdb48'>" + held + "</font>";
        amount_->set(markup(held + "/" + std::to_string(limit)));
        Panel::paint(recorder);
    }

private:
    static constexpr float left = 41, width = 120;
    Ref<Picture> fill_;
    Ref<Box> marks_[19];
    Ref<core::Text> amount_;
};

constexpr int32_t healPrice = 10;
constexpr float hidden = 16, shown = 34;  // positions of the countdown

}  // namespace

UIWorldVirtue::UIWorldVirtue() : WorldUI({0.5f, 0}, {69, 2}, {69, -50}) {
    timer_ = put(make<core::Panel>(), 47, hidden);
    timer_->visible = false;
    timer_->icon("WorldVirtueTimerBG", 0, 0, core::Corner);
    const auto left = [] {
        // Rounds up to whole seconds: 1500 ms reads as 2 seconds, and the last millisecond still
        // as 1.
        const int64_t ms = G::player->timeUntilNextVirtue;
        return ms > 0 ? "More Virtue in " + core::formatTime((ms + 999) / 1000) : "";
    };
    timer_->text(left, 6, 11, 9, White, Align::Left)->maxWidth = 102;

    healNow_ = put(make<core::UIBitmapButton>("ButtonBGYellow", 69, 27), 116, 30);
    healNow_->face->plain("HEAL NOW", 34, 13, 9, Brown, Align::Center)->filters = {
        Filter::shadow(1, 90, White, 0)};
    healNow_->on(Click, this, [this] { heal(); });
    TooltipManager::addTooltip(healNow_.get(), "Heal your Tamlings now using Virtue");

    const auto more = [] { Purchaser::openShop(Currency::Virtue); };
    const auto meter = put(make<UIWorldVirtueBar>(), 0, 0);
    meter->hand = true;
    meter->on(Click, this, more);
    const auto sign = put(make<core::UIBitmapButton>(picture("WorldVirtueIcon")), 0, 2);
    sign->hand = sign->sounds = false;
    sign->on(Click, this, more);
    TooltipManager::addTooltip(sign.get(), "Virtue");
    const auto plus = put(make<UIWorldAddButtonGreen>(), 161, 9);
    plus->on(Click, this, more);
    TooltipManager::addTooltip(plus.get(), "Get More Virtue");

    G::runOnEnterFrame.add(this, [this] { follow(); });
    follow();
}

void UIWorldVirtue::follow() {
    regenerate();
    healNow_->visible = G::player->knowsTalent("heal") && G::player->activeTeamInjured();
    // The countdown's text ends at most 108 units into its panel. Moved to 5, that is 113, short
    // of the button at 116.
    timer_->x = healNow_->visible ? 5.f : 47.f;
    // Only a change starts a slide; otherwise a new tween would begin in every frame.
    if (running_ != open_) slide(running_);
}

// Adds virtue when the world's countdown is over, without asking the server. After the machine has slept, it
// adds all that is due. The server's own numbers replace it.
void UIWorldVirtue::regenerate() {
    TamlingsPlayer& player = *G::player;
    int64_t& left = player.timeUntilNextVirtue;
    const bool ran = running_;
    running_ = left > 0;
    // Adds nothing unless the countdown was running at the previous call, so a time of 0 at the
    // start has no effect. The rest below zero is carried along: with a virtueTime of 60 and 130
    // seconds overdue, left goes from -130000 to -70000, -10000 and 50000, which adds three
    // portions if there is room.
    while (ran && left <= 0) {
        const int32_t room = player.virtueLimit - player.held(Currency::Virtue);
        if (room <= 0) return;
        const int64_t late = left;
        player.change(Currency::Virtue, std::min(player.virtueRegen, room));
        // Stops at the limit. A virtueTime of 0 would never lift the countdown above zero, and the
        // loop would not end.
        if (player.virtueRegen >= room || player.virtueTime <= 0) return;
        left = late + player.virtueTime * int64_t(1000);
        running_ = true;
    }
}
void UIWorldVirtue::slide(bool open) {
    open_ = open;
    if (open) timer_->visible = true;
    const auto way = tween(timer_, 0.3, {.y = open ? shown : hidden});
    // The countdown may have been opened again by now, so this takes the current open_ and not
    // simply false.
    if (!open) way->then(this, [this] { timer_->visible = open_; });
}

void UIWorldVirtue::heal() {
    // The new balance is taken from the answer, not worked out from the price here.
    const auto healed = [this](const Value& data) {
        G::player->healMe();
        G::player->updateVirtue(data["virtue"]);
        emit(TamlingsWorldEvent::ADD_HEAL_SPARKLES, {.seconds = 2});
    };
    spend(Currency::Virtue, healPrice, "You currently do not have enough Virtue to heal your Tamlings.",
          [=, this] {
              question(this, "Heal all of your Tamlings now using 10 of your Virtue?", "", [=, this] {
                  ask(this, "/player_flash/heal",
                      {.lock = this,
                       .failText = "An unknown error occurred when attemping to heal your Tamlings.",
                       .ok = healed});
              });
          });
}

}  // namespace tamlings
