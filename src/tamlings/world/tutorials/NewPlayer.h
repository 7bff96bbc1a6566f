// The tutorial: appearance and name, the first Tamling, the first fight. A player who quits goes on later
// where they were, as far as the server knows it.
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
    struct Place;  // where it happens
    const Place& place() const;
    void begin();
    Script play();
    Script wakeUp();
    Script meetTamling();
    Script firstFight();
    Script lesson();  // what they have not learned yet
    Script farewell();
    Script takeLook();  // for those who know the game, but have no face yet
    void pointAtThing();
    void offerFightAgain();
    Zoning& zoning_;
    Harvest& harvest_;
    Fights& fights_;
    Script scene_;
    core::Hold music_;
};

}  // namespace tamlings
