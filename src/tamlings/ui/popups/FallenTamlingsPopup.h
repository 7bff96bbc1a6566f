// The whole team has fainted: it can be healed at once for platinum.
#pragma once
#include "tamlings/ui/screens/ScreenWindow.h"

namespace tamlings {

class FallenTamlingsPopup : public ScreenWindow {
public:
    FallenTamlingsPopup();

private:
    void leave() override;
};

// Heals the team for platinum. The screen is locked meanwhile; healed is called if it is still there.
void healTeam(Container& screen, std::string tooLittle, Fn<void()> healed = {});

}  // namespace tamlings
