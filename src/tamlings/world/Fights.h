// Takes the player from the world into a fight, and back.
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
        Shattered,  // the world breaks into pieces
        Final,      // the same, with the fog of the last boss
        Plain       // at once, because the arena has asked already
    };
    void start(const FightData& fight, Way way = Shattered);  // ignored during another fight
    void startWild(FightData fight);                          // on the ground where the player stands
    bool underWay() const { return flow_.running() || challenged_; }
    Signal<> signalStoryEnds;  // the last boss is beaten; the world is still covered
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
    core::Hold music_, silence_;  // until the world is visible again
    int fights_ = 0;              // since the login, only those that count
    bool challenged_ = false;     // to a boss fight, and the server has not answered yet
    bool ended_ = false;
};

}  // namespace tamlings
