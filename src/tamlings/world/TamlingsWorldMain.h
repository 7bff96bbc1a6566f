// The game world from login to logout. Starts when it is added to the stage.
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
    core::Hold popup_, background_;  // held while a popup is open; while the game is in the background
    core::Hold noPanels_;            // held until the first zone is there
    bool beginner_;                  // who comes from the main tutorial gets no offers at its end
    bool greeted_ = false;
    // After a silence the land is heard, even if an open window still holds the picture.
    bool heardAgain_ = false;
};

}  // namespace tamlings
