// Arrows for turning items and pages, and the cross that closes a window.
#pragma once
#include "core/ui/buttons/UIBitmapButton.h"
#include "tamlings/tamlings.h"

namespace tamlings {

class UINavigationButton : public core::UIBitmapButton {
public:
    enum Type : uint8_t { PREV_ITEM, PREV_PAGE, NEXT_ITEM, NEXT_PAGE, UP, DOWN };
    explicit UINavigationButton(Type type);

protected:
    UINavigationButton(Type type, std::string_view pointsLeft);
    void look(State state) override;
};

class UINavigationButtonLarge : public UINavigationButton {  // for items only; 41 x 84, UP and DOWN 60 x 28
public:
    explicit UINavigationButtonLarge(Type type) : UINavigationButton(type, "tapArrow5") {}
};

class UICloseButton : public core::UIBitmapButton {  // the origin is its middle, for the corner of a frame
public:
    enum Type : uint8_t { BLUE, GOLD, CAPTURE };
    explicit UICloseButton(Type type = BLUE);
};

}  // namespace tamlings
