/*
 * Keeps all layers of the window in one panel, so that corner() moves the face, the buttons and
 * the cross together.
 */
#include "tamlings/ui/popups/NoticeWindow.h"

namespace tamlings {

using core::Panel;

NoticeWindow::NoticeWindow()
    : face(make<Panel>()), whole_(add(make<Panel>())), buttons_(whole_->add(make<Panel>())) {
    // Added after buttons_, so that the face covers the upper edges of the buttons.
    whole_->add(face);
    face->pointer = face->pointerChildren = false;
}
void NoticeWindow::corner(float x, float y) {
    whole_->x = x;
    whole_->y = y;
}
void NoticeWindow::tab(std::string_view frame, float x, float width, std::string title, float size) {
    face->frame(frame, x, 0, width, 60);
    face->text(std::move(title), x + width / 2, 20, size, core::White)->maxWidth = width - 14;
}
void NoticeWindow::cross(float x, float y) {
    over(make<UICloseButton>(), x, y)->on(Click, this, [this] { cancel(); });
}

}  // namespace tamlings
