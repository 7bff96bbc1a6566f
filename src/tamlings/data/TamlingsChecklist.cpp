/*
 * Merges rows, whose values go by place, into entries kept by name, counts the stages afresh and
 * signals once at the end.
 */
#include "tamlings/data/TamlingsChecklist.h"
#include <algorithm>

namespace tamlings {

void TamlingsChecklistTamling::update(const Value& row) {
    const auto read = [&](size_t place, auto convert) {
        if (!row.at(place).isNull()) convert(row.at(place));
    };
    read(0, [&](const Value& v) { name = v.toText(); });
    read(1, [&](const Value& v) { avatar = v.toText(); });
    for (size_t i = 0; i < 4; ++i) read(2 + i, [&](const Value& v) { evo[i] = v.toBool(); });
    read(6, [&](const Value& v) { seen = v.toBool(); });
    read(7, [&](const Value& v) { tamlingID = v.toInt(); });
}

void TamlingsChecklist::updateFromArray(const Value& rows) {
    // An empty list changes nothing, not even the counts, and sends no signal.
    if (rows.items().empty()) return;
    // Entries that the new list leaves out stay in sorted_ but are no longer counted.
    std::fill(std::begin(numEvo), std::end(numEvo), 0);
    for (const Value& row : rows.items()) {
        if (row.at(0).isNull()) continue;
        const auto entry = updateOrAdd(sorted_, &TamlingsChecklistTamling::name, row.at(0).toText(), row);
        for (size_t i = 0; i < 4; ++i) numEvo[i] += entry->evo[i];
    }
    signalUpdate.emit();
}

}  // namespace tamlings
