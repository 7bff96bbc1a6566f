// The picture behind the account chooser. It fills the stage, and has its origin in the middle.
#pragma once
#include "core/display/Panel.h"
#include "tamlings/tamlings.h"

namespace tamlings {

class UIWorldAccountsBGSplashScreen : public core::Panel {
public:
    UIWorldAccountsBGSplashScreen();

private:
    void place();
    const Ref<Picture> picture_;
};

}  // namespace tamlings
