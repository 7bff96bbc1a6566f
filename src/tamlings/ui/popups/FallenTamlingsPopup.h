// The whole team has fainted: it can be healed at once for platinum.
#pragma once
#include "tamlings/ui/popups/NoticeWindow.h"

namespace tamlings {

class FallenTamlingsPopup : public NoticeWindow {
public:
    FallenTamlingsPopup();

private:
    void heal();
    void cancel() override;
};

}  // namespace tamlings
