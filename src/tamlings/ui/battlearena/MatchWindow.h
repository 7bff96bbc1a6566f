// Shown during the search for an opponent: a title, the signs of the elements going round, and one button.
// Everything behind it is dark.
#pragma once
#include "core/ui/popups/PopupWindow.h"
#include "tamlings/ui/buttons/UILabelButtonNew.h"
#include "tamlings/ui/screens/ElementsCarousel.h"

namespace tamlings {

class MatchWindow : public core::PopupWindow {
public:
    void close() override;

protected:
    MatchWindow(std::string title, float speed);
    void onEnter() override;
    Rect whole() const override { return {-300, -200, 600, 420}; }

private:
    const Ref<core::Panel> ground_;

protected:
    const Ref<core::Text> title;
    const Ref<ElementsCarousel> signs;
    const Ref<UILabelButtonNew> button;  // "Cancel"
};

}  // namespace tamlings
