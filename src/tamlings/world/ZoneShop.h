// Zones that cost money: when one has been paid for, its gate opens before the player's eyes.
#pragma once
#include "tamlings/world/World.h"

namespace tamlings {

class ZoneShop : public Object {
public:
    explicit ZoneShop(World& world);

private:
    void purchased(int zone);
    Script reveal(int zone);
    World& world_;
    Script reveal_;
    bool decorated_ = false;
};

}  // namespace tamlings
