/*
 * Keeps one list of everybody who waits, shared by all kinds of seekers, so the place alone
 * separates them. A FIND sets the pid and goes to the subclass, which may call wait; stop, meet or
 * leaving takes the seeker off again. The list holds bare pointers and owns nobody.
 */
#include "sandbox/lines/seeker.h"
#include <algorithm>

namespace sandbox {

static std::vector<Seeker*> waiting;

void Seeker::told(const Value& command) {
    const std::string name = command["command"].toText();
    if (name == "DISCONNECT") {
        left();
        return hangUp();
    }
    if (name != "FIND" || pid_) return;
    const Value* player = playerOf(command["session"].text());
    if (!player) return noSession();
    pid_ = (*player)["pid"].toInt();
    find(*player, command);
}
void Seeker::left() { std::erase(waiting, this); }

Ref<Seeker> Seeker::wait(const std::string& place) {
    place_ = place;
    const auto other = std::find_if(waiting.begin(), waiting.end(), [this](const Seeker* s) {
        // The longest waiting comes first; one with the same pid, or whose player is not found, is
        // passed over.
        return s->place_ == place_ && s->pid_ != pid_ && playerOf(s->pid_);
    });
    const Ref<Seeker> found(other == waiting.end() ? nullptr : *other);
    // Joins even when another was found, so both stay listed until stop or meet.
    waiting.push_back(this);
    return found;
}
bool Seeker::waits() const { return std::count(waiting.begin(), waiting.end(), this); }
Ref<Seeker> Seeker::at(const std::string& place, int pid) {
    for (Seeker* seeker : waiting)
        if (seeker->place_ == place && seeker->pid_ == pid) return seeker;
    return nullptr;
}

void Seeker::stop(const char* name, std::vector<Value::Member> arguments) {
    std::erase(waiting, this);
    tell(name, std::move(arguments));
}
void Seeker::meet(const std::string& game) {
    stop("MATCH_FOUND", {{"host", address("fight")}, {"game_id", game}});
}

}  // namespace sandbox
