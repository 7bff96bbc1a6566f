// The cards for relics and Tamlings in the shops and in the inventory: a name on a tab, a picture, and a few
// words beside it. 223 x 103.
#pragma once
#include "core/display/Panel.h"
#include "tamlings/tamlings.h"

namespace tamlings {

// Featured ones are golden.
struct CardLook {
    const char *body, *tab, *field, *slot;
    Color title, words;
};
const CardLook& cardLook(bool featured);

struct Ware {
    std::string title, words;
    bool featured = false;
};
// Both return the card itself: what has a tooltip of its own lies on it, not in it.
core::Panel& drawCard(core::Panel& to, const Ware& ware);
// A relic in its slot, with a link "View Effects" that has them as a tooltip.
core::Panel& drawRelic(core::Panel& to, const Ware& ware, const std::string& picture,
                       const std::vector<std::string>& effects);

}  // namespace tamlings
