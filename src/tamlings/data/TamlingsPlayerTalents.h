// The player's talents ("traits" on the screen): two to choose from at certain ranks.
#pragma once
#include "tamlings/data/records.h"

namespace tamlings {

class Talent : public Object {
public:
    void update(const Value& data);
    std::string identifier, name = "Nameless", description;
    bool assigned = false;  // the player has it
    Signal<> signalUpdated, signalNewlyAssigned;
};

class TalentPair : public Object {
public:
    explicit TalentPair(const Value& data = {}) { update(data); }
    void update(const Value& data);
    int32_t rank = 0;  // of the player, at which it is offered
    bool unlocked = false;
    int32_t points = 0;  // to spend here
    const Ref<Talent> talents[2] = {make<Talent>(), make<Talent>()};
    Signal<> signalUpdated;
};

class TamlingsPlayerTalents {
public:
    void update(const Value& list);
    const std::vector<Ref<TalentPair>>& sorted() const { return sorted_; }  // as they came: by rank
    Signal<> signalUpdated;

private:
    std::vector<Ref<TalentPair>> sorted_;
};

}  // namespace tamlings
