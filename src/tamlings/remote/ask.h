// Commands that records send by themselves.
#pragma once
#include "tamlings/tamlings.h"

namespace tamlings {

struct Command {
    std::string path;
    Fn<void(const Value& data)> ok{};  // the RESULT, when it is a success
    Fn<void()> failed{};               // refused, or no answer
    Fn<void()> done{};                 // after every message of the answer
};
void ask(Object* owner, const Command& command);  // no answer reaches an owner that has gone

// Who carries them: the command channel, or a test. Without one every command fails.
void carryCommands(Fn<void(Object* owner, const Command&)> carrier);

}  // namespace tamlings
