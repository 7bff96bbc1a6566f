// A popup whose ground is a picture of the content server. It slides in when that has come; if it cannot be
// had, or takes too long, the popup closes without having been seen.
#pragma once
#include "core/ui/popups/PopupWindow.h"
#include "tamlings/ui/buttons/UILabelButtonNew.h"
#include "tamlings/ui/buttons/UINavigationButton.h"

namespace tamlings {

class PictureWindow : public core::PopupWindow {
protected:
    // May call back at once: belongs to the end of a constructor. What it adds lies above the picture.
    void load(const std::string& path, Fn<void(const Rect& ground)> arrange);
    Ref<UILabelButtonNew> hang(const Rect& ground, std::string label);  // below it
    Ref<UICloseButton> cross(const Rect& ground);                       // on its upper right corner
    void onAdded() override;

private:
    void come(const Ref<const Bitmap>& picture);
    Fn<void(const Rect&)> arrange_;
    enum : uint8_t { Awaited, Here, Missing } picture_ = Awaited;
    static constexpr double patience = 10;  // seconds behind a dark cover
};

}  // namespace tamlings
