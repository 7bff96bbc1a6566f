// Whoever is connected to the sandbox, and the loop that serves them all. It is one thread: commands and
// fights share what the sandbox remembers, and after() and signals work as in the game.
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
    virtual void heard(std::string& said) = 0;  // takes away what it has understood
    virtual void left() {}                      // the connection has ended, whoever ended it

private:
    friend class Doors;
    void read();
    void write();
    void close();
    bool again(int result);  // nothing more for now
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
    static void lock(int port, bool locked);  // who knocks at a locked one is refused
    // Until the program is asked to end (SIGTERM, SIGINT). Each round ends with save, before anybody hears an
    // answer.
    static void serve(const Fn<void()>& save);
    // In a test the clock stands still, but for the seconds (a double) that come by the standard input. Each
    // time the answer is heldBack, as soon as all is done and everybody has heard of it.
    static inline bool clockByHand = false;
    static inline int heldBack = 0;  // answers that wait for a later time
    static void end();
};

}  // namespace sandbox
