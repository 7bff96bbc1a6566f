// The tutorial: appearance and name, the first Tamling, the first fight. After an interruption it goes on
// where the player was, as far as the server knows.
#pragma once
#include "tamlings/world/tutorials/Scene.h"

namespace tamlings {

class Fights;
class Harvest;
class Zoning;

class NewPlayer : public Scene {
public:
    NewPlayer(World& world, Zoning& zoning, Harvest& harvest, Fights& fights);

private:
    struct Place;  // of the tutorial
    const Place& place() const;
    void begin();
    Script play();
    Script wakeUp();
    Script meetTamling();
    Script firstFight();
    Script lesson();  // only what the player has not learned yet
    Script farewell();
    Script takeLook();  // for players who know the game, but have no face yet
    void offerFightAgain();
    Zoning& zoning_;
    Harvest& harvest_;
    Fights& fights_;
    Script scene_;
    core::Hold music_;
};

}  // namespace tamlings
