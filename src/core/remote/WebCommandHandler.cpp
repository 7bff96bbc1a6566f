/*
 * Posts commands to the web server, hands the JSON replies to their callbacks and numbers the
 * commands so that the order of answers can be judged. send() builds the address and wraps the
 * answer in numbered(); when the reply comes, handle() reads it, looks for the end of the session,
 * then for faults, and calls onFail or onComplete. Base address, variables, session handler and
 * counters are static and shared by all senders, so init() has to come before the first command.
 * LastWord compares the counters to find answers that crossed on their way.
 */
#include "core/remote/WebCommandHandler.h"
#include <cmath>
#include "core/remote/guarded.h"
#include "platform/data/json.h"

namespace core {

static std::string base;
static std::vector<std::string> variables;
static Weak<Object> expiryOwner;
static Fn<void()> sessionExpired;
static Weak<Object> game;
static int64_t latest = 0, answered = 0;  // commands by their numbers; answered: while its answer is told

void WebCommandHandler::init(std::string baseURL, std::vector<std::string> appendVars) {
    base = std::move(baseURL);
    variables = std::move(appendVars);
    // guarded() turns an empty callback into an empty one, so this clears the handler.
    onSessionExpired(nullptr, nullptr);
}
void WebCommandHandler::onSessionExpired(Object* owner, Fn<void()> handler) {
    expiryOwner = owner;
    sessionExpired = guarded(owner, "session expired", std::move(handler));
}
void WebCommandHandler::answerTo(Object* object) { game = object; }
const std::string& WebCommandHandler::baseURL() { return base; }
int64_t WebCommandHandler::sent() { return latest; }
// Outside an answer, what is told counts as belonging to the command that will be sent next.
int64_t WebCommandHandler::answering() { return answered ? answered : latest + 1; }
Fn<void(HttpReply&)> WebCommandHandler::numbered(Fn<void(HttpReply&)> answer) {
    // The number is taken when the answer is wrapped, not when it arrives, so the wrapping must
    // happen at the moment of sending.
    return [answer = std::move(answer), number = ++latest](HttpReply& reply) {
        answered = number;
        answer(reply);
        answered = 0;
    };
}

void LastWord::tell() {
    // Further calls during the same answer change nothing; the first one has settled it.
    if (by_ == WebCommandHandler::answering()) return;
    // Must come before by_ and sent_ are overwritten, since overtaken() compares with their old
    // values.
    overtaken_ = overtaken();
    by_ = WebCommandHandler::answering();
    sent_ = WebCommandHandler::sent();
}
bool LastWord::overtaken() const {
    const int64_t by = WebCommandHandler::answering();
    // Told by answer 5 while 7 was the latest command: answers 6 and 7 were under way then and
    // give true, answer 8 gives false. During answer 5 itself the result kept by tell() holds.
    return by == by_ ? overtaken_ : by <= sent_;
}

void WebCommandHandler::sendCommand(Object* owner, std::string path, OldWebCommand command) {
    // Taken before the path is moved into the request.
    const std::string name = withoutSecrets(path);
    command.onComplete = guarded(owner, name, std::move(command.onComplete));
    command.onFail = guarded(owner, name, std::move(command.onFail));
    send({.path = std::move(path), .old = true, .how = std::move(command)});
}

std::string WebCommandHandler::withoutSecrets(const std::string& path) {
    static constexpr std::string_view Accounts = "/auth/";
    const std::string shown = path.substr(0, path.find('?'));
    if (!shown.starts_with(Accounts)) return shown;
    // "/auth/add_device/abc" becomes "/auth/add_device"; without a further slash the whole path
    // stays.
    return shown.substr(0, shown.find('/', Accounts.size()));
}

// For the log, which everybody can open.
static std::string shown(const std::string& path) {
    return "\"" + escapeHtml(WebCommandHandler::withoutSecrets(path)) + "\"";
}
static std::string shown(const std::string& path, const std::string& answer) {
    return path.starts_with("/auth/") ? std::to_string(answer.size()) + " bytes" : escapeHtml(answer);
}
static std::string withoutSession(const std::string& error) {
    // npos is the largest value, so min picks the earlier of the two marks, or the whole text if
    // neither is there.
    return escapeHtml(error.substr(0, std::min(error.find("&PHPSESSID"), error.find("?PHPSESSID"))));
}

void WebCommandHandler::send(Request request) {
    std::string url = base + request.path;
    if (request.https && url.starts_with("http:")) url.insert(4, "s");
    std::vector<std::string> query = variables;
    if (!request.old) query.push_back("cb=" + std::to_string(wallTime()));
    // The first variable gets "?" unless the address has one already: "/a" with "x=1" and "cb=5"
    // gives "/a?x=1&cb=5".
    for (const std::string& variable : query) url += (url.find('?') == url.npos ? "?" : "&") + variable;
    if (request.how.logURL) Console::log2(Console::STYLE_LIGHT_BLUE, "[WEB COMMAND] " + shown(request.path));

    HttpRequest posted{.url = url,
                       .headers = {{"X-Vantor-Platform", device().android() ? "android" : "ios"},
                                   {"X-Vantor-Client-Version", std::string(version())}},
                       .post = true,
                       .form = std::move(request.form),
                       .wholeTime = 60};
    // The program owns the request, not the sender: the reply may bring news for others, and a player's last
    // command must arrive also after they have left the game.
    const auto answer = [request = std::move(request), sent = gameTime(),
                         to = game ? game : Weak<Object>(&app())](HttpReply& reply) {
        // The receiver was fixed at sending: the game of that time, or the app if there was none.
        // A later answerTo() does not redirect replies under way.
        if (to) handle(request, sent, reply);
    };
    http(&app(), std::move(posted), numbered(answer));
}

static Value read(const std::string& path, const HttpReply& reply) {  // null if there is nothing to read
    if (!reply.ok()) {
        Console::logError("[WEB COMMAND] An IOError occurred when attempting web command " + shown(path) +
                          "\nIOError: " + withoutSession(reply.error));
        return {};
    }
    Parsed parsed = parseJson(reply.body);
    if (!parsed) Console::log("JSON Parse error!\nOriginal data received: " + shown(path, reply.body));
    return std::move(parsed.value);
}

static std::string faultOf(const OldWebCommand& asked, const Value& answer) {
    // An unreadable reply fails even where success is not required.
    if (answer.isNull() || (asked.requireSuccess && !answer["success"].toBool())) return " failed";
    const Value& data = answer["data"];
    std::string names;
    bool whole = true;
    for (const std::string& name : asked.expectData) {
        names += (names.empty() ? "" : ",") + name;
        // A member that is null counts as missing, but a reply without any data passes. The names
        // listed are all those expected, not just the missing ones.
        whole = whole && (data.isNull() || !data.at(name).isNull());
    }
    return whole ? "" : " did not return with expected data. [" + names + "]";
}

void WebCommandHandler::handle(const Request& request, double sent, const HttpReply& reply) {
    const Value answer = read(request.path, reply);
    if (request.how.logResponse)
        Console::log2(Console::STYLE_ORANGE,
                      "[WEB COMMAND] Response: " + shown(request.path, toJson(answer)));

    // Old replies carry data in the object itself; in the newer lists it is the third element of
    // the first message, as in [["RESULT", true, {...}]].
    const Value data = request.old ? answer["data"] : answer.at(0).at(2);
    if (data["force_reload"].toBool()) {
        Console::logError("[WEB COMMAND] Session Expired! Forcing Reload!");
        // Neither onComplete nor onFail is called then. Without a handler whose owner still lives,
        // the reply is treated like any other.
        if (expiryOwner && sessionExpired) return sessionExpired();
    }

    if (const std::string fault = faultOf(request.how, answer); !fault.empty()) {
        Console::logError("[WEB COMMAND] " + shown(request.path) + fault);
        if (request.how.onFail) request.how.onFail();
        return;
    }
    if (request.how.logURL)
        Console::log2(Console::STYLE_GREEN, "[WEB COMMAND] " + shown(request.path) + " successful (" +
                                                std::to_string(std::lround((gameTime() - sent) * 1000)) +
                                                "ms)");
    if (request.how.onComplete) request.how.onComplete(answer);
}

}  // namespace core
