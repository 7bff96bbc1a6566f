/*
 * Makes the arrows of all directions from pictures that point left, by turning or flipping them,
 * and builds the closing cross.
 */
#include "tamlings/ui/buttons/UINavigationButton.h"

namespace tamlings {

UINavigationButton::UINavigationButton(Type type)
    : UINavigationButton(type, type == PREV_PAGE || type == NEXT_PAGE ? "DoubleArrowUp" : "SingleArrowUp") {}
// Turns an arrow that points left.
static Ref<Bitmap> upwards(const Bitmap& arrow, float scale) {
    const float across = float(arrow.height()) * scale;
    const auto up = make<Bitmap>(int(across), int(float(arrow.width()) * scale));
    up->refine();
    // Maps (x, y) to (across - scale * y, scale * x), so the tip at the middle of the left edge
    // lands at the middle of the top.
    up->draw(arrow, {.matrix = {0, scale, -scale, 0, across, 0}});
    return up;
}
UINavigationButton::UINavigationButton(Type type, std::string_view pointsLeft) {
    // Flipping changes a bitmap in place, so it is done to a copy and not to the one from
    // picture().
    auto arrow = picture(pointsLeft)->clone();
    const bool large = arrow->height() > 60;
    // Makes a large arrow 84 pixels high into one 60 wide.
    if (type == UP || type == DOWN) arrow = upwards(*arrow, large ? 0.715f : 1);
    if (type == DOWN) arrow->flip(Bitmap::Flip::UpsideDown);
    if (type == NEXT_ITEM || type == NEXT_PAGE) arrow->flip(Bitmap::Flip::LeftRight);
    setPicture(arrow);
}
void UINavigationButton::look(State state) {
    UIBitmapButton::look(state);
    const bool down = state == State::Down;  // shrinks by two pixels about its middle
    body->scaleX = body->scaleY = 1;
    const float w = body->width(), h = body->height();
    if (down) body->scaleX = body->scaleY = (w - 2) / w;
    body->x = down ? 1 : 0;
    // The height shrinks by 2 * h / w, so half of that keeps it centred.
    body->y = down ? h / w : 0;
}

// In the order of UICloseButton::Type.
static constexpr const char* crosses[] = {"closeButtonLarge", "closeButtonLargeYellow",
                                          "closeButtonLargeBrown"};
UICloseButton::UICloseButton(Type type) : UIBitmapButton(picture(crosses[type])) { body->x = body->y = -20; }

}  // namespace tamlings
