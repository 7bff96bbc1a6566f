/*
 * Turns commands into JSON for the socket and received lines back into commands. A received object
 * goes first to the listeners for its name and then to commandReceived; anything else ends at
 * badCommandReceived. The log gets copies without sessions, while the socket and the listeners get
 * the real values.
 */
#include "core/remote/CommandHandler.h"
#include <algorithm>
#include "core/remote/guarded.h"
#include "platform/data/json.h"

namespace core {

CommandHandler::CommandHandler(std::string host, int port) : QFSocket(std::move(host), port) {
    Console::log3(Console::BUFFER_MESSAGES, "Enabling json encode/decode");
    socket_->line.add(this, [this](std::string_view line) { receive(line); });
}

// For the log, which everybody can open: sessions are left out, however deep they lie.
static Value withoutSessions(const Value& value) {
    // {"user": {"session": "abc", "id": 7}} becomes {"user": {"session": "...", "id": 7}}; the
    // argument itself stays unchanged.
    if (value.isObject()) {
        std::vector<Value::Member> shown;  // set() would look through all names before each
        for (const Value::Member& member : value.members())
            shown.emplace_back(member.name,
                               member.name == "session" ? Value("...") : withoutSessions(member.value));
        return Value::object(std::move(shown));
    }
    if (value.items().empty()) return value;
    Value shown = Value::list();
    for (const Value& item : value.items()) shown.add(withoutSessions(item));
    return shown;
}
static std::string shown(const Value& command) { return escapeHtml(toJson(withoutSessions(command))); }

void CommandHandler::send(const std::string& name, std::vector<Value::Member> arguments) {
    // The name becomes the first member: "move" with x = 3 is sent as {"command":"move","x":3}.
    arguments.insert(arguments.begin(), {"command", name});
    const Value command = Value::object(std::move(arguments));
    socket_->send(toJson(command));
    Console::log3(Console::BUFFER_MESSAGES, "Sending command:", name, shown(command));
}

void CommandHandler::listen(const std::string& name, Object* owner, Fn<void(const Value&)> listener) {
    listeners_[name].add(owner, guarded(owner, name, std::move(listener)));
}

void CommandHandler::receive(std::string_view line) {
    // A listener may let go of the last other reference to this handler, whose members are still
    // needed for the emits below.
    const Ref<CommandHandler> self(this);
    const Parsed parsed = parseJson(line);
    const Value& command = parsed.value;
    const std::string name = command["command"].toText();
    if (std::find(ignoreList.begin(), ignoreList.end(), name) == ignoreList.end()) {
        Console::log3(Console::BUFFER_MESSAGES, escapeHtml(name));
        Console::log3(
            Console::BUFFER_MESSAGES,
            command.isObject() ? shown(command) : std::to_string(line.size()) + " bytes that are no command");
    }
    if (!command.isObject()) return badCommandReceived.emit();
    // Looked up with find(), since [] would add an empty entry for each unknown name that arrives.
    if (const auto at = listeners_.find(name); at != listeners_.end()) at->second.emit(command);
    commandReceived.emit(command);
}

}  // namespace core
