// Who is in the team, and in which order. Creatures are dragged: sideways to change the order, from the grid
// to a slot to join, from a slot to the grid to leave. Nothing counts until it is saved.
#pragma once
#include <map>
#include "tamlings/ui/creatures/UIPartyFilterPanel.h"
#include "tamlings/ui/party/parts.h"
#include "tamlings/ui/screens/PagedView.h"
#include "tamlings/ui/screens/RosterPages.h"
#include "tamlings/ui/screens/ScreenWindow.h"

namespace tamlings {

class UIParty : public ScreenWindow {
public:
    // orderOnly: nobody joins or leaves. shortMode: two rows instead of three, for a low screen.
    explicit UIParty(bool orderOnly = false, bool shortMode = false);

private:
    void build();
    void onEnter() override;
    void loadPage(int filter, int page);
    void take(const Value& page);
    void show();

    void reorder(UIPartyActiveTamling& tile);
    void letGo(UIPartyActiveTamling& tile);
    void dismiss(UIPartyActiveTamling& tile);
    void swapItems(UIPartyActiveTamling& tile, UIPartyActiveTamling& neighbour);
    UIPartyActiveTamling& tileAt(int slot) const;
    void letCardsJoin();
    void drop(TamlingCard& card, Point home);
    void join(const Ref<Tamling>& newcomer, size_t slot);

    std::string order() const;
    void save();
    void leave() override;

    const bool orderOnly_, shortMode_;
    Ref<UIPartyFilterPanel> filters_;
    Ref<PagedView<TamlingCard>> grid_;
    RosterPages pages_;
    std::vector<Ref<UIPartyActiveTamling>> tiles_;
    std::vector<Ref<UIPartyOverlay>> slots_;
    Ref<UIPartyOverlay> remove_;
    bool dragging_ = false;

    std::vector<Ref<Tamling>> team_, others_;  // records of its own: the player's change when it is saved
    std::map<int32_t, Value> loaded_;          // what they were made from, by their ids
    std::string savedOrder_;
};

}  // namespace tamlings
