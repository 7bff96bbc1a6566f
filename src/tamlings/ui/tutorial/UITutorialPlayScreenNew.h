// One large picture that invites a new player to begin. A click removes it and ends its music.
#pragma once
#include "tamlings/tamlings.h"

namespace tamlings {

class UITutorialPlayScreenNew : public Container {
public:
    UITutorialPlayScreenNew();
    Signal<> signalOffScreen;
};

}  // namespace tamlings
