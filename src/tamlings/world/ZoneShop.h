// Locked zones: shows the gate opening after a zone has been bought, or a character has let the player in.
#pragma once
#include "tamlings/world/World.h"

namespace tamlings {

class Zoning;

class ZoneShop : public Object {
public:
    ZoneShop(World& world, Zoning& zoning);
    void showOpening(int zone);  // shows what it changes in the present zone

private:
    void purchased(int zone);
    Script reveal(int zone);
    World& world_;
    Zoning& zoning_;
    Script reveal_;
};

}  // namespace tamlings
