// A popup with a picture from the content server as its background. It slides in when the picture is loaded;
// until then the signs of the elements go round. If the picture fails, or nothing comes any more, the popup
// closes without being seen.
#pragma once
#include "core/ui/popups/PopupWindow.h"
#include "tamlings/ui/buttons/UILabelButtonNew.h"
#include "tamlings/ui/buttons/UINavigationButton.h"

namespace tamlings {

class PictureWindow : public core::PopupWindow {
protected:
    // Call it at the end of the constructor, because it may call back at once. What `arrange` adds lies above
    // the picture.
    void load(const std::string& path, Fn<void(const Rect& ground)> arrange);
    Ref<UILabelButtonNew> hang(const Rect& ground, Markup label);  // below the picture
    Ref<UICloseButton> cross(const Rect& ground);                  // on its upper right corner
    void onAdded() override;

private:
    void come(const Ref<const Bitmap>& picture);
    Script wait();
    Fn<void(const Rect&)> arrange_;
    enum : uint8_t { Awaited, Here, Missing } picture_ = Awaited;
    core::Hold waiting_;
};

}  // namespace tamlings
