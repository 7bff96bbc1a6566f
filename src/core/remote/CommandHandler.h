// Speaks with a fight or match server in commands, one JSON object a line: {"command": "JOIN", "pid": 7}.
//   auto server = make<CommandHandler>(host, port);
//   server->opened.add(this, [this] { server->send("JOIN", {{"game_id", id}, {"pid", pid}}); });
//   server->listen("GAME_TURN_START", this, [this](const Value& command) { startTurn(command["pid"]); });
//   server->retryOnFailedConnect(3, 5);
//   server->tryConnect();
#pragma once
#include <map>
#include "core/remote/QFSocket.h"

namespace core {

class CommandHandler : public QFSocket {
public:
    CommandHandler(std::string host, int port);
    // Lost while not connected.
    void send(const std::string& name, std::vector<Value::Member> arguments = {});
    void listen(const std::string& name, Object* owner, Fn<void(const Value& command)> listener);
    Signal<const Value&> commandReceived;   // any, after those who listen for its name
    Signal<> badCommandReceived;            // a line that is no command
    std::vector<std::string> ignoreList{};  // names that come too often for the log

private:
    void receive(std::string_view line);
    std::map<std::string, Signal<const Value&>> listeners_;
};

}  // namespace core
