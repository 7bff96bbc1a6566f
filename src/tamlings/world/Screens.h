// Which screen opens when something in the world, a panel or the server asks for it.
#pragma once
#include "tamlings/events/AppEvents.h"
#include "tamlings/world/World.h"

namespace tamlings {

class Zoning;

class Screens : public Object {
public:
    Screens(World& world, Zoning& zoning);

private:
    struct Row;
    static const Row rows[];
    void notThere(const char* screen);
    void showNews();
    World& world_;
    Zoning& zoning_;
    Ref<Object> silence_;  // while a screen plays music of its own
};

}  // namespace tamlings
