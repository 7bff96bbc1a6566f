// Zones that are shut at first: when one has been paid for, or somebody has let the player in, its gate opens
// before their eyes.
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
