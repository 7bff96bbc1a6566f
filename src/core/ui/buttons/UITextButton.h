// A line of text that can be pressed, and a place on a picture that can.
#pragma once
#include "core/ui/buttons/UIBitmapButton.h"

namespace core {

class UITextButton : public UIBitmapButton {
public:
    // Without colours of their own for these states it stays as it is.
    UITextButton(std::string text, const TextStyle& style, Color over = 0, Color down = 0);
    const Ref<Label> label;

protected:
    void look(State state) override;

private:
    Color colors_[3];  // up, over, down
};

// Nothing of it is drawn: for a tooltip or a click on a part of a picture.
class UIInvisibleButton : public Box {
public:
    UIInvisibleButton(float width, float height) : Box(width, height, 0) {}
};

}  // namespace core
