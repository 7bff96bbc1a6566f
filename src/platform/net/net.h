// HTTP(S) and a line socket. Answers arrive on the main thread in the frame loop, and only while the owner
// lives.
#pragma once
#include <string>
#include <string_view>
#include "platform/base/object.h"

namespace platform {

using HttpForm = std::vector<std::pair<std::string, std::string>>;
struct HttpRequest {
    std::string url;  // http or https only
    HttpForm headers;
    bool post = false;
    HttpForm form;                           // posted url-encoded, unless there is a body
    std::string body, type;                  // posted as it is, with this content type
    size_t limit = 64u << 20;                // a longer answer is a failure
    float connectTime = 10, stallTime = 30;  // seconds
};
struct HttpReply {
    int status = 0;
    std::string body, error;  // the error is for the log, and empty when all went well
    bool ok() const { return error.empty() && status >= 200 && status < 400; }
};
// No cookies, certificates always checked. The answer comes in a later frame, and only while the owner lives.
int http(Object* owner, HttpRequest request, Fn<void(HttpReply&)> done);
inline int httpGet(Object* owner, std::string url, Fn<void(HttpReply&)> done) {
    return http(owner, {std::move(url)}, std::move(done));
}
void cancelHttp(int request);
void httpTrust(std::string pem);  // one more certificate authority, besides the system's

class LineSocket : public Object {
public:
    LineSocket();
    ~LineSocket() override;
    void open(std::string host, int port);
    void send(std::string_view line);  // the newline is added; may be called before it is open
    void close();
    bool isOpen() const { return state_ == Open; }
    Signal<> opened, closed;  // closed also when it could not be opened
    Signal<std::string_view> line;

private:
    friend void pollSockets();
    void poll();
    enum { Idle, Looking, Connecting, Open } state_ = Idle;
    int fd_ = -1;
    std::string in_, out_;
};
void pollSockets();  // the frame loop calls it

}  // namespace platform
