#include "core/remote/CommandHandler.h"
#include <algorithm>
#include "core/remote/guarded.h"
#include "platform/data/json.h"

namespace core {

CommandHandler::CommandHandler(std::string host, int port) : QFSocket(std::move(host), port) {
    socket_->line.add(this, [this](std::string_view line) { receive(line); });
}

void CommandHandler::send(const std::string& name, std::vector<Value::Member> arguments) {
    arguments.insert(arguments.begin(), {"command", name});
    Value command = Value::object(std::move(arguments));
    socket_->send(toJson(command));
    if (command.has("session")) command.set("session", "...");  // everybody can open the log
    Console::log3(Console::BUFFER_MESSAGES, "Sending command:", name, escapeHtml(toJson(command)));
}

void CommandHandler::listen(const std::string& name, Object* owner, Fn<void(const Value&)> listener) {
    listeners_[name].add(owner, guarded(owner, name, std::move(listener)));
}

void CommandHandler::receive(std::string_view line) {
    const Ref<CommandHandler> self(this);
    const Parsed parsed = parseJson(line);
    const Value& command = parsed.value;
    const std::string name = command["command"].toText();
    if (std::find(ignoreList.begin(), ignoreList.end(), name) == ignoreList.end()) {
        Console::log3(Console::BUFFER_MESSAGES, escapeHtml(name));
        Console::log3(Console::BUFFER_MESSAGES, escapeHtml(line));
    }
    if (!command.isObject()) return badCommandReceived.emit();
    if (const auto at = listeners_.find(name); at != listeners_.end()) at->second.emit(command);
    commandReceived.emit(command);
}

}  // namespace core
