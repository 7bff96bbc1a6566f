// Makes the panels around the world, and shows and hides them. They place themselves.
#pragma once
#include "tamlings/world/TamlingsMiniMap.h"
#include "tamlings/world/World.h"

namespace tamlings {

class UIWorldMinimap;

class Hud : public Container {
public:
    explicit Hud(World& world);

private:
    struct Group {  // of panels; they are away while the need is held
        Ref<Container> panels;
        uint32_t need;
        bool away = false;
    };
    void follow();  // what holds the world
    void follow(Group& group);
    void loadMiniMap();
    World& world_;
    Group panels_, extras_;
    Ref<UIWorldMinimap> mapButton_;
    Ref<TamlingsMiniMap> minimap_;
};

}  // namespace tamlings
