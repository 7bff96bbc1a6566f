// The whole team has fainted: it can be healed at once for platinum.
#pragma once
#include "tamlings/ui/screens/ScreenWindow.h"

namespace tamlings {

class FallenTamlingsPopup : public ScreenWindow {
public:
    FallenTamlingsPopup();

private:
    void heal();
    void leave() override;
};

}  // namespace tamlings
