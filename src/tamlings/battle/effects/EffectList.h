// Every effect that a server may name. Who writes one adds its row at the end of the file. Its dark twin
// needs none, unless it differs by more than its colours:
//
//     static const Moves here{{"Bash", cast<EffectImpactBash>, {.soundFrom = 150}}};
#pragma once
#include "tamlings/battle/effects/Effect.h"

namespace tamlings::battle {

template <class T>
Ref<Effect> cast() {
    return make<T>();
}

struct EffectRow {
    struct Rest {
        int soundFrom = 0;                   // ms; where its sound begins
        float volume = 0.3f;                 // of its sound
        Ref<Effect> (*onSelf)() = nullptr;   // plays instead when a creature casts it on itself
        void (Tamling::*after)() = nullptr;  // what becomes of the creature, also if a flash had to do
        bool pictures = true;                // it has some
        float longest = 10;                  // seconds; then it is stuck, and taken away
    };
    const char* name;
    Ref<Effect> (*make)();
    Rest rest{};
};
struct Effects {
    Effects(const char* type, std::initializer_list<EffectRow> rows);
};
struct Moves : Effects {
    Moves(std::initializer_list<EffectRow> rows) : Effects("Impact", rows) {}
};

class EffectList {
public:
    struct Entry {
        std::string className, package;  // "EffectImpactAvalanche", "impact_avalanche"
        EffectRow row{};                 // without a make: nobody has written it yet
    };
    static const std::vector<Entry>& all();
    static const Entry* find(std::string_view package);
};

}  // namespace tamlings::battle
