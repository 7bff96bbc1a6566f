// Tells the player that the whole team has fainted, and offers to heal it at once for platinum.
#pragma once
#include "tamlings/ui/screens/ScreenWindow.h"

namespace tamlings {

class FallenTamlingsPopup : public ScreenWindow {
public:
    FallenTamlingsPopup();

private:
    void leave() override;
};

// Heals the team for platinum and locks the screen meanwhile. Calls `healed` if the screen is still open.
void healTeam(Container& screen, std::string tooLittle, Fn<void()> healed = {});

}  // namespace tamlings
