// Searches for an opponent once, for arenas and for duels. It asks the web server for a match server,
// connects to that, and waits for a match:
//   search_ = make<MatchClient>("/battle_arena/server/normal", Search{{"arena", "normal"}});
//   search_->matched.add(this, [this](const FightData& fight) { go(fight); });
//   search_->cancel();
// It ends with a match, a failure or cancel(), and emits nothing afterwards.
#pragma once
#include "core/remote/CommandHandler.h"
#include "tamlings/data/FightData.h"

namespace tamlings {

using Search = std::vector<Value::Member>;  // sent to the match server with session and edition

class MatchClient : public Object {
public:
    MatchClient(std::string command, Search search);
    ~MatchClient() override { cancel(); }
    Signal<const FightData&> matched;          // the fight takes place in the edition's arena
    Signal<const Value&> refused;              // the web server names no match server; "msg" may say why
    Signal<const std::string&> unreachable;    // no match server answered, after several attempts
    Signal<> lost;                             // the connection broke during the search
    Signal<const Value&> told;                 // all other messages of the match server
    bool seeking() const { return seeking_; }  // the match server has accepted the search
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
