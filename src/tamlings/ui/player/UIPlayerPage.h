// A page of the profile. It comes out from behind the column's right edge, and goes back there.
#pragma once
#include "tamlings/ui/buttons/UINavigationButton.h"
#include "tamlings/ui/screens/SlidingPane.h"

namespace tamlings {

class UIPlayerPage : public SlidingPane {
public:
    enum Kind : uint8_t { Appearance, Rank, Checklist, Traits };
    Signal<> signalClose;         // the cross was pressed
    Signal<Kind> signalOpenPage;  // a button that leads to another page was pressed

    static constexpr float above = 50;  // what stands out over the sheet's upper edge
    const Ref<core::Panel> behind;  // what hangs from behind the sheet; both count from the sheet's corner
    const Ref<core::Panel> sheet;

protected:
    UIPlayerPage(float width, float height);
    void addBadge(float x);  // the player's rank, in place of a title
    virtual void load() {}   // runs once, when the page has slid out for the first time
    const Ref<UICloseButton> cross;
};

}  // namespace tamlings
