// A TCP connection that speaks whole lines of text, each ended by CR LF.
#pragma once
#include <string>
#include <string_view>
#include <vector>
#include "platform/base/object.h"
#include "platform/net/lines.h"

namespace platform {

class LineSocket : public Object {
public:
    LineSocket();
    ~LineSocket() override;
    void open(std::string host, int port, float patience = 10);
    void send(std::string_view line);  // lost while it is not open
    void close();                      // says nothing
    bool isOpen() const { return state_ == Open; }

    Signal<> opened, closed;          // closed: by the other side
    Signal<std::string_view> failed;  // could not be opened, or broke; why
    Signal<std::string_view> line;
    static constexpr size_t longest = 4u << 20;  // a longer line breaks the connection

private:
    friend void pollSockets();
    friend bool awaitSockets(double);
    void poll();
    void connect(int error);
    void write();
    void read();
    void fail(const std::string& why);
    enum { Idle, Looking, Connecting, Open } state_ = Idle;
    int fd_ = -1;
    int round_ = 0;                       // a new number whenever it is closed or opened
    double deadline_ = 0, turnEnds_ = 0;  // to be connected; to try the next address
    LineBuffer in_;
    std::string out_;
    std::vector<std::string> addresses_;  // still to be tried, as the system writes them
};
void pollSockets();  // the frame loop calls it
// Waits until a socket has news, at most that long. False: none is in use.
bool awaitSockets(double seconds);

}  // namespace platform
