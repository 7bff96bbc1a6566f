/*
 * Builds a window from three layers: a panel at the back with the tab and whatever hangs out at
 * the edges, the body above it, and the cross on top. The constructor fills in the look first,
 * because setTitle() reads it.
 */
#include "tamlings/ui/screens/ScreenWindow.h"
#include <algorithm>
#include <cmath>

namespace tamlings {

ScreenWindow::ScreenWindow(std::string title, float width, float height, const Look& look)
    : cross(put(make<UICloseButton>(look.cross), width - 7, look.top - 3)),
      width_(width),
      height_(height),
      look_(look),
      behind_(add(make<core::Panel>())),
      tab_(behind_->add(make<core::Panel>())) {
    // Rounded to whole pixels: a width of 735 gives -368, not -367.5.
    home = {-std::floor(width / 2), -std::floor(height / 2)};
    setTitle(std::move(title));
    if (look.body) frame(look.body, 0, look.top, width, height - look.top);
    cross->on(Click, this, [this] { leave(); });
}
void ScreenWindow::setTitle(std::string title) {
    tab_->removeAll();
    if (title.empty()) return;
    const auto words = make<core::Text>(std::move(title), look_.letters, White);
    words->style.outlineColor = look_.outline;
    words->maxWidth = look_.tabWidth > 0 ? look_.tabWidth - 16 : width_ - 80;
    // Words 90 wide would need 138 and get the minimum of 150; words 200 wide get 248.
    const float width = look_.tabWidth > 0 ? look_.tabWidth : std::max(150.f, std::ceil(words->width()) + 48);
    tab_->frame(look_.tab, look_.tabLeft, 0, width, 63);
    tab_->put(words, look_.tabLeft + width / 2, 20);
}
Ref<Picture> ScreenWindow::inset(float x, float y, float width, float height) {
    return frame("ContentBGDark", x, y, width, height);
}
Rect ScreenWindow::whole() const {
    return Rect{0, 0, width_, height_}.unite(behind_->bounds()).unite(cross->bounds());
}
void ScreenWindow::paint(Recorder& recorder) {
    // Parts that were added after the constructor would otherwise cover the cross.
    if (at(count() - 1) != cross) add(cross);
    PopupWindow::paint(recorder);
}

}  // namespace tamlings
