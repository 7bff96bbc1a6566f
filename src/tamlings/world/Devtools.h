// Console commands and keys for developers. Players can use only the first few.
#pragma once
#include "tamlings/world/World.h"

namespace tamlings {

class EvolveOffer;
class Fights;
class Harvest;
class MatchClient;
class TamlingsMiniMap;
class Zoning;

class Devtools : public Object {
public:
    Devtools(World& world, Zoning& zoning, Fights& fights, Harvest& harvest, EvolveOffer& offer);

private:
    using Words = std::vector<std::string>;
    struct Command;
    static const Command commands[];
    void addKeys();
    TamlingsMiniMap* minimap() const;  // null if the zone has none
    void seekDailyFight();
    void cheat(const std::string& kind, const std::string& amount = {});
    World& world_;
    Zoning& zoning_;
    Fights& fights_;
    Harvest& harvest_;
    EvolveOffer& offer_;
    Ref<MatchClient> search_;
    core::Hold panelsAway_;  // while the viewport shows what it knows
};

}  // namespace tamlings
