// Friends who train the player's creatures. The server decides; the screens tell what it has agreed to.
#pragma once
#include <map>
#include "tamlings/data/TamlingsFriends.h"

namespace tamlings {

class Tamling;

class Trainers : public Object {
public:
    void update(Fn<void()> done = nullptr);  // asks the server; `done` when all of its answer is in place
    void refill(const Value& data);          // that answer
    void assignTrainer(const std::string& fbid, int32_t playerTamlingID, const std::string& stat);
    void removeTrainer(int32_t playerTamlingID);

    std::vector<Ref<TamlingsFriend>> availableTrainers() const;
    std::vector<Ref<Tamling>> assignedTamlings() const;  // an empty one where the roster has no such creature
    struct Trainer {
        Ref<TamlingsFriend> person;  // empty: the creature has no trainer
        std::string stat;            // its key
    };
    Trainer tamlingTrainer(int32_t playerTamlingID) const;
    bool isTamlingAssigned(int32_t playerTamlingID) const { return assigned_.count(playerTamlingID) > 0; }
    Signal<> signalUpdated;

private:
    struct Assignment {
        std::string fbid, stat;
    };
    void take(const std::string& fbid);  // no longer available
    std::vector<std::string> available_;
    std::map<int32_t, Assignment> assigned_;
};

}  // namespace tamlings
