// Chooses the team and its order by dragging: sideways to change the order, from the grid to a slot to join,
// from a slot to the grid to leave. Nothing changes until it is saved.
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
    // orderOnly: nobody can join or leave. shortMode: two rows instead of three, for low screens.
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

    std::vector<Ref<Tamling>> team_, others_;  // copies: the player's records change on saving
    std::map<int32_t, Value> loaded_;          // the data that they were made from, by ID
    std::string savedOrder_;
};

}  // namespace tamlings
