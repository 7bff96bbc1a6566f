#include "tamlings/ui/world/UIWorldNeighbors.h"
#include <algorithm>
#include "tamlings/events/AppEvents.h"
#include "tamlings/ui/Purchaser.h"
#include "tamlings/ui/tooltip/hoverCard.h"
#include "tamlings/ui/world/UIWorldRolloverNeighbor.h"

namespace tamlings {
using core::Corner, core::Foot;
using Neighbor = TamlingsFriend::Neighbor;

// ---- one of them --------------------------------------------------------------------------------

UIWorldNeighborButton::UIWorldNeighborButton() {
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

    const auto name = [this] { return friend_ ? friend_->firstName : "Friend"; };
    neighbour_ = face->add(make<core::Panel>());
    const auto title = neighbour_->plain("", 43, 30, 13, Slate, Align::Center);
    title->live = name;
    title->maxWidth = 70;
    neighbour_->icon("WorldNeighborButtonLevelBG", 53, 86, Corner);
    neighbour_->text([this] { return std::to_string(friend_ ? friend_->level : 0); }, 68, 101, 12, White);

    other_ = face->add(make<core::Panel>());
    other_->text("Invite", 43, 31, 12, White);
    other_->text(name, 43, 102, 12, White)->maxWidth = 70;
    other_->icon("WorldAddNeighborPlusLarge", -4, 10, Corner);

    on(Click, this, [this] { invite(friend_); });
    hoverCard(
        *this, {0, 0}, [this] { return neighbourCard(friend_); }, 8 / 60.0);
}
void UIWorldNeighborButton::init(const Ref<TamlingsFriend>& person) {
    if (friend_ == person) return;
    friend_ = person;
    closeHoverCardOf(*this);
    if (state() == State::Over)
        emit(Over, PointerEvent{});  // the pointer rests here, and finds somebody else
}
void UIWorldNeighborButton::look(State s) {
    const bool known = friend_ && (friend_->isPlayer || friend_->neighbor == Neighbor::Yes);
    online_->visible = known && friend_->online;
    light_->visible = neighbour_->visible = known;
    dark_->visible = other_->visible = !known;
    light_->color = dark_->color = s == State::Up ? ColorTransform{} : bright;
    portrait_->path = friend_ ? friend_->avatar : "";
    nobody_->visible = !portrait_->bitmap();
    hand = canInvite(friend_);
    UIBitmapButton::look(s);
}

// ---- all of them --------------------------------------------------------------------------------

UIWorldNeighbors::UIWorldNeighbors(const Ref<TamlingsFriends>& friends)
    : WorldUI({0.5f, 1}, {-398, -113}, {-398, 0}), friends_(friends) {
    name = "neighbours";
    const auto arrow = [this](UINavigationButton::Type type, float x, int step) {
        const auto button = put(make<UINavigationButtonLarge>(type), x, 21);
        button->on(Click, this, [this, step] {
            curTopIndex_ += step;
            fill();
        });
        return button;
    };
    back_ = arrow(UINavigationButton::PREV_ITEM, 65, -1);
    on_ = arrow(UINavigationButton::NEXT_ITEM, 610, 1);
    float x = 108;
    for (auto& card : cards_) {
        card = put(make<UIWorldNeighborButton>(), x, 0);
        x += 83;
    }
    friends_->signalUpdated.add(this, [this] { fill(); });
    fill();
}
void UIWorldNeighbors::fill() {
    const TamlingsFriends::List& people = friends_->sorted();
    const int places = int(std::size(cards_)), last = std::max(0, int(people.size()) - places);
    curTopIndex_ = std::clamp(curTopIndex_, 0, last);
    for (size_t i = 0; i < std::size(cards_); ++i) {
        const size_t who = size_t(curTopIndex_) + i;
        cards_[i]->init(who < people.size() ? people[who] : nullptr);
    }
    back_->visible = on_->visible = last > 0;
    back_->setDisabled(curTopIndex_ == 0);
    on_->setDisabled(curTopIndex_ == last);
}

UIWorldInviteNeighbors::UIWorldInviteNeighbors() : WorldUI({0.5f, 1}, {257, -92}, {257, 0}) {
    const auto button = add(make<core::UIBitmapButton>(picture("WorldTamlingShopButtonUp2")));
    button->face->text("Get Tamlings", 7, 17, 12, White, Align::Left);
    button->on(Click, this, [this] { emit(TamlingsUIEvent::LOAD_GIFT_SHOP_UI, {.tab = "tamling_packs"}); });
}

}  // namespace tamlings
