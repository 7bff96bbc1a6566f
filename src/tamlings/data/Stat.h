// The six stats of a creature, numbered as every screen and list numbers them.
#pragma once
#include "tamlings/tamlings.h"

namespace tamlings {

struct Stat {
    enum : int { MaxHealth, Speed, MagicalAttack, PhysicalAttack, MagicalDefense, PhysicalDefense, Count };
    Value::Key key, baseKey;  // in a creature's object
    const char* name;         // as the player reads it
    const char* icon;         // of the embedded pictures
};
inline constexpr Stat STATS[Stat::Count] = {
    {"max_health", "base_max_health", "Max Health", "IconStatHealth"},
    {"speed", "base_speed", "Speed", "IconStatSpeed"},
    {"magical_attack", "base_magical_attack", "Elemental Attack", "IconStatElementalAttack"},
    {"physical_attack", "base_physical_attack", "Physical Attack", "IconStatPhysicalAttack"},
    {"magical_defense", "base_magical_defense", "Elemental Defense", "IconStatElementalDefense"},
    {"physical_defense", "base_physical_defense", "Physical Defense", "IconStatPhysicalDefense"},
};
int statOf(std::string_view key);  // by the server's key; -1: none of them

// What a relic or an item does, a line an effect: "Speed +5", "Sleep Immunity".
std::vector<std::string> effectLines(const Value& attributes);

}  // namespace tamlings
