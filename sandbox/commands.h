// What the sandbox answers to the game's commands. A new one is a function and a row, in a file of commands/,
// which are compiled together and have a namespace each:
//
//   static Value feed(const Call& call) {  // "/tamling/feed/1001002"
//       Value& player = call.player();
//       pay(player, "gold", 5);
//       change(player, "tamlings", call.word(0), [](Value& tamling) { tamling.remove("hurt"); });
//       return answer({{"spent", 5}}, message("PLAYER_TEAM", teamData(player)));
//   }
//   static const Commands commands{{"/tamling/feed", feed}};
//
// To refuse a command throw Refusal{"The bowl is empty."}, as pay() and change() do. The game shows the text,
// and all changes that the command has made are undone.
#pragma once
#include <optional>
#include <string>
#include <vector>
#include "sandbox/data/progress.h"
#include "sandbox/players.h"

namespace sandbox {

struct Call {
    std::string path;                // "/map/harvest/3/12/7"
    std::vector<std::string> words;  // what follows the command's own path: "3", "12", "7"
    Value form;  // what was posted, and the variables behind the "?"; plain text is its "body"

    Value& player() const;  // of the session; throws when that has ended
    std::string word(size_t i) const { return i < words.size() ? words[i] : ""; }
    int number(size_t i) const { return Value(word(i)).toInt(); }
};
struct Commands {
    Commands(std::initializer_list<std::pair<const char*, Value (*)(const Call&)>> rows);
};
// Some older commands are answered by one object instead of messages: {"success": true, "data": what the
// function returns}.
struct OlderCommands {
    OlderCommands(std::initializer_list<std::pair<const char*, Value (*)(const Call&)>> rows);
};

// An answer is a list of messages: first the RESULT, then others. Messages about quests and ranks that the
// player has reached by the command are added automatically.
template <class... News>
Value answer(std::vector<Value::Member> result = {}, const News&... news) {
    return Value::list({message("RESULT", Value::object(std::move(result))), news...});
}

std::optional<Value> obey(const std::string& path, Value form);  // none: there is no such command
std::string decode(std::string_view text);                       // "a%20b"

}  // namespace sandbox
