/*
 * Lets the player rearrange copies of the team by dragging, and hands the result to the server and
 * the roster only on saving. onEnter() loads the team and a first page of other creatures; further
 * pages also arrive through take(), and show() redraws grid and tiles. team_ has no gaps, and its
 * index is the slot of a tile, whatever the tile's place in tiles_. While dragging_ is set nothing
 * is redrawn; a drop clears it, moves creatures between team_ and others_, and then calls show().
 */
#include "tamlings/ui/party/UIParty.h"
#include <algorithm>
#include <cmath>
#include "core/ui/popups/PopupWindowManager.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/ui/ask.h"
#include "tamlings/ui/screens/drag.h"
#include "tamlings/ui/tooltip/TooltipManager.h"

namespace tamlings {

constexpr int teamSize = 4;
constexpr float slotStep = 178, slotMiddle = 190;

// The middle of a slot: slot 2 is at 461, 190. The slot pictures and overlays start 89 pixels,
// half a step, further left.
static Point homeOf(int slot) { return {105 + slotStep * float(slot), slotMiddle}; }
static void flyTo(DisplayObject& tile, Point home) {
    tween(&tile, 0.2, {.x = home.x, .y = home.y}, {.ease = Ease::StrongOut});
}

UIParty::UIParty(bool orderOnly, bool shortMode)
    : ScreenWindow("My Tamlings", 741, shortMode ? 502 : 592), orderOnly_(orderOnly), shortMode_(shortMode) {
    // Comes first, because the tiles and overlays must lie over its pictures, and the code below
    // needs grid_.
    build();
    for (int slot = 0; slot < teamSize; ++slot) {
        const auto tile = put(make<UIPartyActiveTamling>(), homeOf(slot).x, homeOf(slot).y);
        // Equal to the index only at first, as dragging swaps slots between tiles. The callbacks
        // therefore take the tile and not a number.
        tile->slot = slot;
        tile->init(nullptr);
        tile->on(Press, this, [this] {
            dragging_ = true;
            if (!orderOnly_) remove_->appear();
        });
        draggable(
            *tile, *this, this, [this, t = tile.get()] { reorder(*t); },
            [this, t = tile.get()] { letGo(*t); });
        tiles_.push_back(tile);
        slots_.push_back(
            add(make<UIPartyOverlay>(Rect{16 + slotStep * float(slot), 105, 175, 201}, Corners{8, 8, 8, 8},
                                     UIPartyOverlay::Shade{166, 102}, UIPartyOverlay::Letters{15, 60})));
    }
    // Made even if orderOnly is set, but then it never appears or lights up, so letGo() can ask it
    // in both cases.
    remove_ = add(make<UIPartyOverlay>(Rect{18, 316, 703, shortMode ? 174.f : 264.f}, Corners{0, 0, 4, 4},
                                       UIPartyOverlay::Shade{166, 204},
                                       UIPartyOverlay::Letters{20, shortMode ? 74.f : 119.f}));
    remove_->setMessage("Drag Here to Remove");

    if (!orderOnly)
        letCardsJoin();
    else
        for (const auto& card : grid_->cells) {
            // Switches the card off for good, so that nobody can be dragged into the team; the
            // tooltip says where it can be done.
            card->offWhile = [] { return true; };
            TooltipManager::addTooltip(card.get(), "Visit your House to swap your party",
                                       TooltipManager::AtPointer, 150);
        }
}
void UIParty::build() {
    const float foot = shortMode_ ? 492 : 582;
    filters_ = hang(make<UIPartyFilterPanel>(), 16, foot + 4);
    hang(make<UILabelButtonNew>(UILabelButtonNew::DARK_LIGHT_BLUE, 110, 46, "Cancel"), 470, foot)
        ->on(Click, this, [this] { leave(); });
    hang(make<UILabelButtonNew>(UILabelButtonNew::LIGHT_GREEN, 130, 46, "Save Order"), 588, foot)
        ->on(Click, this, [this] { save(); });

    // The short window leaves out the last row of cards, but keeps the lower edge.
    const Ref<const Bitmap> whole = picture("PartyMainBG");
    constexpr int edge = 15;
    // The picture is cut in two: the upper part without its last 15 pixels, and the lower edge set
    // right below. In the short window the upper part is 447 high, and the edge lies from 487 to
    // 502, the height of the window.
    const int high = shortMode_ ? 462 : whole->height();
    add(make<Picture>(whole->part({0, 0, whole->width(), high - edge})))->y = 40;
    add(make<Picture>(whole->part({0, whole->height() - edge, whole->width(), edge})))->y =
        float(40 + high - edge);
    text("Click and Drag to Change the Order of Your Team", 370, 78, 15, White);
    for (int slot = 0; slot < teamSize; ++slot) {
        icon("PartyTamlingBG", 16 + slotStep * float(slot), 105, core::Corner);
        text(std::to_string(slot + 1), 28 + slotStep * float(slot), 117, 14, Gold);
    }

    grid_ = put(make<PagedView<TamlingCard>>(4, shortMode_ ? 2 : 3, slotStep, 84.f), 24, 324);
    for (const auto& card : grid_->cells) card->pressIn = false;
    grid_->mayHaveMore = true;
    const float arrows = shortMode_ ? 40 : 80;
    grid_->addArrows(grid_->put(make<UINavigationButtonLarge>(UINavigationButton::PREV_ITEM), -70, arrows),
                     grid_->put(make<UINavigationButtonLarge>(UINavigationButton::NEXT_ITEM), 722, arrows));
    grid_->signalLoadPage.add(this, [this](int page) { loadPage(filters_->selected(), page); });
    filters_->signalFilter.add(this, [this](int type) {
        // Asks for the first page of this filter, but show() does not wait for it: matching
        // creatures loaded earlier appear at once.
        loadPage(type, 0);
        grid_->goTo(0);
        show();
    });
}

// ---- loading

void UIParty::onEnter() {
    ScreenWindow::onEnter();
    ask(this, "/training/manage_party/1/0",
        {.lock = grid_.get(),
         .fills = true,
         .failText = "An error occurred when attempting to retrieve your Tamling information.",
         .ok = [this](const Value& data) {
             for (const Value& member : data["team"].items()) {
                 const auto tamling = make<Tamling>(member);
                 // loaded_ knows each ID once, so a repeated record is dropped. The team must be
                 // read before the page: a member that is also on the page would otherwise land in
                 // others_.
                 if (loaded_.emplace(tamling->playerTamlingID, member).second) team_.push_back(tamling);
             }
             std::ranges::stable_sort(team_,
                                      [](const auto& a, const auto& b) { return a->order < b->order; });
             // Taken after sorting, as save() and leave() compare the current order with it.
             savedOrder_ = order();
             // Also tells show() that the team is known, so it must be set before take(), which
             // calls show().
             grid_->showsEmpty = true;
             take(data["page"]);
         }});
}
void UIParty::loadPage(int filter, int page) {
    pages_.load(this, filter, page, [this](const Value& list) { take(list); });
}
void UIParty::take(const Value& page) {
    for (const Value& data : page.items()) {
        const auto tamling = make<Tamling>(data);
        // Pages of different filters may bring the same creature again. The first copy stays,
        // wherever it has been moved since, so a new team member does not return to the grid.
        if (loaded_.emplace(tamling->playerTamlingID, data).second) others_.push_back(tamling);
    }
    show();
}
void UIParty::show() {
    if (dragging_) return;           // no changes during a drag; the drop shows them
    if (!grid_->showsEmpty) return;  // nobody can join before the team is known
    // Sorted each time, since dismissed and replaced members are simply put at the end. Creatures
    // of the same level keep their order.
    std::ranges::stable_sort(others_, [](const auto& a, const auto& b) { return a->level > b->level; });
    const auto list = filtered(others_, filters_->selected());
    if (grid_->top() >= int(list.size())) grid_->goTo(0);  // the next page was empty
    grid_->show(list);
    for (const auto& tile : tiles_)
        tile->init(size_t(tile->slot) < team_.size() ? team_[size_t(tile->slot)] : nullptr);
}

// ---- dragging a member of the team

UIPartyActiveTamling& UIParty::tileAt(int slot) const {
    // Needs a slot from 0 to 3. There is one tile for each, because slots are only ever swapped,
    // and so the search always finds one.
    return **std::ranges::find_if(tiles_, [slot](const auto& tile) { return tile->slot == slot; });
}
// Only the neighbour flies to its new place; the dragged tile stays under the pointer until
// letGo() or dismiss() places it.
void UIParty::swapItems(UIPartyActiveTamling& tile, UIPartyActiveTamling& neighbour) {
    std::swap(tile.slot, neighbour.slot);
    flyTo(neighbour, homeOf(neighbour.slot));
}
void UIParty::reorder(UIPartyActiveTamling& tile) {
    const Point at{tile.x, tile.y};
    const bool inRow = at.y > 73 && at.y < 269 && at.x > 16 && at.x < 725;
    // Over the row a point outside the remove area is passed, so that the area does not count as
    // the target.
    if (!orderOnly_) remove_->highlight(inRow ? Point{-1, -1} : at);
    if (!inRow) return;
    // The nearest slot: at x = 380 the tile is 1.54 steps from the first one, which gives slot 2.
    const int target = std::clamp(int(std::lround((at.x - homeOf(0).x) / slotStep)), 0, teamSize - 1);
    if (size_t(target) >= team_.size()) return;  // the team must have no gaps
    // Goes slot by slot, so that those in between move up and keep their order: dragging A from
    // slot 0 to 2 turns A, B, C into B, C, A, where a direct swap would give C, B, A. team_ is
    // swapped first, as swapItems() changes tile.slot.
    while (tile.slot != target) {
        const int next = tile.slot + (target > tile.slot ? 1 : -1);
        std::swap(team_[size_t(tile.slot)], team_[size_t(next)]);
        swapItems(tile, tileAt(next));
    }
}
void UIParty::letGo(UIPartyActiveTamling& tile) {
    dragging_ = false;
    // Read before vanish(), which clears the highlight.
    const bool leaves = remove_->highlighted();
    if (!orderOnly_) remove_->vanish(!leaves);
    if (leaves)
        dismiss(tile);
    else
        flyTo(tile, homeOf(tile.slot));
    show();
}
// The emptied tile is passed along to the last slot while the others close the gap: if slot 1 of
// four leaves, the tiles from 2 and 3 fly to 1 and 2, and this one gets slot 3. team_ is changed
// first, while tile.slot still names the one who leaves. The tile then jumps to its place without
// a flight, since it has nobody to show.
void UIParty::dismiss(UIPartyActiveTamling& tile) {
    others_.push_back(team_[size_t(tile.slot)]);
    team_.erase(team_.begin() + tile.slot);
    while (tile.slot < teamSize - 1) swapItems(tile, tileAt(tile.slot + 1));
    tile.x = homeOf(tile.slot).x;
    tile.y = homeOf(tile.slot).y;
}

// ---- dragging a creature from the grid

void UIParty::letCardsJoin() {
    for (const auto& cell : grid_->cells) {
        TamlingCard* card = cell.get();
        // Noted before any drag. A card belongs to its cell of the grid and returns there in
        // either case; only its creature changes.
        const Point home{card->x, card->y};
        card->on(Press, this, [this] {
            dragging_ = true;
            for (size_t i = 0; i < slots_.size(); ++i) {
                slots_[i]->setMessage(i < team_.size() ? "Drag Here to Replace" : "Drag Here to Add");
                slots_[i]->appear();
            }
        });
        // x and y of a card are its corner, but its middle decides which slot it is over.
        const auto middle = [card] {
            return Point{card->x + card->width() / 2, card->y + card->height() / 2};
        };
        draggable(
            *card, *this, this,
            [this, middle] {
                // The slots are 175 wide and 178 apart, so they do not overlap, and drop() finds
                // at most one lit.
                for (const auto& slot : slots_) slot->highlight(middle());
            },
            [this, card, home] { drop(*card, home); });
    }
}
void UIParty::drop(TamlingCard& card, Point home) {
    dragging_ = false;
    const auto slot =
        std::ranges::find_if(slots_, [](const auto& overlay) { return overlay->highlighted(); });
    const bool joins = slot != slots_.end();
    if (joins) {
        // slots_ is never reordered, so the position in it is the slot number. The card jumps back
        // without a flight, as its creature is now in the team.
        join(card.tamling(), size_t(slot - slots_.begin()));
        card.x = home.x;
        card.y = home.y;
    } else {
        flyTo(card, home);
    }
    // Only after the search above, because vanish() clears the highlights.
    for (const auto& overlay : slots_) overlay->vanish(!joins);
    show();
}
// Any free slot means the end of the team: with two members, a drop on the last slot still gives
// index 2. On a taken slot the former member goes back to others_.
void UIParty::join(const Ref<Tamling>& newcomer, size_t slot) {
    std::erase(others_, newcomer);
    if (slot >= team_.size()) return team_.push_back(newcomer);
    others_.push_back(team_[slot]);
    team_[slot] = newcomer;
}

// ---- saving

std::string UIParty::order() const {
    // IDs with commas, such as "12,7,30"; used both in the request and to notice changes. An empty
    // team gives an empty text.
    std::string ids;
    for (const auto& member : team_)
        ids += (ids.empty() ? "" : ",") + std::to_string(member->playerTamlingID);
    return ids;
}
void UIParty::save() {
    if (team_.empty()) {  // or not loaded yet
        notice("You must have at least one Tamling in your party to continue.", "Notice");
        return;
    }
    // Nothing to send if the order is the saved one.
    if (order() == savedOrder_) return close();
    ask(this, "/player_tamling/setorder/" + order(),
        {.lock = this,
         .failText = "An error occurred when attempting to save your new team order.",
         .ok =
             [this] {
                 auto& roster = TamlingsGlobals::player->tamlingsNew;
                 // setTeam() gets only IDs, so the records of all loaded creatures, newcomers
                 // among them, are handed over first.
                 for (const auto& [id, data] : loaded_) roster.updateFromObject(data);
                 std::vector<int32_t> ids;
                 for (const auto& member : team_) ids.push_back(member->playerTamlingID);
                 roster.setTeam(ids);
                 close();
             },
         .failed =
             [this](const Value& refusal) {
                 // An empty text equals the order of no team with members. So the next save is
                 // sent even if the player has gone back to the first order, and leave() asks
                 // again.
                 if (refusal.isNull()) savedOrder_.clear();  // nobody here knows which order the server has
             },
         .old = true});
}
void UIParty::leave() {
    // An empty team closes without a question, since save() would refuse it.
    if (team_.empty() || order() == savedOrder_) return close();
    core::PopupWindowManager::addPopups(make<Confirmation>(
        "You have made changes to your party. Would you like to save before closing?", this,
        Confirmation::Choice{.title = "Save Changes?",
                             .confirm = "Yes",
                             .cancel = "No",
                             .confirmed = [this] { save(); },
                             .canceled = [this] { close(); }}));
}

}  // namespace tamlings
