// HTTP(S) and a line socket. Answers arrive on the main thread in the frame loop, and only while the owner
// lives.
#pragma once
#include <string>
#include <string_view>
#include "platform/base/object.h"

namespace platform {

struct HttpReply {
    int status = 0;
    std::string body, error;
    bool ok() const { return status >= 200 && status < 300; }
};
using HttpForm = std::vector<std::pair<std::string, std::string>>;
void httpGet(Object* owner, std::string url, Fn<void(HttpReply&)> done, float timeout = 20);
void httpPost(Object* owner, std::string url, HttpForm form, Fn<void(HttpReply&)> done, float timeout = 20);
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
