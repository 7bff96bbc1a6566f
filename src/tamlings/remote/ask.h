// Commands to the web server: each has one outcome. Screens have more comfort in ui/ask.h.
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
};
void ask(Object* owner, const Command& command);  // no answer reaches an owner that has gone

// Who carries them: the command channel, or a test. Without one every command fails.
void carryCommands(Fn<void(Object* owner, const Command&)> carrier);

}  // namespace tamlings
