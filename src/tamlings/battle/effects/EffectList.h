// Every effect that a server may name. Each file of effects ends with their rows. A dark twin needs a row
// only if it differs by more than its colours:
//
//     static const Moves here{{"Bash", cast<EffectImpactBash>, {.soundFrom = 150}}};
#pragma once
#include "tamlings/battle/effects/Effect.h"

namespace tamlings::battle {

using MakeEffect = Fn<Ref<Effect>()>;
template <class T>
Ref<Effect> cast() {
    if constexpr (std::is_default_constructible_v<T>)
        return make<T>();
    else
        return make<T>(typename T::Details());  // its own pictures and numbers
}
// One that differs only in pictures and numbers: {"Water", like<Slide>({.picture = "CastWaterSheet"})}
template <class T>
MakeEffect like(typename T::Details details) {
    return [details] { return make<T>(details); };
}

struct EffectRow {
    struct Rest {
        int soundFrom = 0;                   // ms; where its sound begins
        float volume = 0.3f;                 // of its sound
        MakeEffect onSelf{};                 // plays instead when a creature casts it on itself
        void (Tamling::*after)() = nullptr;  // what the creature does afterwards, even after a mere flash
        bool pictures = true;                // it has some
        float longest = 10;                  // seconds; after that the effect is taken for stuck, and removed
    };
    const char* name;
    MakeEffect make;
    Rest rest{};
};
using EffectRows = std::initializer_list<EffectRow>;
struct Effects {
    Effects(const char* type, EffectRows rows);
};
struct Moves : Effects {
    Moves(EffectRows rows) : Effects("Impact", rows) {}
};
struct Casts : Effects {
    Casts(EffectRows rows) : Effects("Cast", rows) {}
};
struct Actions : Effects {
    Actions(EffectRows rows) : Effects("Action", rows) {}
};
struct Spells : Effects {
    Spells(EffectRows rows) : Effects("Magic", rows) {}
};
struct Texts : Effects {
    Texts(EffectRows rows) : Effects("Text", rows) {}
};

class EffectList {
public:
    struct Entry {
        std::string className, package;  // "EffectImpactAvalanche", "impact_avalanche"
        EffectRow row{};                 // without `make` there is no such effect yet
    };
    static const std::vector<Entry>& all();
    static const Entry* find(std::string_view package);
};

}  // namespace tamlings::battle
