// A page of the profile, which slides out at the column's right edge and back.
#pragma once
#include "tamlings/ui/buttons/UINavigationButton.h"
#include "tamlings/ui/screens/SlidingPane.h"

namespace tamlings {

class UIPlayerPage : public SlidingPane {
public:
    enum Kind : uint8_t { Appearance, Rank, Checklist, Traits };
    Signal<> signalClose;         // by the cross
    Signal<Kind> signalOpenPage;  // a button for another page was clicked

    static constexpr Color badgeOutline = 0xff025a20;  // of numbers on the badges of ranks
    static constexpr float above = 50;                 // height of what sticks out above the sheet
    const Ref<core::Panel> behind;                     // for things behind the sheet, with the same origin
    const Ref<core::Panel> sheet;

protected:
    UIPlayerPage(float width, float height);
    void addBadge(float x);  // the player's rank, instead of a title
    virtual void load() {}   // runs once, when the page has first slid out
    const Ref<UICloseButton> cross;
};

}  // namespace tamlings
