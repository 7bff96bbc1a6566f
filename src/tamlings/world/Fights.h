// Leads the player from the world into a fight, and back.
#pragma once
#include "tamlings/events/AppEvents.h"
#include "tamlings/world/World.h"

namespace tamlings {

class Healing;
class Zoning;

class Fights : public Object {
public:
    Fights(World& world, Zoning& zoning, Healing& healing);
    enum Way {
        Shattered,  // the land falls apart
        Final,      // the same, with the last boss's fog
        Plain       // at once: the arena has asked already
    };
    void start(const FightData& fight, Way way = Shattered);  // not while there is one
    void startWild(FightData fight);                          // where the player stands
    bool underWay() const { return flow_.running() || challenged_; }
    Signal<> signalStoryEnds;  // the last boss is beaten, and the land still covered
    void spawn(const std::string& boss, const std::string& which = {});  // "boss", "miniboss", "zir"

private:
    Script flow(Way way);
    void playMusic(Way way);
    Script comeBack();
    bool endsStory() const;
    void count();
    bool counts() const;
    bool wantsAdvert() const;
    void backToArena();
    void goOn();
    void spawned(const std::string& boss, const Value& data);

    World& world_;
    Zoning& zoning_;
    Healing& healing_;
    Script flow_;
    FightData fight_;
    FightEndEvent end_;
    core::Hold music_;         // until the land is to be seen again
    int fights_ = 0;           // since the login, of those that count
    bool challenged_ = false;  // a boss: the server has not answered yet
    bool ended_ = false;
};

}  // namespace tamlings
