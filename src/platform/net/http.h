// Web requests, any number side by side. Answers come in a later frame, and only while their owner lives.
#pragma once
#include <string>
#include <string_view>
#include <utility>
#include <vector>
#include "platform/base/object.h"

namespace platform {

using HttpForm = std::vector<std::pair<std::string, std::string>>;
struct HttpRequest {
    std::string url;  // http or https only, also after a redirect
    HttpForm headers;
    bool post = false;
    HttpForm form;                           // posted url-encoded, unless there is a body
    std::string body, type;                  // posted as it is, with this content type
    size_t limit = 64u << 20;                // a longer answer is a failure
    float connectTime = 10, stallTime = 30;  // seconds to connect, and without a byte
    float wholeTime = 0;                     // seconds until the last byte; 0: no limit
    // The answer stays on the disk until the program ends, and the next request gets it from there.
    bool keep = false;
};
struct HttpReply {
    int status = 0;
    std::string body, error;  // the error is for the log, and empty when all went well
    bool ok() const { return error.empty(); }
    // Asking again will not help; 408 and 429 only mean that the server is busy.
    bool refused() const { return status >= 400 && status < 500 && status != 408 && status != 429; }
};

// Seconds to wait before a failed download is tried again: a few if the server could not be reached, half a
// minute and more if it refused.
double pauseBeforeNextTry(int failures, bool refused);

constexpr int connectionsToServer = 64;  // further requests wait until one of them is free

// No cookies; certificates are always checked. A server may send a request elsewhere, but never from https to
// http, and what is posted only within the same host. The request ends with its owner.
int http(Object* owner, HttpRequest request, Fn<void(HttpReply&)> done);
inline int httpGet(Object* owner, std::string url, Fn<void(HttpReply&)> done) {
    return http(owner, {std::move(url)}, std::move(done));
}
void cancelHttp(int request);
void forgetKept(const std::string& url);  // the answer was no good
struct HttpProgress {
    size_t got = 0, total = 0;  // total is 0 until the server has named it
};
HttpProgress httpProgress(int request);
// Copies what has arrived of the answer's body, from that byte on; returns how many bytes.
size_t httpRead(int request, size_t from, char* to, size_t room);
void httpTrust(const std::string& pem);  // one more certificate authority, besides the system's

// Free text as one piece of a path, or as a value in a query.
std::string encodeSegment(std::string_view text);

}  // namespace platform
