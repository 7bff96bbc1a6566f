// What the sandbox answers to the game's commands. A new one is a function and a row, in a file of commands/:
//   static Value heal(const Call&) {
//       memory().set("hurt", false);
//       return Value::list({result({{"spent_platinum", 2}}), message("PLAYER", memory()["PLAYER"])});
//   }
//   static const Commands commands{{"/player_flash/heal_platinum", heal}};
#pragma once
#include <optional>
#include <string>
#include <vector>
#include "platform/data/value.h"

namespace sandbox {

using platform::Value;

struct Call {
    std::string path;                // "/map/harvest/3/12/7"
    std::vector<std::string> words;  // what follows the command's own path: "3", "12", "7"
    Value form;  // what was posted, and the variables behind the "?"; plain text is its "body"
};
struct Commands {
    Commands(std::initializer_list<std::pair<const char*, Value (*)(const Call&)>> rows);
};

// Messages of an answer.
Value message(std::string_view type, Value data, bool success = true);
Value result(std::vector<Value::Member> data = {});
Value refusal(std::string_view why);

// All that the sandbox knows of its player. At first it is what data/player.json tells.
Value& memory();
void keepMemory(const std::string& path);  // and start from there the next time

std::optional<Value> answer(const std::string& path, Value form);  // none: there is no such command
std::string decode(std::string_view text);                         // "a%20b"

}  // namespace sandbox
