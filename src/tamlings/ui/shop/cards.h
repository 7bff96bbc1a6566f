// The cards on which relics and Tamlings lie, in the shops and in the bag: a name on its tab, a place for the
// picture, and a few words beside it. 223 x 103.
#pragma once
#include "core/display/Panel.h"
#include "tamlings/tamlings.h"

namespace tamlings {

// What is featured is golden.
struct CardLook {
    const char *body, *tab, *field, *slot;
    Color title, words;
};
const CardLook& cardLook(bool featured);

struct Ware {
    std::string title, words;
    bool featured = false;
};
void drawCard(core::Panel& to, const Ware& ware);
// A relic in its slot. Its effects are told by a tooltip of "View Effects".
void drawRelic(core::Panel& to, const Ware& ware, const std::string& picture,
               const std::vector<std::string>& effects);

}  // namespace tamlings
