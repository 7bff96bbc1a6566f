/*
 * Listens for errors thrown in callbacks and posts each as JSON to one address, together with the
 * setup given at the start. start() stores both and hooks into the signal; report() builds the
 * body and counts towards the limit. Until an address is set, report() returns without counting.
 */
#include "tamlings/services/ErrorReports.h"
#include "core/console/Console.h"
#include "core/remote/guarded.h"
#include "platform/data/json.h"

namespace tamlings {

// A command's first two words. Those behind them may tell who is playing: "/training/name/1001002/Mira".
static std::string withoutArguments(const std::string& news) {
    // For "/training/name/1001002/Mira" the second slash is at 9 and the third at 14, so
    // "/training/name" is left. News without a leading slash, or with one word, stays whole.
    const size_t second = news.starts_with('/') ? news.find('/', 1) : news.npos;
    return second == news.npos ? news : news.substr(0, news.find('/', second + 1));
}

void ErrorReports::start(std::string url, Value setup) {
    if (!url_.empty()) return;
    url_ = std::move(url);
    setup_ = std::move(setup);
    core::callbackFailed.add(this, [this](const std::string& news, const std::string& error) {
        report(error, withoutArguments(news));
    });
}

// Not a command: those hold the session.
void ErrorReports::report(const std::string& error, const std::string& place) {
    // The count goes up before sending, so a lost report uses up one of the five as well.
    if (url_.empty() || reported_ == limit) return;
    ++reported_;
    Value report = setup_;
    report.set("error", error).set("place", place);
    http(this,
         {.url = url_, .post = true, .body = toJson(report), .type = "application/json", .wholeTime = 60},
         [](HttpReply& reply) {
             if (!reply.ok())
                 core::Console::logErrorTrace("An error report was lost: " + escapeHtml(reply.error));
         });
}

}  // namespace tamlings
