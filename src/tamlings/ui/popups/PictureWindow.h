// A popup whose ground is a picture of the content server. It slides in when that has come; if it cannot be
// had, or takes too long, the popup closes without having been seen.
#pragma once
#include "core/ui/popups/PopupWindow.h"
#include "tamlings/ui/buttons/UINavigationButton.h"

namespace tamlings {

class PictureWindow : public core::PopupWindow {
protected:
    explicit PictureWindow(const std::string& path);
    virtual void arrange(const Rect& ground) = 0;  // it has come, and lies there
    // On its upper right corner.
    Ref<UICloseButton> cross(const Rect& ground);
    void onAdded() override;

private:
    void come(const Ref<const Bitmap>& picture);
    enum : uint8_t { Awaited, Here, Missing } picture_ = Awaited;
    static constexpr double patience = 10;  // seconds behind a dark cover
};

}  // namespace tamlings
