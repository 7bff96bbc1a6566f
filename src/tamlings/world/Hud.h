// Makes the panels around the world, and shows and hides them. Each panel finds its own place.
#pragma once
#include "tamlings/world/TamlingsMiniMap.h"
#include "tamlings/world/World.h"

namespace tamlings {

class UIWorldMinimap;
class UIWorldNews;

class Hud : public Container {
public:
    explicit Hud(World& world);
    void showNews();  // the button for them, if there are any

private:
    struct Group {  // panels that are hidden while `need` is held
        Ref<Container> panels;
        uint32_t need;
        bool away = false;
    };
    Container& group(uint32_t need);  // a new one, above the others
    void follow();                    // the world's Holds
    void follow(Group& group, bool unseen);
    void loadMiniMap();
    World& world_;
    std::vector<Group> groups_;
    bool beginner_ = false;  // Extras are held
    Ref<UIWorldMinimap> mapButton_;
    Ref<UIWorldNews> news_;
    Ref<TamlingsMiniMap> minimap_;
};

}  // namespace tamlings
