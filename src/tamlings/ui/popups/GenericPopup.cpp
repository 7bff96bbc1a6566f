/*
 * Shows a loaded picture with a button, and runs the actions once the window has closed. The click
 * only sets executeActions_, which onClosed() checks, so closing in another way runs nothing.
 */
#include "tamlings/ui/popups/GenericPopup.h"
#include "platform/text/markup.h"
#include "tamlings/ui/conversation/ConversationFlashHandler.h"

namespace tamlings {

GenericPopup::GenericPopup(const std::string& image, const std::string& label, std::string actions,
                           bool showClose)
    : actions_(std::move(actions)) {
    // Button and cross are added in the callback, because they are placed by the picture's area.
    load(image, [this, label, showClose](const Rect& ground) {
        hang(ground, markup(label))->on(Click, this, [this] {
            executeActions_ = true;
            close();
        });
        if (showClose) cross(ground);
    });
}
void GenericPopup::onClosed() {
    if (executeActions_) ConversationFlashHandler::handleActions(actions_);
    PopupWindow::onClosed();
}

}  // namespace tamlings
