// The panels around the world. They place themselves; here is which there are, and when they are to be seen.
#pragma once
#include "tamlings/world/TamlingsMiniMap.h"
#include "tamlings/world/World.h"

namespace tamlings {

class UIWorldMinimap;

class Hud : public Container {
public:
    explicit Hud(World& world);
    void fadeUI(bool out);  // in half a second

private:
    void follow();  // what holds the world
    void loadMiniMap();
    World& world_;
    const Ref<Container> panels_;
    Ref<UIWorldMinimap> mapButton_;
    Ref<TamlingsMiniMap> minimap_;
};

}  // namespace tamlings
