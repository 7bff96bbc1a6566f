// One search for somebody to fight, for the arenas and for duels. It asks the web server where to seek,
// connects there, and waits for a match:
//   search_ = make<MatchClient>("/battle_arena/server/normal", Search{{"arena", "normal"}});
//   search_->matched.add(this, [this](const FightData& fight) { go(fight); });
//   search_->cancel();
// It ends with a match, a failure, or by cancel(); after that nothing is heard of it.
#pragma once
#include "core/remote/CommandHandler.h"
#include "tamlings/data/FightData.h"

namespace tamlings {

using Search = std::vector<Value::Member>;  // what the match server is told beside session and edition

class MatchClient : public Object {
public:
    MatchClient(std::string command, Search search);
    ~MatchClient() override { cancel(); }
    Signal<const FightData&> matched;          // on the ground of the edition's arena
    Signal<const Value&> refused;              // the web server names no place; "msg" may say why
    Signal<const std::string&> unreachable;    // nobody answers there, after several attempts
    Signal<> lost;                             // the match server has gone in the middle of the search
    Signal<const Value&> told;                 // whatever else the match server says
    bool seeking() const { return seeking_; }  // the match server knows of it
    void cancel();

private:
    void connect(const Value& host);
    void seek();
    void lose();
    void hear(const Value& command);
    const Search search_;
    Ref<core::CommandHandler> server_;
    bool seeking_ = false, over_ = false;
};

}  // namespace tamlings
