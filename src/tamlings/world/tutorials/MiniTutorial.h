// Welcomes players who began in the other edition: a guard waits at the landing stage with another first
// Tamling for them.
#pragma once
#include "tamlings/world/tutorials/Scene.h"

namespace tamlings {

class Zoning;

class MiniTutorial : public Scene {
public:
    MiniTutorial(World& world, Zoning& zoning);
    Signal<> signalEnded;  // just before the player can act

private:
    void begin();
    Script play();
    Script arrive();
    Zoning& zoning_;
    Script scene_;
};

}  // namespace tamlings
