// The form that most of the game's messages have: a title on a tab behind the upper left corner of a body,
// buttons that hang from its lower edge, a cross on its upper right corner.
#pragma once
#include "core/ui/popups/PopupWindow.h"
#include "tamlings/ui/buttons/UILabelButtonNew.h"
#include "tamlings/ui/buttons/UINavigationButton.h"

namespace tamlings {

class NoticeWindow : public core::PopupWindow {
protected:
    NoticeWindow();
    // Where the upper left corner of all this lies. The places below are counted from it.
    void corner(float x, float y);
    void tab(std::string_view frame, float x, float width, std::string title, float size = 20);
    const Ref<core::Panel> face;  // lies over the buttons, but takes no clicks from them
    template <class B>
    Ref<B> hang(Ref<B> button, float x, float y) {
        for (auto& part : button->face->children()) part->y += 3;  // to the middle of what is seen
        return buttons_->put(button, x, y);
    }
    template <class T>
    Ref<T> over(Ref<T> part, float x, float y) {  // lies over all this and takes clicks
        return whole_->put(part, x, y);
    }
    void cross(float x, float y);       // its middle
    virtual void cancel() { close(); }  // the cross was pressed

private:
    const Ref<core::Panel> whole_, buttons_;
};

}  // namespace tamlings
