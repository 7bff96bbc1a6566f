// A line connection to a fight or match server; it may take several attempts to open it.
#pragma once
#include "core/core.h"

namespace core {

class QFSocket : public Object {
public:
    QFSocket(std::string host, int port);
    const std::string host;
    const int port;

    // A failed attempt is followed by another one after that time, this many times (0: for ever). To be
    // called first.
    void retryOnFailedConnect(float retryDelay = 3, int maxAttempts = 0);
    void tryConnect();
    void close();  // and no further attempt; says nothing
    bool connected() const { return socket_->isOpen(); }

    Signal<> opened, closed;          // closed: by the server
    Signal<std::string_view> failed;  // after the last attempt, or when an open connection breaks; why

protected:
    const Ref<LineSocket> socket_ = make<LineSocket>();

private:
    void attemptFailed(std::string_view why);
    float retryDelay_ = 0;
    int retriesLeft_ = 0, retry_ = 0;
};

}  // namespace core
