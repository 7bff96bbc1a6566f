#include "tamlings/ui/popups/GenericPopup.h"
#include "tamlings/ui/buttons/UILabelButtonNew.h"
#include "tamlings/ui/conversation/ConversationFlashHandler.h"

namespace tamlings {

GenericPopup::GenericPopup(const std::string& image, std::string label, std::string actions, bool showClose)
    : actions_(std::move(actions)) {
    const auto button =
        add(make<UILabelButtonNew>(UILabelButtonNew::LIGHT_GREEN, 250, 54, std::move(label), 20));
    button->label->y += 3;
    button->on(Click, this, [this] {
        executeActions_ = true;
        close();
    });
    load(image, [this, button = button.get(), showClose](const Rect& ground) {
        button->x = -125;
        button->y = ground.bottom() - 10;  // the picture covers its upper edge
        if (showClose) cross(ground);
    });
}
void GenericPopup::onClosed() {
    if (executeActions_) ConversationFlashHandler::handleActions(actions_);
    PopupWindow::onClosed();
}

}  // namespace tamlings
