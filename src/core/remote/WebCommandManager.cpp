/*
 * Sends commands whose replies are lists of messages, and spreads those messages among the sender
 * and the listeners. sendCommand() binds the callbacks to their owner and passes the request to
 * WebCommandHandler, whose onComplete leads into dispatch(); processMessages() enters dispatch()
 * directly with messages that came another way. The listeners are one static table by message
 * type, shared by all commands.
 */
#include "core/remote/WebCommandManager.h"
#include <algorithm>
#include <map>
#include "core/remote/WebCommandHandler.h"
#include "core/remote/guarded.h"
#include "platform/data/json.h"

namespace core {

// The transparent comparison lets find() take a string_view without building a string.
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

// Callbacks that are not set stay empty, which dispatch() relies on. drops returns a value and is
// not wrapped, so it is asked even when the owner has gone. With a null owner the wrapped
// callbacks do not run.
static void bind(WebCommand& command, Object* owner, const std::string& news) {
    command.onResult = guarded(owner, news, std::move(command.onResult));
    command.onMessage = guarded(owner, news, std::move(command.onMessage));
    command.onComplete = guarded(owner, news, std::move(command.onComplete));
    command.onFail = guarded(owner, news, std::move(command.onFail));
}
void WebCommandManager::sendCommand(Object* owner, std::string path, WebCommand command) {
    bind(command, owner, WebCommandHandler::withoutSecrets(path));
    // The callback holds its own copy of the command, as the answer comes long after this call.
    // Success is not required here because a refusal must reach onResult too.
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

// An answer that came twice in one reply counts once: it may bring rewards.
static Value withoutRepetition(const Value& messages) {
    const std::vector<Value>& all = messages.items();
    const auto half = all.begin() + std::ptrdiff_t(all.size() / 2);
    const auto isResult = [](const Value& message) { return message.at(0).text() == "RESULT"; };
    // [A, RESULT, A, RESULT] is cut to [A, RESULT]. An odd count gives halves of unequal length,
    // which are not equal, and a repetition without a RESULT is left as it is.
    const bool repeated =
        std::equal(all.begin(), half, half, all.end()) && std::any_of(half, all.end(), isResult);
    return repeated ? Value::list({all.begin(), half}) : messages;
}

void WebCommandManager::dispatch(const Value& messages, const WebCommand& command, const char* source) {
    // Without onResult the RESULT counts as taken already and goes to the listeners like other
    // messages.
    bool answered = !command.onResult;
    const Value all = withoutRepetition(messages);  // a copy, which the listeners cannot change
    for (const Value& message : all.items()) {
        if (message.at(0).isNull()) continue;
        WebCommandEvent event{message.at(0).toText(), message.at(1).toBool(), message.at(2)};
        if (event.data.isNull()) event.data = Value::object();
        // Comes first, so a dropped RESULT reaches neither callback and leaves the place of the
        // answer open for a later one.
        if (command.drops && command.drops(event)) continue;
        if (command.onMessage) command.onMessage(event);
        // The first RESULT goes to the sender alone; a further one goes to those who listen for
        // "RESULT".
        if (event.type == "RESULT" && !answered) {
            answered = true;
            command.onResult(event);
            continue;
        }
        Console::log(std::string("Dispatching with type") + source + ": " + escapeHtml(event.type));
        // Looked up anew for each message, so a listener added while one message is handled hears
        // the next.
        if (const auto at = listeners.find(event.type); at != listeners.end()) at->second.emit(event);
    }
    // Also called when the list held no RESULT.
    if (command.onComplete) command.onComplete();
}

void WebCommandManager::logRemote(std::string type, const Value& report) {
    sendCommand(
        nullptr, "/api/logger",
        {.form = {{"data_json", toJson(report)}, {"type", std::move(type)}}, .https = true, .logURL = false});
}

}  // namespace core
