/*
 * Fills a species from a server object and signals after every update, whether or not a value has
 * changed.
 */
#include "tamlings/data/TamlingsSpecies.h"
#include "tamlings/data/Stat.h"

namespace tamlings {

void TamlingsSpecies::update(const Value& data) {
    data.read("tamling_id", tamlingID);
    data.read("element_id", elementID);
    data.read("seen", seen);
    for (size_t i = 0; i < evolutions.size(); ++i) {
        // The server counts stages from 1: evolutions[0] takes "evo1_name", evolutions[3]
        // "evo4_name".
        const std::string stage = "evo" + std::to_string(i + 1);
        data.read(Value::Key(stage + "_name"), evolutions[i].name);
        data.read(Value::Key(stage + "_desc"), evolutions[i].description);
        data.readFilled(Value::Key(stage + "_sprite"), evolutions[i].sprite);
        data.readFilled(Value::Key(stage + "_avatar"), evolutions[i].avatar);
        data.read(Value::Key(stage + "_seen"), evolutions[i].seen);
    }
    // strengths[i] belongs to STATS[i], so STATS needs at least as many entries as strengths.
    for (size_t i = 0; i < strengths.size(); ++i)
        data.read(Value::Key(std::string(STATS[i].key.text) + "_strength"), strengths[i]);
    data.read("places_found", placesFound);
    signalUpdated.emit();
}

int TamlingsSpecies::firstSeen() const {
    for (int i = 0; i < int(evolutions.size()); ++i)
        if (evolutions[size_t(i)].seen) return i;
    // The caller must look at that stage's seen flag to tell the two cases apart.
    return 0;
}

}  // namespace tamlings
