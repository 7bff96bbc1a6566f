#include "tamlings/ui/buttons/UILabelButtonNew.h"

namespace tamlings {

static constexpr const char* frames[] = {
    "ButtonBGBlue",      "ButtonBGLightGreen",    "ButtonBGDarkGreen",
    "ButtonBGLightBlue", "ButtonBGDarkLightBlue", "ButtonBGFacebook",
    "ButtonBGCapture",   "ButtonBGRed",           "ButtonBGDarkGreenNoCorner",
    "ButtonBGOrange",    "ButtonGameCenter",
};

UILabelButtonNew::UILabelButtonNew(Type type, int width, int height, std::string text, float fontSize)
    : UIBitmapButton(frames[type], width, height),
      label(face->text(std::move(text), 0, 0, fontSize, White)),
      type_(type),
      width_(width),
      height_(height) {
    draw();
}
void UILabelButtonNew::setType(Type type) {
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
    const std::string pressed = frames[type_] + std::string("Down");  // only a few have a picture for it
    setPicture(stretched(frames[type_], width_, height_), nullptr,
               hasPicture(pressed) ? stretched(pressed, width_, height_) : nullptr);
    label->x = float(width_) / 2;
    label->y = float(height_) / 2 - 2;
    label->maxWidth = float(width_) - 10;
}
void UILabelButtonNew::look(State state) {
    UIBitmapButton::look(state == State::Down && !pressIn ? State::Over : state);
}

}  // namespace tamlings
