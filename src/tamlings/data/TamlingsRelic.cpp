/*
 * Keeps a player's relics as records by id, ordered by level and then name. A list settles which
 * relics there are, while a single object adds, changes or removes one. Both ways lead to sort(),
 * which also emits signalUpdate.
 */
#include "tamlings/data/TamlingsRelic.h"
#include <algorithm>
#include <set>
#include <tuple>
#include "tamlings/data/Stat.h"

namespace tamlings {

void TamlingsRelic::update(const Value& data) {
    data.read("relic_id", relicID);
    data.read("name", name);
    data.read("description", description);
    data.read("valor", valor);
    data.read("credits", credits);
    data.read("level", level);
    data.read("unique", unique);
    data.read("count", count);
    data.read("slot", slot);
    data.read("sprite", sprite);
    if (data.has("attributes")) effects = effectLines(data["attributes"]);
}

void TamlingsRelicCollection::updateFromArray(const Value& list) {
    // Anything but a list is ignored, whereas an empty list removes all relics.
    if (!list.isList()) return;
    std::set<int32_t> listed;
    for (const Value& data : list.items()) {
        if (!data.has("relic_id")) continue;
        const int32_t id = data["relic_id"].toInt();
        updateOrAdd(sorted_, &TamlingsRelic::relicID, id, data);
        listed.insert(id);
    }
    // Only absence from the list removes a relic here; one listed with a count of 0 stays.
    std::erase_if(sorted_, [&](auto& relic) { return !listed.count(relic->relicID); });
    sort();
}
void TamlingsRelicCollection::updateFromObject(const Value& data) {
    if (data.has("relic_id")) {
        updateOrAdd(sorted_, &TamlingsRelic::relicID, data["relic_id"].toInt(), data);
        // Runs after the update, so it tests the new count: a relic whose last piece has gone is
        // dropped.
        std::erase_if(sorted_,
                      [&](auto& r) { return r->relicID == data["relic_id"].toInt() && r->count <= 0; });
    }
    sort();
}
Ref<TamlingsRelic> TamlingsRelicCollection::relicByID(int32_t id) const {
    return findRecord(sorted_, &TamlingsRelic::relicID, id);
}
void TamlingsRelicCollection::sort() {
    // Level 2 "A", level 1 "B" and level 1 "A" become 1 "A", 1 "B", 2 "A". Relics equal in both
    // keep their order.
    std::ranges::stable_sort(
        sorted_, [](auto& a, auto& b) { return std::tie(a->level, a->name) < std::tie(b->level, b->name); });
    signalUpdate.emit();
}

}  // namespace tamlings
