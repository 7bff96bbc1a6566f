/*
 * Keeps a table of named line servers and turns bytes into JSON commands and back. Servers enter
 * the table first; openLines then gives them the ports that address and lockLines use. Answers
 * pass from tell(), where a mood can spoil or delay them, to later(), which keeps them in order.
 */
#include "sandbox/lines.h"
#include <algorithm>
#include <map>
#include "platform/data/json.h"
#include "sandbox/moods.h"

namespace sandbox {

struct Line {
    Fn<Ref<Guest>(int)> welcome;
    int port = 0;
};
// Made at first use, since static LineServer objects in other files may add to it before this
// file's own statics exist.
static auto& lines() {
    static std::map<std::string, Line> all;
    return all;
}
LineServer::LineServer(const char* name, Fn<Ref<Guest>(int)> welcome) {
    lines()[name] = {std::move(welcome)};
}
Value openLines() {
    Value ports = Value::object();
    for (auto& [name, line] : lines()) {
        line.port = Doors::open(line.welcome);
        ports.set(name, line.port);
    }
    return ports;
}
std::string address(const std::string& name) { return "127.0.0.1:" + std::to_string(lines().at(name).port); }
void lockLines(const std::string& name, bool locked) {
    for (auto& [own, line] : lines())
        if (own.starts_with(name)) Doors::lock(line.port, locked);
}

void LineGuest::heard(std::string& said) {
    while (true) {
        const size_t end = said.find("\r\n");
        if (end == said.npos) return;
        const platform::Parsed command = platform::parseJson(std::string_view(said).substr(0, end));
        said.erase(0, end + 2);
        if (command) told(command.value);
    }
}

void LineGuest::tell(std::string name, std::vector<Value::Member> arguments) {
    arguments.insert(arguments.begin(), {"command", name});
    const Mood mood = takeMood(server_);
    if (mood.drop) return hangUp();
    std::string line =
        (mood.reply.empty() ? platform::toJson(Value::object(std::move(arguments))) : mood.reply) + "\r\n";
    if (mood.twice) line += line;
    size_t cut = line.size();
    if (mood.cut) {
        // A byte from 0xc0 up begins a UTF-8 letter of several bytes, and the cut falls right
        // after it. If 20 bytes have one at index 5, pieces of 6, 13 and 1 go out; without one, 19
        // and 1.
        const auto letter = std::find_if(line.begin(), line.end(), [](char c) { return uint8_t(c) >= 0xc0; });
        cut = std::min(size_t(letter - line.begin()) + 1, line.size() - 1);
    }
    later(mood.delay, line.substr(0, cut));
    if (cut < line.size() - 1) later(0.05, line.substr(cut, line.size() - 1 - cut));
    if (cut < line.size()) later(0.05, line.substr(line.size() - 1));
}
void LineGuest::later(double pause, std::string bytes) {
    // At time 10 a line with a pause of 2 sets free_ to 12; one without a pause at 10.5 then goes
    // out at 12.001, not at once.
    if (pause <= 0 && free_ <= gameTime()) return say(bytes);
    // No two lines share a time, so they stay in order.
    free_ = std::max(free_, gameTime()) + std::max(pause, 0.001);
    after(this, free_ - gameTime(), [this, bytes] { say(bytes); });
}

}  // namespace sandbox
