// Offers, for real money, to evolve a creature to its last form at once.
#pragma once
#include "tamlings/ui/screens/ScreenWindow.h"

namespace tamlings {

class EvolvePromo : public ScreenWindow {
public:
    explicit EvolvePromo(const Value& offer);  // as the server describes it
};

}  // namespace tamlings
