// A species as the Tamlipedia describes it.
#pragma once
#include <array>
#include "tamlings/tamlings.h"

namespace tamlings {

class TamlingsSpecies : public Object {
public:
    explicit TamlingsSpecies(const Value& data = {}) { update(data); }
    void update(const Value& data);
    int32_t tamlingID = 1, elementID = 1;
    bool seen = false;
    struct Evolution {
        std::string name = "n/a", description = "n/a", sprite = "/", avatar = "/";
        bool seen = false;
    };
    std::array<Evolution, 4> evolutions;
    int firstSeen() const;  // the first stage seen, from 0; 0 also when there is none
    // A word for each of the STATS.
    std::array<std::string, 6> strengths{"n/a", "n/a", "n/a", "n/a", "n/a", "n/a"};
    std::string placesFound = "n/a";
    Signal<> signalUpdated;
};

}  // namespace tamlings
