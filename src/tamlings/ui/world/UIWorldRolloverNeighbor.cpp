/*
 * Picks and builds the card over a friend. neighbourCard() decides by isPlayer, neighbor and
 * appUser between the full card with team, figure and buttons, the card that offers an invitation,
 * and the one for an invitation still open. at() places the card, slides it in, and closes it once
 * the friend's neighbor state changes, because a card is built for one state only. The full card
 * redraws on the friend's signalUpdated and requests new data when its own is old. Its buttons
 * send an event and then close it.
 */
#include "tamlings/ui/world/UIWorldRolloverNeighbor.h"
#include <cmath>
#include "tamlings/data/GameConfig.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/events/AppEvents.h"
#include "tamlings/ui/Purchaser.h"
#include "tamlings/ui/buttons/UILabelButtonNew.h"
#include "tamlings/ui/creatures/AvatarTile.h"
#include "tamlings/ui/creatures/UIPlayerAvatarPreview.h"
#include "tamlings/ui/tooltip/TooltipManager.h"
#include "tamlings/ui/tooltip/hoverCard.h"
#include "tamlings/ui/world/possessive.h"

namespace tamlings {
using core::Corner;
using G = TamlingsGlobals;
using Neighbor = TamlingsFriend::Neighbor;

bool canInvite(const Ref<TamlingsFriend>& person) {
    return !person || (!person->isPlayer && person->neighbor == Neighbor::No);
}
// Tests again for itself, so a call for the player, a neighbour or somebody already asked does
// nothing. The person only decides whether the script is called; the script is not told who it is.
void invite(const Ref<TamlingsFriend>& person) {
    if (canInvite(person)) Purchaser::callJavascript("InviteFriends");
}

namespace {

// Five minutes.
constexpr int64_t fresh = 300'000;  // ms before the server is asked about a friend again
constexpr double slide = 0.3;       // seconds in which a card slides in

class UIWorldRolloverNeighbor : public core::Panel {
public:
    explicit UIWorldRolloverNeighbor(const Ref<TamlingsFriend>& person) : friend_(person) {
        // What the figure covers to the left can be pressed: on a narrow screen that is the quests.
        pointer = false;
        // An area without colour that holds the pointer in place of the card itself. It spans -30
        // to 147 across and 0 to 280 down, which is 14 beyond the frame, so the arrow at the
        // bottom is covered too.
        add(make<core::Panel>())->put(make<Box>(177.f, 280.f, Color(0)), -30, 0);
        frame("ButtonBGDarkLightBlue3Corner", 0, 0, 150, 266);
        icon("ButtonArrowDownDarkLightBlue", 62, 263, Corner);
        // Name and rank are given as functions, which is why refresh() does not set them.
        text([this] { return friend_->firstName; }, 94, 24, 22, White)->maxWidth = 100;
        text([this] { return "Rank " + std::to_string(friend_->level); }, 94, 47, 13, Gold);
        frame("ContentBGDark", 44, 60, 100, 102);
        for (size_t i = 0; i < std::size(team_); ++i) {
            // Two columns and two rows: index 3 lands at 50 + 46 = 96 and 66 + 47 = 113.
            team_[i] = put(make<UISimpleTamlingButton>(42), 50 + 46 * float(i % 2), 66 + 47 * float(i / 2));
            levels_[i] = team_[i]->face->put(make<LevelBadge>(), 33, 33);
        }
        figure_ = add(make<UIPlayerAvatarPreview>());
        figure_->visible = false;  // until the card has slid in
        figure_->pointer = figure_->pointerChildren = false;
        // The size may differ with each look, so the figure is placed anew: its middle stays near
        // -15 and its feet at 282. A width of 121 gives -15 - 61 = -76; rounding up keeps x whole.
        figure_->signalUpdated.add(this, [this] {
            figure_->x = -15 - std::ceil(figure_->width() / 2);
            figure_->y = 282 - figure_->height();
        });
        addButtons();
        friend_->signalUpdated.add(this, [this] { refresh(); });
        refresh();
        on(AddedToStage, this, [this] {
            // A lastUpdate of -1 is stale whatever the clock says. Otherwise the age decides:
            // 300,000 ms is stale, 299,999 is not.
            const bool stale = friend_->lastUpdate == -1 || wallTime() - friend_->lastUpdate >= fresh;
            if (!friend_->isPlayer && stale) G::friends->callFriendInfo({friend_->pid});
            after(this, slide, [this] { figure_->visible = true; });
        });
    }

private:
    void addButtons() {
        // Stacks the buttons by their running number, at 168, 199 and 230, so the order of the
        // calls is the order on the card.
        const auto button = [this](std::string label, std::string tooltip, Fn<void()> act) {
            const auto added =
                put(make<UILabelButtonNew>(UILabelButtonNew::LIGHT_GREEN, 99, 27, std::move(label), 12), 45,
                    168 + 31 * float(buttons_));
            ++buttons_;
            added->on(Click, this, [act = std::move(act)] {
                // The action comes first, because it reads members of this card, which closing may
                // release.
                act();
                closeHoverCard();
            });
            TooltipManager::addTooltip(added.get(), std::move(tooltip));
            return added;
        };
        // Kept as a function, so the setting is not frozen when the card is built. It governs
        // Customize on the player's own card as well as visits.
        const auto cannotVisit = [] { return !G::config->allowVisitNeighbors; };
        if (friend_->isPlayer) {
            button("Customize", "Customize your appearance", [this] {
                emit(TamlingsUIEvent::LOAD_PLAYER_UI, {.page = 0});
            })->offWhile = cannotVisit;
            button("Send Gifts", "", [] {})->setDisabled(true);
            button("Feats", "View your Feat progression",
                   [this] { emit(TamlingsUIEvent::LOAD_LORE_BOOK_UI, {.feats = true}); });
            return;
        }
        button("Visit House", "Visit " + possessive(friend_->firstName) + " house", [this] {
            emit(TamlingsWorldEvent::VISIT_NEIGHBOR, {.pid = friend_->pid});
        })->offWhile = cannotVisit;
        button("Send a gift", "", [] {})->setDisabled(true);
        const auto duel = button("Duel", "Send a duel request to " + friend_->firstName,
                                 [this] { emit(TamlingsDuelEvent::SEND_REQUEST, {.opponent = friend_}); });
        duel->label->live = [this] { return std::string(friend_->online ? "Duel" : "Offline"); };
        duel->offWhile = [this] { return !friend_->online; };
    }
    // Must cope with being called repeatedly and with teams of fewer than four: places past the
    // end get an empty avatar and no level badge.
    void refresh() {
        const auto team = friend_->tamlings();
        for (size_t i = 0; i < std::size(team_); ++i) {
            team_[i]->init(i < team.size() ? team[i].avatar : "");
            levels_[i]->visible = i < team.size();
            if (i >= team.size()) continue;
            levels_[i]->level = team[i].level;
            TooltipManager::addTooltip(team_[i].get(), team[i].evolutionName);
        }
        const AvatarLook look = avatarLook(*friend_);
        // Updates often leave the look as it was, so the figure is built again only if the look
        // differs or the figure is not ready. Without a created avatar it is left alone.
        if (friend_->avatarCreated() && !(figure_->look() == look && figure_->ready())) figure_->init(look);
    }
    const Ref<TamlingsFriend> friend_;
    Ref<UISimpleTamlingButton> team_[4];
    Ref<LevelBadge> levels_[4];
    Ref<UIPlayerAvatarPreview> figure_;
    int buttons_ = 0;
};

class UIWorldRolloverAddNeighbor : public core::Panel {
public:
    explicit UIWorldRolloverAddNeighbor(const Ref<TamlingsFriend>& person) {
        frame("ButtonBGDarkLightBlue", 0, 0, 144, 153);
        icon("ButtonArrowDownDarkLightBlue", 30, 150, Corner);
        paragraph("Add me as a teammate to...", 72, 25, 132, 14, Gold)->style.leading = -3;
        float y = 56;
        for (const char* reason : {"Duel Teammate", "Visit House", "Earn Feats"}) {
            icon("WorldAddNeighborPlus", 18, y);
            text(reason, 31, y, 13, White, Align::Left);
            y += 20;
        }
        const auto button = put(
            make<UILabelButtonNew>(UILabelButtonNew::LIGHT_GREEN, 129, 32, "Add as Teammate", 13), 7, 114);
        button->on(Click, this, [person] { invite(person); });
        button->offWhile = [person] { return !canInvite(person); };
    }
};

class UIWorldRolloverNeighborPending : public core::Panel {
public:
    explicit UIWorldRolloverNeighborPending(const Ref<TamlingsFriend>& person) {
        frame("ButtonBGDarkLightBlue", 0, 0, 144, 130);
        icon("ButtonArrowDownDarkLightBlue", 30, 127, Corner);
        text(person->firstName, 72, 24, 18, White)->maxWidth = 126;
        frame("ContentBGDark", 8, 42, 128, 78);
        paragraph("has not answered your invitation yet.", 72, 80, 112, 13, Cream);
    }
};

// Builds a card at its final place and lets it slide down the last 15 units.
template <class Card>
Ref<DisplayObject> at(float x, float y, const Ref<TamlingsFriend>& person) {
    const auto card = make<Card>(person);
    card->x = x;
    card->y = y;
    tweenFrom(card, slide, {.y = y - 15}, {.ease = Ease::StrongOut});
    // The person is captured as a plain pointer, since a Ref held in the person's own signal would
    // keep that person alive. The state is copied for comparison, because other updates, such as a
    // new level, must leave the card open.
    person->signalUpdated.add(card.get(), [person = person.get(), then = person->neighbor] {
        if (person->neighbor != then) closeHoverCard();  // it offers what is no longer possible
    });
    return card;
}

}  // namespace

Ref<DisplayObject> neighbourCard(const Ref<TamlingsFriend>& person) {
    if (!person) return nullptr;
    // Somebody without appUser gets the inviting card whatever neighbor says, even when already
    // asked; canInvite() then keeps its button off unless neighbor is No. This test therefore has
    // to precede the one for Asked.
    const bool stranger = person->neighbor == Neighbor::No || !person->appUser;
    // The offset is minus the frame's height, so the lower edge rests on the origin: 153 here, 130
    // for the pending card.
    if (!person->isPlayer && stranger) return at<UIWorldRolloverAddNeighbor>(2, -153, person);
    if (!person->isPlayer && person->neighbor == Neighbor::Asked)
        return at<UIWorldRolloverNeighborPending>(2, -130, person);
    return at<UIWorldRolloverNeighbor>(-29, person->online ? -280.f : -265.f, person);
}

}  // namespace tamlings
