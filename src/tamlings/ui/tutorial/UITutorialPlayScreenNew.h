// Invites a new player to begin, with one large picture. It goes when it is clicked, and the music with it.
#pragma once
#include "tamlings/tamlings.h"

namespace tamlings {

class UITutorialPlayScreenNew : public Container {
public:
    UITutorialPlayScreenNew();
    Signal<> signalOffScreen;
};

}  // namespace tamlings
