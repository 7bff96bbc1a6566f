// The moves of a creature.
#pragma once
#include "tamlings/data/records.h"

namespace tamlings {

struct TamlingAbilityEnchant {  // the offer to enchant a move
    bool enchantable = false;
    std::string name;           // of the enchanted move
    int32_t minorCurrency = 0;  // price in gold
    int32_t credits = 0;        // price in platinum
    void update(const Value& data);
};

// What the server says of a move. A separate type, so that refill() can reset it to the defaults.
struct AbilityFacts {
    std::string name = "n/a", descriptionShort = "n/a", descriptionLong = "n/a";
    int32_t abilityID = 0, elementID = 0, level = 1;
    int32_t slot = 0;                  // on its creature
    std::string icon = "/noURL";       // on the content server
    std::string attackSWF = "/noURL";  // file of the effect, without its folders
    std::string attackClass = "n/a";   // the effect in it
    std::string statusEffect = "n/a", target = "n/a";
    int32_t baseDamage = 0;
    double accuracy = 0;
    int32_t maxCharges = 0;  // uses in a fight; 0: no limit
    bool enchanted = false, autoEquipped = false;
    Value attributes;  // what it changes, by the keys of STATS and others
    TamlingAbilityEnchant enchant;
};

class TamlingAbility : public Object, public AbilityFacts {
public:
    explicit TamlingAbility(const Value& data = {}) { update(data); }
    void update(const Value& data);
    void refill(const Value& data);  // what the object leaves out goes back to its default
    int32_t charges = 0;             // left in this fight, counted by the battle
    Signal<> signalUpdated;
};

// A creature's moves, one a slot. A slot keeps its record.
class TamlingAbilityCollection {
public:
    void updateFromArray(const std::vector<Value>& list);
    Ref<TamlingAbility> abilityBySlot(int32_t slot) const;
    const std::vector<Ref<TamlingAbility>>& sorted() const { return sorted_; }  // the highest slot first

private:
    std::vector<Ref<TamlingAbility>> sorted_;
};

}  // namespace tamlings
