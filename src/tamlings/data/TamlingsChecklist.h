// Which kinds of creatures the player has had, and how far they have evolved.
#pragma once
#include "tamlings/data/records.h"

namespace tamlings {

class TamlingsChecklistTamling : public Object {
public:
    explicit TamlingsChecklistTamling(const Value& row = {}) { update(row); }
    void update(const Value& row);  // a list: name, picture, four stages, seen, species
    std::string name, avatar;
    bool evo[4] = {};  // the stages that the player has had
    bool seen = false;
    int32_t tamlingID = 0;
};

class TamlingsChecklist {
public:
    void updateFromArray(const Value& rows);
    // As they first came.
    const std::vector<Ref<TamlingsChecklistTamling>>& sorted() const { return sorted_; }
    int32_t numEvo[4] = {};  // kinds had in each stage, by the last list
    Signal<> signalUpdate;

private:
    std::vector<Ref<TamlingsChecklistTamling>> sorted_;
};

}  // namespace tamlings
