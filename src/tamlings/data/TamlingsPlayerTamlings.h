// A player's roster: every creature that the client knows of, the team and the others.
#pragma once
#include <map>
#include "tamlings/data/Tamling.h"

namespace tamlings {

class TamlingsPlayerTamlings {
public:
    using List = std::vector<Ref<Tamling>>;
    // owned: how many the player has. If the list has as many, it is complete, and all others have gone.
    void updateFromArray(const Value& list, int32_t owned = -1);
    void updateFromTeamArray(const Value& team);  // creatures that are not in it leave the team
    void updateFromObject(const Value& data);     // one creature; the lists stay as they are, and no signal
    Ref<Tamling> tamlingByPMID(int32_t playerTamlingID) const;
    void deleteTamlings(const Value& ids);
    void clearAllTamlings();
    void setTeam(const std::vector<int32_t>& ids);  // these in this order, and nobody else
    void followEdition();                           // lists the creatures of the edition that is played now

    // Creatures of another edition are known by their id only, unless the configuration lets editions mix.
    const List& active() const { return active_; }      // the team, in its order
    const List& inactive() const { return inactive_; }  // the others, the highest level first
    const List& sorted() const { return sorted_; }      // all, as they first came
    Ref<Tamling> first() const;  // of the team, or else of the others; none: the player has no creature

    Signal<> signalUpdated;
    Signal<int32_t> signalTamlingDeleted;  // its id; it has left all lists

    // The roster of an opponent shows that player's edition instead of ours.
    bool isDailyArenaOpponent = false;
    std::string dailyOpponentGame;

private:
    bool admits(const Tamling& tamling) const;
    List take(const std::vector<Value>& list);
    void rebuild(const List* team = nullptr);
    void list();
    std::map<int32_t, Ref<Tamling>> all_;
    List sorted_, active_, inactive_;
};

}  // namespace tamlings
