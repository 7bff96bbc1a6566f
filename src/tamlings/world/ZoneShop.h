// Locked zones: when one has been bought, or a character lets the player in, it shows how the gate opens.
#pragma once
#include "tamlings/world/World.h"

namespace tamlings {

class Zoning;

class ZoneShop : public Object {
public:
    ZoneShop(World& world, Zoning& zoning);
    void showOpening(int zone);  // shows what the open gate has changed in the present zone

private:
    void purchased(int zone);
    Script reveal(int zone);
    World& world_;
    Zoning& zoning_;
    Script reveal_;
};

}  // namespace tamlings
