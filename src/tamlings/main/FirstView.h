// The player and their team, as long as the game has no world to walk in.
#pragma once
#include "tamlings/ui/accounts/UIWorldAccountsBGSplashScreen.h"

namespace tamlings {

class FirstView : public UIWorldAccountsBGSplashScreen {
public:
    FirstView();
};

}  // namespace tamlings
