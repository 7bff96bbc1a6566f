/*
 * Shows the player's friends in a row of six buttons, and beside it a sign that opens the gift
 * shop at the Tamling packs. Each button holds the parts for a neighbour and for a person to
 * invite, and look() chooses between them, because the same button can be given another friend at
 * any time. The row sorts its friends anew whenever their list reports a change, but holds the new
 * order back while a hover card is open.
 */
#include "tamlings/ui/world/UIWorldNeighbors.h"
#include "tamlings/events/AppEvents.h"
#include "tamlings/ui/buttons/UINavigationButton.h"
#include "tamlings/ui/tooltip/hoverCard.h"
#include "tamlings/ui/world/UIWorldRolloverNeighbor.h"

namespace tamlings {
using core::Corner, core::Foot;
using Neighbor = TamlingsFriend::Neighbor;

// ---- a friend -----------------------------------------------------------------------------------

UIWorldNeighborButton::UIWorldNeighborButton() {
    sounds = false;
    online_ = face->add(make<core::Panel>());
    online_->frame("ButtonBGLightGreen", 12, 1, 62, 27);
    online_->text("ONLINE", 43, 10, 10, White);

    light_ = face->frame("WorldNeighborButtonBG", 3, 20, 80, 93);
    dark_ = face->icon("WorldNonNeighborButtonBG", 3, 20, Corner);
    face->icon("WorldNeighborAvatarBG", 15, 39, Corner);
    nobody_ = face->icon("FriendSilhouette", 18, 42, Corner);
    portrait_ = face->put(
        make<ContentPicture>(core::RemotePicture::Fit{.at = Foot, .maxWidth = 50, .maxHeight = 50}), 43, 92);
    portrait_->anywhere = true;

    // Reads friend_ at each call, so both titles follow a change of friend without being set
    // again. An empty place reads "Friend".
    const auto name = [this] { return friend_ ? friend_->firstName : "Friend"; };
    neighbour_ = face->add(make<core::Panel>());
    const auto title = neighbour_->plain("", 43, 30, 13, Slate, Align::Center);
    title->live = name;
    title->maxWidth = 70;
    neighbour_->icon("WorldNeighborButtonLevelBG", 53, 86, Corner);
    neighbour_->text([this] { return std::to_string(friend_ ? friend_->level : 0); }, 68, 101, 12, White)
        ->maxWidth = 28;

    other_ = face->add(make<core::Panel>());
    other_->text("Invite", 43, 31, 12, White);
    other_->text(name, 43, 102, 12, White)->maxWidth = 70;
    other_->icon("WorldAddNeighborPlusLarge", -4, 10, Corner);

    // An invisible strip over the 20 units above the picture. While the card is open it makes them
    // part of the button, so the pointer can cross to the card without leaving.
    bridge_ = add(make<Box>(74.f, 20.f, Color(0)));
    bridge_->x = 6;
    on(Click, this, [this] { invite(friend_); });
    hoverCard(
        *this, {0, 0}, [this] { return neighbourCard(friend_); }, 8 / 30.0);
}
void UIWorldNeighborButton::init(const Ref<TamlingsFriend>& person) {
    // The row passes its friends in again after each change. For the same person an open card
    // stays as it is.
    if (friend_ == person) return;
    friend_ = person;
    // The open card belongs to the previous friend. The pointer has not moved, so no new Over
    // would come by itself, and the lines below send one.
    closeHoverCardOf(*this);
    if (state() == State::Over)
        emit(Over, PointerEvent{});  // opens the card of the new friend under the pointer
}
void UIWorldNeighborButton::look(State state) {
    // The player counts as known, too. An empty place and every neighbor value other than Yes get
    // the side with the invitation.
    const bool known = friend_ && (friend_->isPlayer || friend_->neighbor == Neighbor::Yes);
    online_->visible = known && friend_->online;
    light_->visible = neighbour_->visible = known;
    dark_->visible = other_->visible = !known;
    light_->color = dark_->color = state == State::Up ? ColorTransform{} : bright;
    portrait_->path = friend_ ? friend_->avatar : "";
    // The silhouette stands in for an empty place and for a portrait that has no bitmap yet.
    nobody_->visible = !portrait_->bitmap();
    hand = canInvite(friend_);
    bridge_->visible = hasHoverCard(*this);
    UIBitmapButton::look(state);
}

// ---- the row ------------------------------------------------------------------------------------

UIWorldNeighbors::UIWorldNeighbors(const Ref<TamlingsFriends>& friends)
    : WorldUI({0.5f, 1}, {-398, -113}, {-398, 0}), friends_(friends) {
    name = "neighbours";
    row_ = put(make<PagedView<UIWorldNeighborButton>>(6, 1, 83.f, 113.f), 108, 0);
    // The arrows move the row by one friend, not by a whole page of six.
    row_->step = 1;
    // Places without a friend stay visible as invitations, which is why the button's code has to
    // cope with a null friend_.
    row_->showsEmpty = true;
    row_->addArrows(row_->put(make<UINavigationButtonLarge>(UINavigationButton::PREV_ITEM), -43, 21),
                    row_->put(make<UINavigationButtonLarge>(UINavigationButton::NEXT_ITEM), 502, 21));
    friends_->signalUpdated.add(this, [this] { show(); });
    show();
}
void UIWorldNeighbors::show() {
    // Drops a wait that is still pending, so several changes in a row leave only one. While a card
    // is open this tries again every half second, and it sorts only when it finally shows the row,
    // so the latest state is used.
    cancel(waiting_);
    // Friends who come online move to the front. The player may be about to press a button of an open card.
    if (hasHoverCard(*row_))
        waiting_ = after(this, 0.5, [this] { show(); });
    else
        row_->show(friends_->sorted());
}

UIWorldInviteNeighbors::UIWorldInviteNeighbors() : WorldUI({0.5f, 1}, {257, -92}, {257, 0}) {
    const auto sign = picture("WorldTamlingShopButtonUp2");
    const auto button = add(make<core::UIBitmapButton>(sign));
    button->setPicture(sign, nullptr, sign);  // as bright as ever while it is pressed
    button->face->text("Get Tamlings", 7, 17, 12, White, Align::Left)->style.outlineColor = 0xff025a20;
    button->on(Click, this, [this] { emit(TamlingsUIEvent::LOAD_GIFT_SHOP_UI, {.tab = "tamling_packs"}); });
}

}  // namespace tamlings
