// Commands to the web server: each has one outcome. Screens ask by ui/ask.h, which also locks and tells.
#pragma once
#include "tamlings/tamlings.h"

namespace tamlings {

struct Command {
    std::string path;
    Fn<void(const Value& data)> ok{};      // the answer, when it is a success
    Fn<void(const Value& data)> failed{};  // refused, and "msg" may say why; null: no answer
    Fn<void()> done{};                     // after every message of the answer
    std::string answer = "RESULT";         // the message that counts as the answer
    bool old = false;                      // answered by one object: {success, data, msg}
    HttpForm form{};                       // posted with it
    bool logged = false;                   // the whole answer goes into the log
};
void send(Object* owner, const Command& command);  // no answer reaches an owner that has gone

// Installs what sends them. Tests install their own; with none installed, every command fails.
void carryCommands(Fn<void(Object* owner, const Command&)> carrier);

}  // namespace tamlings
