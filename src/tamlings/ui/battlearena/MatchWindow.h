// Shown during the search for an opponent: a title, the signs of the elements going round, and one button.
#pragma once
#include "core/ui/popups/PopupWindow.h"
#include "tamlings/ui/buttons/UILabelButtonNew.h"
#include "tamlings/ui/screens/ElementsCarousel.h"

namespace tamlings {

class MatchWindow : public core::PopupWindow {
protected:
    MatchWindow(std::string title, float speed);
    Rect whole() const override { return {-300, -200, 600, 420}; }
    const Ref<core::Text> title;
    const Ref<ElementsCarousel> signs;
    const Ref<UILabelButtonNew> button;  // "Cancel"
};

}  // namespace tamlings
