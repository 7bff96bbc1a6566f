/*
 * Draws a text button whose frame and colours come from a table. The constructor, setType() and
 * setSize() go through draw(), which stretches the pictures and places the label; look() sets the
 * colours of the letters.
 */
#include "tamlings/ui/buttons/UILabelButtonNew.h"

namespace tamlings {

struct ButtonLook {
    const char* frame;
    Color letters, outline;
};
// Indexed by Type, so the rows must keep the order of the enum, and a new type needs a row at the
// same place.
static constexpr ButtonLook buttonLooks[] = {
    {"ButtonBGBlue", White, 0xff1d1d94},
    {"ButtonBGLightGreen", White, 0xff025a20},
    {"ButtonBGDarkGreen", White, 0xff304300},
    {"ButtonBGLightBlue", 0xff1e3447, White},
    {"ButtonBGDarkLightBlue", White, 0xff1e3447},
    {"ButtonBGFacebook", White, 0xff244574},
    {"ButtonBGCapture", White, 0xff401302},
    {"ButtonBGRed", White, 0xff660303},
    {"ButtonBGDarkGreenNoCorner", White, 0xff304300},
    {"ButtonBGOrange", White, 0xff8a2c04},
    {"ButtonGameCenter", White, 0xff1f6474},
};

UILabelButtonNew::UILabelButtonNew(Type type, int width, int height, std::string text, float fontSize)
    : UIBitmapButton(buttonLooks[type].frame, width, height),
      label(face->text(std::move(text), 0, 0, fontSize, White)),
      type_(type),
      width_(width),
      height_(height) {
    draw();
}
void UILabelButtonNew::setType(Type type) {
    // Leaving early saves stretching the pictures again.
    if (type_ == type) return;
    type_ = type;
    draw();
}
void UILabelButtonNew::setSize(int width, int height) {
    if (width_ == width && height_ == height) return;
    width_ = width;
    height_ = height;
    draw();
}
void UILabelButtonNew::draw() {
    const ButtonLook& own = buttonLooks[type_];
    const std::string pressed = own.frame + std::string("Down");  // only a few have a picture for it
    setPicture(stretched(own.frame, width_, height_), nullptr,
               hasPicture(pressed) ? stretched(pressed, width_, height_) : nullptr);
    // The label is centred, two pixels above the middle, with five pixels free on either side: 120
    // x 40 gives (60, 18) and a maximum width of 110.
    label->x = float(width_) / 2;
    label->y = float(height_) / 2 - 2;
    label->maxWidth = float(width_) - 10;
}
void UILabelButtonNew::look(State state) {
    const ButtonLook& own = buttonLooks[type_];
    label->style.color = inverted ? own.outline : own.letters;
    label->style.outlineColor = inverted ? own.letters : own.outline;
    UIBitmapButton::look(state);
}

}  // namespace tamlings
