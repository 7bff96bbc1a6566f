// Relics: worn by a creature, or in the player's stash.
#pragma once
#include "tamlings/data/records.h"

namespace tamlings {

class TamlingsRelic : public Object {
public:
    explicit TamlingsRelic(const Value& data = {}) { update(data); }
    void update(const Value& data);
    int32_t relicID = 0;
    std::string name = "Relic Dude", description = "I'm a relic, sucka!";
    std::string sprite = "/noURL";
    int32_t valor = 0, credits = 0;    // prices
    int32_t level = 0;                 // that a creature needs to wear it
    bool unique = false;               // a creature wears only one of these
    int32_t count = 0;                 // in the stash
    int32_t slot = 0;                  // on the creature, 0 to 3
    std::vector<std::string> effects;  // readable lines
};

// The relics that the player has and no creature wears.
class TamlingsRelicCollection {
public:
    void updateFromArray(const Value& list);   // all of them: what is not listed has gone
    void updateFromObject(const Value& data);  // a relic whose count falls to 0 goes
    Ref<TamlingsRelic> relicByID(int32_t id) const;
    const std::vector<Ref<TamlingsRelic>>& sorted() const { return sorted_; }  // by level, then by name
    Signal<> signalUpdate;

private:
    void sort();
    std::vector<Ref<TamlingsRelic>> sorted_;
};

}  // namespace tamlings
