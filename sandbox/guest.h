// One connection to the sandbox, and the loop that serves all of them. It runs in one thread, so commands and
// fights can share the sandbox's memory, and after() and signals work as in the game.
#pragma once
#include <openssl/ssl.h>
#include <string>
#include "platform/motion/timer.h"

namespace sandbox {

using namespace platform;

class Guest : public Object {
public:
    explicit Guest(int fd, SSL_CTX* tls = nullptr);
    ~Guest() override;
    void say(std::string_view bytes);  // goes out at the end of the round, when all that has changed is saved
    void hangUp();                     // after that

protected:
    virtual void heard(std::string& said) = 0;  // removes from `said` what it has handled
    virtual void left() {}                      // the connection has ended, by either side

private:
    friend class Doors;
    void read();
    void write();
    void close();
    void closeUnlessBusy(int result);
    int fd_;
    SSL* tls_ = nullptr;
    std::string in_, out_;
    size_t written_ = 0;
    bool hangsUp_ = false;
};

class Doors {
public:
    // Guests come in by a free port of the loopback address, which it returns.
    static int open(Fn<Ref<Guest>(int fd)> welcome);
    static void lock(int port, bool locked);  // a locked port refuses connections
    // Returns at SIGTERM or SIGINT. In each round it calls save() before it sends the answers.
    static void serve(const Fn<void()>& save);
    // In a test the clock moves only by the seconds (a double) that come by the standard input. Each time the
    // answer is heldBack, once all that was due is done and has been sent.
    static inline bool clockByHand = false;
    static inline int heldBack = 0;  // answers that wait for a later time
    static void end();
};

}  // namespace sandbox
