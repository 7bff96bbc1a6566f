/*
 * Passes the server's list of pairs down to the two talents of each, and signals at every level,
 * the inner ones first.
 */
#include "tamlings/data/TamlingsPlayerTalents.h"

namespace tamlings {

void Talent::update(const Value& data) {
    data.read("identifier", identifier);
    data.read("name", name);
    data.read("description", description);
    bool now = assigned;
    data.read("assigned", now);
    if (now && !assigned) signalNewlyAssigned.emit();  // heard while it is still new
    assigned = now;
    signalUpdated.emit();
}

void TalentPair::update(const Value& data) {
    data.read("rank", rank);
    data.read("unlocked", unlocked);
    data.read("points", points);
    // A list with one talent leaves the second as it was; entries beyond two are ignored.
    for (size_t i = 0; i < 2; ++i)
        if (i < data["talents"].size()) talents[i]->update(data["talents"].at(i));
    signalUpdated.emit();
}

void TamlingsPlayerTalents::update(const Value& list) {
    // An empty list changes nothing and raises no signal. Entries without a rank are skipped.
    if (list.items().empty()) return;
    for (const Value& data : list.items())
        if (data.has("rank")) updateOrAdd(sorted_, &TalentPair::rank, data["rank"].toInt(), data);
    signalUpdated.emit();
}

}  // namespace tamlings
