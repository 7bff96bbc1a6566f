/*
 * Keeps two lists that change together: the friends free to train, and the friend and stat
 * assigned to a creature, by the creature's id. update() asks the server and refill() replaces
 * both lists with the answer, while assignTrainer() and removeTrainer() change single entries. The
 * queries look up people and creatures from the stored ids when they are called.
 */
#include "tamlings/data/Trainers.h"
#include <algorithm>
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/remote/TamlingsWebResponseType.h"
#include "tamlings/remote/send.h"

namespace tamlings {

void Trainers::update(Fn<void()> done) {
    send(
        this,
        {.path = "/trainers/assigned", .done = std::move(done), .answer = TamlingsWebResponseType::TRAINERS});
}

void Trainers::refill(const Value& data) {
    available_.clear();
    assigned_.clear();
    data.read("trainers", available_);
    for (const auto& [id, hash, assignment] : data["assigned"].members())
        assigned_[Value(id).toInt()] = {assignment["fbid"].toText(), assignment["stat"].toText()};
    // The roster is brought up to date before the signal, so that listeners who call
    // assignedTamlings() find the new creatures.
    TamlingsGlobals::player->tamlingsNew.updateFromArray(data["tamlings"]);
    // The server's list of trainers may still contain assigned ones; they are taken out here.
    for (const auto& [id, assignment] : assigned_) take(assignment.fbid);
    signalUpdated.emit();
}

// Does nothing when the friend is not in the list.
void Trainers::take(const std::string& fbid) {
    const auto found = std::ranges::find(available_, fbid);
    if (found != available_.end()) available_.erase(found);
}

void Trainers::assignTrainer(const std::string& fbid, int32_t playerTamlingID, const std::string& stat) {
    assigned_[playerTamlingID] = {fbid, stat};
    take(fbid);
    signalUpdated.emit();
}

void Trainers::removeTrainer(int32_t playerTamlingID) {
    const auto found = assigned_.find(playerTamlingID);
    if (found == assigned_.end()) return;
    // A copy, because erase() destroys the entry and its strings are needed below.
    const Assignment old = found->second;
    assigned_.erase(found);
    available_.push_back(old.fbid);

    // What the trainer added is part of the creature's stat until somebody takes it off again.
    const Ref<Tamling> tamling = TamlingsGlobals::player->tamlingsNew.tamlingByPMID(playerTamlingID);
    if (tamling && tamling->statBonuses.has("trainer")) {
        // The bonus is read before its entry is removed. With a stat of 25 and a bonus of 5 the
        // stat goes back to 20; an unknown stat key changes no stat, but the entry still goes.
        const double bonus = tamling->statBonuses["trainer"].at(old.stat).toDouble();
        if (const int stat = statOf(old.stat); stat >= 0)
            tamling->setStat(stat, Value(tamling->stat(stat) - bonus).toInt());
        tamling->statBonuses.remove("trainer");
        tamling->changeHealth(0);  // not above its maximum, which may have been the trainer's
    }
    signalUpdated.emit();
}

std::vector<Ref<TamlingsFriend>> Trainers::availableTrainers() const {
    std::vector<Ref<TamlingsFriend>> people;
    // Walks a copy, so the loop stays valid even if available_ changes during a call.
    for (const std::string& fbid : std::vector(available_))
        people.push_back(TamlingsGlobals::friends->friendOrStub(fbid));
    return people;
}
std::vector<Ref<Tamling>> Trainers::assignedTamlings() const {
    std::vector<Ref<Tamling>> tamlings;
    for (const auto& [id, assignment] : assigned_)
        tamlings.push_back(TamlingsGlobals::player->tamlingsNew.tamlingByPMID(id));
    return tamlings;
}
Trainers::Trainer Trainers::tamlingTrainer(int32_t playerTamlingID) const {
    const auto found = assigned_.find(playerTamlingID);
    if (found == assigned_.end()) return {};
    const Assignment assignment = found->second;
    return {TamlingsGlobals::friends->friendOrStub(assignment.fbid, true), assignment.stat};
}

}  // namespace tamlings
