// The game world, from login to logout. Adding it to the stage starts it.
#pragma once
#include "tamlings/world/World.h"

namespace tamlings {

class TamlingsWorldMain : public Container {
public:
    TamlingsWorldMain();
    ~TamlingsWorldMain() override;
    const Ref<World> world;

private:
    void frame(float seconds);
    void countDown();
    void greet();
    struct Parts;
    const std::unique_ptr<Parts> parts_;
    int64_t last_ = wallTime();
    core::Hold popup_, background_;  // what they hold
    bool greeted_ = false;
};

}  // namespace tamlings
