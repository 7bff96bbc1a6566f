// Buttons around any artwork, which lies on their face:
//   book->face->icon("WorldTamlipediaBook", 0, 0, Corner);
#pragma once
#include "core/ui/buttons/UIBitmapButton.h"
#include "tamlings/tamlings.h"

namespace tamlings {

class UIBasicButton : public core::UIBitmapButton {
public:
    UIBasicButton() { faded = 0.5f; }
    enum class Hover : uint8_t { Plain, Glow, Highlight } hover = Hover::Glow;  // under the pointer
    float pressShift = 0;  // how far it moves right and down while pressed

protected:
    void look(State state) override;
};

// Is on or off, with artwork for both. A click changes it.
class UIToggleButton : public UIBasicButton {
public:
    UIToggleButton();
    bool isOn = true;
    const Ref<core::Panel> onState, offState;
    bool useOnForOver = false;      // instead of glowing, it looks as if it were on
    bool alwaysSelectable = false;  // in a group it takes clicks while it is on, too

protected:
    void look(State state) override;
};

// Of these one is on: first the first one, then what was clicked. The group lives as long as its buttons.
class UIToggleGroup : public Object {
public:
    explicit UIToggleGroup(const std::vector<Ref<UIToggleButton>>& buttons);
    void turnOn(UIToggleButton* button);
    UIToggleButton* currentButtonOn() const { return on_; }
    void enable(), disable();  // all of them

private:
    std::vector<Weak<UIToggleButton>> buttons_;
    UIToggleButton* on_ = nullptr;
};

}  // namespace tamlings
