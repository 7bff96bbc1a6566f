#include "tamlings/ui/popups/GenericPopup.h"
#include "tamlings/ui/buttons/UILabelButtonNew.h"
#include "tamlings/ui/conversation/ConversationFlashHandler.h"

namespace tamlings {

GenericPopup::GenericPopup(const std::string& image, std::string label, std::string actions, bool showClose)
    : PictureWindow(image), label_(std::move(label)), actions_(std::move(actions)), showClose_(showClose) {}

void GenericPopup::arrange(const Rect& ground) {
    const auto button = addAt(make<UILabelButtonNew>(UILabelButtonNew::LIGHT_GREEN, 250, 54, label_, 20), 0);
    button->x = -125;
    button->y = ground.bottom() - 10;  // the picture covers its upper edge
    button->label->y += 3;
    button->on(Click, this, [this] {
        executeActions_ = true;
        close();
    });
    if (showClose_) cross(ground);
}
void GenericPopup::onClosed() {
    if (executeActions_) ConversationFlashHandler::handleActions(actions_);
    PopupWindow::onClosed();
}

}  // namespace tamlings
