// Shared by the pages of the book.
#pragma once
#include "tamlings/ui/buttons/UIBasicButton.h"

namespace tamlings {

inline constexpr Color PaleInk = 0xffa98558;   // less important text
inline constexpr Color PageEdge = 0xffe3cfa4;  // lines and borders

inline constexpr const char* unreadable = "These pages cannot be read right now. Please try again later.";

struct PageButton : UIBasicButton {  // on paper a white glow would not be seen
    PageButton() {
        glow = 0xffff9a1f;
        bright = {};
    }
};
inline Ref<PageButton> pageArrow(bool next) {
    const auto arrow = make<PageButton>();
    const auto sign = arrow->face->icon("SingleArrowUp", 0, 0, core::Corner);  // points left
    if (next) {
        sign->x = sign->width();
        sign->scaleX = -1;
    }
    arrow->pressShift = 1;
    return arrow;
}

}  // namespace tamlings
