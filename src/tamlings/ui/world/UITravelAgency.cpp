/*
 * Lets the player leaf through destinations and buy or visit the one in view. Opening the window
 * asks the server for the zones; the listener stores the unlocks and hands the list to show(),
 * which sorts it and builds a card for each zone. zones_ and postcards_ run parallel, and
 * curIndex_ points into both. slide() moves that index and animates the change, and arrive()
 * restores the resting layout. The buttons are derived from this state on each paint.
 */
#include "tamlings/ui/world/UITravelAgency.h"
#include <algorithm>
#include <cmath>
#include <tuple>
#include "core/remote/WebCommandManager.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/events/AppEvents.h"
#include "tamlings/remote/TamlingsWebResponseType.h"
#include "tamlings/ui/Purchaser.h"
#include "tamlings/ui/ask.h"
#include "tamlings/ui/screens/wheel.h"

namespace tamlings {
using G = TamlingsGlobals;

// Cards turn and move about their centres, hence middle at 260. Neighbours lie 530 apart during a
// slide, which leaves a gap of 10.
constexpr float cardWidth = 520, cardHeight = 320, middle = cardWidth / 2, apart = cardWidth + 10;

static std::string keyOf(int zone) { return "zone." + std::to_string(zone); }
static bool isLocked(int zone) { return !G::player->hasUnlocked(keyOf(zone)); }

UITravelAgency::UITravelAgency() : ScreenWindow("Travel Agency", 600, 440) {
    inset(12, 50, 576, 378);
    text("Choose Your Destination", 300, 69, 20, Gold);
    nowhere_ = text("There is nowhere to go today.", 300, 245, 18, Cream);
    hint_ = text("Click on the card to turn it over", 300, 417, 14, Pale);
    nowhere_->visible = false;
    holder_ = put(make<Container>(), 300 - middle, 245 - cardHeight / 2);

    purchase_ = hang(make<UIPurchaseButton>("Purchase for $", 2.99, Currency::Dollars, 22.f, 54), 0, 430);
    purchase_->label->y += 2;
    purchase_->x = std::floor(300 - purchase_->width() / 2);
    purchase_->on(Click, this, [this] { buy(); });
    travel_ =
        hang(make<UILabelButtonNew>(UILabelButtonNew::LIGHT_GREEN, 200, 54, "Travel There", 22), 200, 430);
    travel_->on(Click, this, [this] {
        // Only notes the wish. onClosed() sends the player off, and this flag tells it apart from
        // a plain closing of the window.
        travels_ = true;
        close();
    });
    const auto arrow = [this](UINavigationButton::Type type, float x, int step) {
        const auto button = put(make<UINavigationButtonLarge>(type), x, 203);
        button->on(Click, this, [this, step] { slide(step); });
        return button;
    };
    back_ = arrow(UINavigationButton::PREV_ITEM, -22, -1);
    on_ = arrow(UINavigationButton::NEXT_ITEM, 581, 1);
    turnByWheel(*holder_, back_, on_, [this](int by) { slide(by); });

    core::WebCommandManager::listen(TamlingsWebResponseType::AGENCY_ZONES, this,
                                    [this](const core::WebCommandEvent& event) {
                                        // The answer can come after the window has closed, and
                                        // then there is nothing left to fill.
                                        if (closed() || !event.success) return;
                                        // Must come before show(), because the sorting there asks
                                        // the player which zones are unlocked.
                                        G::player->update(Value().set("unlocks", event.data["unlocks"]));
                                        show(event.data["zones"]);
                                    });
}
void UITravelAgency::onEnter() {
    ScreenWindow::onEnter();
    ask(this, "/agency/zones",
        {.lock = holder_.get(),
         .fills = true,
         .failText = "The travel agency is closed.",
         .answer = TamlingsWebResponseType::AGENCY_ZONES,
         .logged = true});
}

// ---- the postcards ------------------------------------------------------------------------------

void UITravelAgency::show(const Value& zones) {
    zones_.clear();
    for (const Value& zone : zones.items()) zones_.push_back(zone.toInt());
    // False sorts before true, so locked zones lead, each group by number: with 3 unlocked and 5
    // and 2 locked, the order is 2, 5, 3.
    std::ranges::sort(zones_,
                      [](int a, int b) { return std::tuple(!isLocked(a), a) < std::tuple(!isLocked(b), b); });
    postcards_.clear();
    // A slide that is still running would go on scrolling the holder under the new cards.
    // arrive(), called below, then undoes the rest of its state.
    stopTweens(holder_);
    holder_->removeAll();
    for (const int zone : zones_) {
        const std::string file = "/game/assets/travelagency/" + std::to_string(zone);
        const auto card = holder_->add(make<core::FlipCard>(file + ".jpg", file + "_back.jpg"));
        card->y = cardHeight / 2;
        postcards_.push_back(card);
    }
    nowhere_->visible = zones_.empty();
    hint_->visible = !zones_.empty();
    // Keeps the player's place if the list is loaded again: index 4 with three zones becomes 2. An
    // empty list gives 0, so users of the index must check for that case themselves.
    curIndex_ = std::clamp(curIndex_, 0, std::max(0, int(zones_.size()) - 1));
    arrive();
}
void UITravelAgency::slide(int step) {
    const int next = curIndex_ + step;
    if (next < 0 || next >= int(postcards_.size())) return;
    const Ref<core::FlipCard> from = postcards_[size_t(curIndex_)], to = postcards_[size_t(next)];
    // A card that is just turning over stays in view; the step is dropped.
    if (from->flipping()) return;
    curIndex_ = next;
    to->x = from->x + apart * float(step);
    to->visible = true;
    // No card can be clicked while it moves. arrive() lifts this again.
    holder_->pointerChildren = false;
    // Scrolling starts at zero only from rest. A second step during a slide goes on from the
    // present scroll: the cards then lie at 260, 790 and 1320, and the target moves from 530 to
    // 1060.
    if (!holder_->clipped) holder_->scroll = {0, 0, cardWidth, cardHeight};
    holder_->clipped = true;
    tween(holder_, 0.4, {.scrollX = to->x - middle})->then(this, [this] { arrive(); });
}
// Ends a slide or a rebuild: all cards go back to the middle and only the current one is shown, so
// that the offsets of several slides do not add up.
void UITravelAgency::arrive() {
    holder_->pointerChildren = true;
    holder_->clipped = false;
    for (size_t i = 0; i < postcards_.size(); ++i) {
        postcards_[i]->visible = i == size_t(curIndex_);
        postcards_[i]->x = middle;
    }
}

// ---- buying and travelling ----------------------------------------------------------------------

bool UITravelAgency::locked() const { return !zones_.empty() && isLocked(zones_[size_t(curIndex_)]); }
// As the state is worked out here, a purchase needs no code of its own to replace the buying
// button by the travelling one. The card keeps its place until the list is sorted again.
void UITravelAgency::paint(Recorder& recorder) {
    const bool closed = locked();
    purchase_->visible = closed;
    travel_->visible = !closed && !zones_.empty();
    back_->visible = on_->visible = zones_.size() > 1;
    back_->setDisabled(curIndex_ == 0);
    on_->setDisabled(curIndex_ + 1 >= int(zones_.size()));
    ScreenWindow::paint(recorder);
}
void UITravelAgency::buy() {
    // Taken now, since the player can slide to another card before the purchase ends. The index is
    // valid because the button shows only for a locked zone, which needs a list that is not empty.
    const int zone = zones_[size_t(curIndex_)];
    // The player gets the zone even if this window has been closed meanwhile.
    Purchaser::inAppPurchase("zone" + std::to_string(zone), G::player.get(),
                             [zone] { G::player->unlock(keyOf(zone)); });
}
void UITravelAgency::onClosed() {
    if (travels_)
        app().stage->emit(TamlingsWorldEvent::ZONE_OUT_TO,
                          TamlingsWorldEvent{.id = zones_[size_t(curIndex_)], .warp = true});
    ScreenWindow::onClosed();
}

}  // namespace tamlings
