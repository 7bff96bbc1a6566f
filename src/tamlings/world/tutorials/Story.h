// The scenes of the final zone: the prophecy, the first meeting with the boss, and the end after his defeat.
#pragma once
#include "tamlings/world/tutorials/Scene.h"

namespace tamlings {

class Fights;
class Healing;
class Zoning;

class Story : public Scene {
public:
    Story(World& world, Zoning& zoning, Fights& fights, Healing& healing);

private:
    void remember(const std::string& scene, const std::string& command);
    Script prophecy();
    Script meeting();
    Script ending();
    void show(std::string_view thing, bool yes);
    Zoning& zoning_;
    Fights& fights_;
    Healing& healing_;
    Script scene_;
};

}  // namespace tamlings
