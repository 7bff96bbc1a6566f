// A screen: a title on its tab, a body, a cross. Places are counted from the upper left corner of the tab, so
// that its file reads like its picture:
//
//   struct Inventory : ScreenWindow {
//       Inventory() : ScreenWindow("Inventory", 735, 580) {
//           put(make<UIShopCurrency>(Currency::Gold), 310, 51);
//           inset(9, 135, 717, 430);
//           text("There is nothing in your bag yet.", 367, 350, 18);
//           hang(make<UILabelButtonNew>(UILabelButtonNew::LIGHT_GREEN, 130, 46, "Sort"), 300, 570)
//               ->on(Click, this, [this] { sort(); });
//       }
//       void onEnter() override { ScreenWindow::onEnter(); load(); }
//   };
//   PopupWindowManager::addPopups(make<Inventory>());
//
// What must be asked or saved before it closes belongs into leave(). Messages have the same form:
// ui/popups.
#pragma once
#include "core/ui/popups/PopupWindow.h"
#include "tamlings/ui/buttons/UILabelButtonNew.h"
#include "tamlings/ui/buttons/UINavigationButton.h"

namespace tamlings {

class ScreenWindow : public core::PopupWindow {
public:
    struct Look {
        const char* tab = "ButtonBGDarkGreen";
        const char* body = "ButtonBGDarkLightBlue3Corner";  // null: the window draws its own body
        UICloseButton::Type cross = UICloseButton::BLUE;
        float letters = 20;    // size of the title
        Color outline = Moss;  // of the title: a dark shade of the tab
        float tabWidth = 0;    // 0: as wide as the title needs
        float tabLeft = 0;
        float top = 40;  // of the body
    };
    // The size includes the tab. Without a title there is no tab.
    ScreenWindow(std::string title, float width, float height) : ScreenWindow(title, width, height, Look()) {}
    ScreenWindow(std::string title, float width, float height, const Look& look);
    void setTitle(std::string title);

protected:
    Ref<Picture> inset(float x, float y, float width, float height);  // a dark field on the body
    // Puts a part behind the body, so that it sticks out at the edge: buttons below, tabs on the left.
    template <class T>
    Ref<T> hang(Ref<T> part, float x, float y) {
        if constexpr (std::is_base_of_v<core::UIBitmapButton, T>)
            for (auto& words : part->face->children()) words->y += 3;  // centred on the visible part
        return behind_->put(part, x, y);
    }
    virtual void leave() { close(); }  // called by the cross
    const Ref<UICloseButton> cross;    // above everything else

    Rect whole() const override;
    void paint(Recorder& recorder) override;

private:
    const float width_, height_;
    const Look look_;
    const Ref<core::Panel> behind_, tab_;
};

}  // namespace tamlings
