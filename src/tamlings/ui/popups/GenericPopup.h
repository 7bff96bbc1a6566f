// A promotion or an announcement: a picture from the server, and a button that runs the server's action.
//   PopupWindowManager::addPopups(make<GenericPopup>(data["image"].toText(), "Travel", "flash_zone,3"));
#pragma once
#include "tamlings/ui/popups/PictureWindow.h"

namespace tamlings {

class GenericPopup : public PictureWindow {
public:
    GenericPopup(const std::string& image, const std::string& label, std::string actions,
                 bool showClose = true);

private:
    void onClosed() override;
    const std::string actions_;
    bool executeActions_ = false;
};

}  // namespace tamlings
