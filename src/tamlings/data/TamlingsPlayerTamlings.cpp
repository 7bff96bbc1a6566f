/*
 * Keeps all known creatures by id in all_ and derives three lists from it, restricted to those
 * that admits() lets through. take() makes or updates creatures, list() refills the lists, and
 * rebuild() does so and emits signalUpdated. When order, level or edition has changed, active()
 * and inactive() are out of date until list() has run.
 */
#include "tamlings/data/TamlingsPlayerTamlings.h"
#include <algorithm>
#include <set>
#include "tamlings/data/GameConfig.h"
#include "tamlings/data/TamlingsGlobals.h"

namespace tamlings {

bool TamlingsPlayerTamlings::admits(const Tamling& tamling) const {
    const std::string& edition = isDailyArenaOpponent ? dailyOpponentGame : TamlingsGlobals::game;
    // A creature without a game belongs to every edition.
    return tamling.game.empty() || tamling.game == edition || TamlingsGlobals::config->allowCrossGameTamlings;
}

// Makes or updates the creatures of a list. The first one decides under which name all ids stand; without an
// id there the list is none.
TamlingsPlayerTamlings::List TamlingsPlayerTamlings::take(const std::vector<Value>& list) {
    static constexpr Value::Key names[] = {"player_tamling_id", "p"};
    List taken;
    if (list.empty()) return taken;
    const auto* name =
        std::find_if(std::begin(names), std::end(names), [&](auto& n) { return list[0].has(n); });
    if (name == std::end(names)) return taken;
    for (const Value& data : list) {
        // Only the name chosen above counts: if the first entry has "p", a later one with only
        // "player_tamling_id" is skipped.
        if (!data.has(*name)) continue;
        Ref<Tamling> tamling = tamlingByPMID(data[*name].toInt());
        if (tamling)
            tamling->update(data);
        else {
            tamling = make<Tamling>(data);
            // Stored even if the edition doesn't admit it, so that list() can show it after a
            // change of edition. An id that comes twice finds the creature made the first time.
            all_[data[*name].toInt()] = tamling;
            if (admits(*tamling)) sorted_.push_back(tamling);
        }
        taken.push_back(tamling);
    }
    return taken;
}

static std::set<const Tamling*> membersOf(const std::vector<Ref<Tamling>>& list) {
    std::set<const Tamling*> members;
    for (const auto& tamling : list) members.insert(tamling.get());
    return members;
}

// With a team given, nobody else stays in it.
void TamlingsPlayerTamlings::rebuild(const List* team) {
    // A negative order means outside the team. Creatures that aren't admitted keep theirs, so the
    // team of another edition survives.
    if (team) {
        const auto members = membersOf(*team);
        for (const auto& [id, tamling] : all_)
            if (admits(*tamling) && !members.count(tamling.get())) tamling->order = -1;
    }
    list();
    signalUpdated.emit();
}
void TamlingsPlayerTamlings::list() {
    active_.clear();
    inactive_.clear();
    std::erase_if(sorted_, [this](auto& t) { return !admits(*t); });  // the edition may have changed
    const auto listed = membersOf(sorted_);
    for (const auto& [id, tamling] : all_) {
        if (!admits(*tamling)) continue;
        // Creatures admitted only now go to the end, by ascending id, as the map yields them;
        // those listed already keep their places.
        if (!listed.count(tamling.get())) sorted_.push_back(tamling);
        (tamling->order >= 0 ? active_ : inactive_).push_back(tamling);
    }
    std::ranges::stable_sort(active_, [](auto& a, auto& b) { return a->order < b->order; });
    std::ranges::stable_sort(inactive_, [](auto& a, auto& b) { return a->level > b->level; });
}
void TamlingsPlayerTamlings::followEdition() {
    // A copy to compare with, so that listeners aren't disturbed when the same creatures remain
    // listed.
    const List before = sorted_;
    list();
    if (sorted_ != before) signalUpdated.emit();
}
void TamlingsPlayerTamlings::setTeam(const std::vector<int32_t>& ids) {
    List team;
    for (const int32_t id : ids) {
        const Ref<Tamling> tamling = tamlingByPMID(id);
        // Unknown ids leave no gap: with 99 unknown, the ids 7, 99, 3 give 7 the order 0 and 3 the
        // order 1. If no id is known, the team ends up empty.
        if (!tamling) continue;
        tamling->order = int32_t(team.size());
        team.push_back(tamling);
    }
    rebuild(&team);
}

void TamlingsPlayerTamlings::updateFromArray(const Value& list, int32_t owned) {
    const auto listed = membersOf(take(list.items()));
    // A list that yields no creature deletes nothing, even if owned is 0.
    if (listed.empty()) return;
    // The ids are gathered first, because deleteTamlings() erases from all_ and would upset the
    // loop over it. With 4 known, 3 owned and 3 listed, the fourth goes; with only 2 listed,
    // nobody does.
    Value gone = Value::list();
    for (const auto& [id, tamling] : all_)
        if (int32_t(listed.size()) == owned && !listed.count(tamling.get())) gone.add(id);
    if (gone.size() > 0) deleteTamlings(gone);
    rebuild();
}
void TamlingsPlayerTamlings::updateFromTeamArray(const Value& list) {
    const List team = take(list.items());
    // An empty list doesn't dissolve the team. The places within it come from the order in each
    // creature's own data.
    if (!team.empty()) rebuild(&team);
}
void TamlingsPlayerTamlings::updateFromObject(const Value& data) { take({data}); }

Ref<Tamling> TamlingsPlayerTamlings::tamlingByPMID(int32_t id) const {
    const auto found = all_.find(id);
    return found == all_.end() ? nullptr : found->second;
}
Ref<Tamling> TamlingsPlayerTamlings::first() const {
    const List& list = active_.empty() ? inactive_ : active_;
    return list.empty() ? nullptr : list[0];
}

void TamlingsPlayerTamlings::deleteTamlings(const Value& ids) {
    for (const Value& id : ids.items()) {
        // This reference keeps the creature alive while it is taken out of the lists.
        const Ref<Tamling> tamling = tamlingByPMID(id.toInt());
        if (!tamling) continue;
        all_.erase(id.toInt());
        std::erase(sorted_, tamling);
        std::erase(inactive_, tamling);
        // If it was in the team, the others close ranks: of the orders 0, 1, 2, losing the middle
        // one leaves 0 and 1.
        if (std::erase(active_, tamling))
            for (size_t i = 0; i < active_.size(); ++i) active_[i]->order = int32_t(i);
        signalTamlingDeleted.emit(id.toInt());
    }
    signalUpdated.emit();
}
// Raises one signalUpdated and no signalTamlingDeleted for the single creatures.
void TamlingsPlayerTamlings::clearAllTamlings() {
    all_.clear();
    sorted_.clear();
    active_.clear();
    inactive_.clear();
    signalUpdated.emit();
}

}  // namespace tamlings
