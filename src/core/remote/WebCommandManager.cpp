#include "core/remote/WebCommandManager.h"
#include <algorithm>
#include <map>
#include "core/remote/WebCommandHandler.h"
#include "core/remote/guarded.h"
#include "platform/data/json.h"

namespace core {

static std::map<std::string, Signal<const WebCommandEvent&>, std::less<>> listeners;

void WebCommandManager::init(std::string baseURL, std::vector<std::string> appendVars) {
    WebCommandHandler::init(std::move(baseURL), std::move(appendVars));
}
void WebCommandManager::listen(std::string_view type, Object* owner,
                               Fn<void(const WebCommandEvent&)> listener) {
    listeners[std::string(type)].add(owner, guarded(owner, std::string(type), std::move(listener)));
}
void WebCommandManager::unlisten(std::string_view type, const Object* owner) {
    if (const auto at = listeners.find(type); at != listeners.end()) at->second.remove(owner);
}

static void bind(WebCommand& c, Object* owner, const std::string& news) {
    c.onResult = guarded(owner, news, std::move(c.onResult));
    c.onMessage = guarded(owner, news, std::move(c.onMessage));
    c.onComplete = guarded(owner, news, std::move(c.onComplete));
    c.onFail = guarded(owner, news, std::move(c.onFail));
}
void WebCommandManager::sendCommand(Object* owner, std::string path, WebCommand command) {
    bind(command, owner, WebCommandHandler::withoutSecrets(path));
    WebCommandHandler::send(
        {.path = std::move(path),
         .form = command.form,
         .https = command.https,
         .how = {.onComplete = [command](const Value& messages) { dispatch(messages, command, ""); },
                 .onFail = command.onFail,
                 .requireSuccess = false,
                 .logURL = command.logURL,
                 .logResponse = command.logResponse}});
}
void WebCommandManager::sendCommand(std::string path) { sendCommand(nullptr, std::move(path)); }

void WebCommandManager::processMessages(const Value& messages, Object* owner, WebCommand command) {
    if (messages.size() == 0) return;
    bind(command, owner, "messages");
    dispatch(messages, command, " (via processMessage function)");
}

// Whoever is answered twice has earned it once.
static Value withoutRepetition(const Value& messages) {
    const std::vector<Value>& all = messages.items();
    const auto half = all.begin() + std::ptrdiff_t(all.size() / 2);
    const auto isResult = [](const Value& message) { return message.at(0).text() == "RESULT"; };
    const bool repeated =
        std::equal(all.begin(), half, half, all.end()) && std::any_of(half, all.end(), isResult);
    return repeated ? Value::list({all.begin(), half}) : messages;
}

void WebCommandManager::dispatch(const Value& messages, const WebCommand& command, const char* source) {
    bool answered = !command.onResult;
    const Value all = withoutRepetition(messages);  // whatever the listeners do to the original
    for (const Value& m : all.items()) {
        if (m.at(0).isNull()) continue;
        WebCommandEvent event{m.at(0).toText(), m.at(1).toBool(), m.at(2)};
        if (event.data.isNull()) event.data = Value::object();
        if (command.onMessage) command.onMessage(event);
        if (event.type == "RESULT" && !std::exchange(answered, true)) {
            command.onResult(event);
            continue;
        }
        Console::log(std::string("Dispatching with type") + source + ": " + escapeHtml(event.type));
        if (const auto at = listeners.find(event.type); at != listeners.end()) at->second.emit(event);
    }
    if (command.onComplete) command.onComplete();
}

void WebCommandManager::logRemote(std::string type, const Value& report) {
    sendCommand(
        nullptr, "/api/logger",
        {.form = {{"data_json", toJson(report)}, {"type", std::move(type)}}, .https = true, .logURL = false});
}

}  // namespace core
