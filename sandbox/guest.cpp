/*
 * Serves all connections in one loop: each round moves the clock, reads guests, lets new ones in,
 * runs timers, saves, and then sends what was said. say() only gathers bytes in out_, so an answer
 * leaves after save() has run. open, lock and serve share the list of doors, whose order matches
 * the first entries given to poll. An fd_ below 0 marks an ended connection, which serve tells by
 * left() and then drops.
 */
#include "sandbox/guest.h"
#include <linux/inet_diag.h>
#include <linux/netlink.h>
#include <linux/sock_diag.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <openssl/err.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>
#include <algorithm>
#include <chrono>
#include <csignal>
#include <stdexcept>

namespace sandbox {

Guest::Guest(int fd, SSL_CTX* tls) : fd_(fd) {
    const int yes = 1;
    setsockopt(fd, IPPROTO_TCP, TCP_NODELAY, &yes, sizeof yes);
    if (!tls) return;
    tls_ = SSL_new(tls);
    SSL_set_fd(tls_, fd);
    SSL_set_accept_state(tls_);
}
Guest::~Guest() { close(); }
void Guest::hangUp() { hangsUp_ = true; }
// Can run twice, since SSL_free ignores null and fd_ turns to -1. SSL_set_fd leaves the socket to
// its owner, so it is closed here, apart from the TLS state.
void Guest::close() {
    SSL_free(tls_);
    tls_ = nullptr;
    if (fd_ >= 0) ::close(fd_);
    fd_ = -1;
}

// Called when a read or write has moved no bytes: either the connection is busy, or it has ended.
void Guest::closeUnlessBusy(int result) {
    // SSL_get_error also looks at the thread's error queue, so read and write clear it before each
    // call; an old error of another guest could otherwise end this one.
    const int error = tls_ ? SSL_get_error(tls_, result) : 0;
    const bool busy = tls_ ? error == SSL_ERROR_WANT_READ || error == SSL_ERROR_WANT_WRITE
                           : result < 0 && (errno == EAGAIN || errno == EINTR);
    if (!busy) close();
}
void Guest::say(std::string_view bytes) { out_ += bytes; }
void Guest::write() {
    while (fd_ >= 0 && written_ < out_.size()) {
        const char* from = out_.data() + written_;
        const size_t size = std::min<size_t>(out_.size() - written_, 1 << 20);
        ERR_clear_error();
        const int sent = tls_ ? SSL_write(tls_, from, int(size)) : int(::write(fd_, from, size));
        if (sent <= 0) {
            // When the socket is full, written_ keeps the place. As out_ is not empty, serve polls
            // for POLLOUT and a later round goes on from there.
            closeUnlessBusy(sent);
            return;
        }
        written_ += size_t(sent);
    }
    out_.clear();
    written_ = 0;
    if (hangsUp_) close();
}
void Guest::read() {
    char piece[65536];
    while (fd_ >= 0 && !hangsUp_) {
        ERR_clear_error();
        const int got = tls_ ? SSL_read(tls_, piece, sizeof piece) : int(::read(fd_, piece, sizeof piece));
        if (got <= 0) {
            closeUnlessBusy(got);
            return;
        }
        in_.append(piece, size_t(got));
        heard(in_);
        if (in_.size() > 1 << 20) hangUp();  // no command is that long
    }
}

// ---- doors ---------------------------------------------------------------------------------------

struct Door {
    int fd, port;
    bool locked;
    Fn<Ref<Guest>(int)> welcome;
};
static std::vector<Door> doors;

// Port 0 means any free port. A locked door keeps its port, but refuses connections.
static Door doorAt(int port, bool locked) {
    const int fd = ::socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
    const int yes = 1;
    setsockopt(fd, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    sockaddr_in at{};
    at.sin_family = AF_INET;
    at.sin_port = htons(uint16_t(port));
    at.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof at;
    auto* address = reinterpret_cast<sockaddr*>(&at);
    // A locked door is bound without listening: the port stays taken and the kernel refuses
    // whoever connects. getsockname then reads the real port, since for port 0 the kernel chooses
    // one.
    if (::bind(fd, address, size) || (!locked && ::listen(fd, 64)) || ::getsockname(fd, address, &size))
        throw std::runtime_error("no port can be opened");
    return {fd, ntohs(at.sin_port), locked, {}};
}
// Other users of this machine can connect, but must be refused, since a guest can read and change all
// players. The kernel knows which user owns the other end.
static bool isOurs(int fd) {
    sockaddr_in here{}, there{};
    socklen_t size = sizeof here;
    ::getsockname(fd, reinterpret_cast<sockaddr*>(&here), &size);
    ::getpeername(fd, reinterpret_cast<sockaddr*>(&there), &size);
    // The ends are named as the other side sees them, its own port first, so the kernel looks up
    // the client's socket and not the one accepted here.
    const inet_diag_sockid ends{there.sin_port,
                                here.sin_port,
                                {there.sin_addr.s_addr},
                                {here.sin_addr.s_addr},
                                0,
                                {INET_DIAG_NOCOOKIE, INET_DIAG_NOCOOKIE}};
    const struct {
        nlmsghdr head;
        inet_diag_req_v2 whose;
    } question{{sizeof question, SOCK_DIAG_BY_FAMILY, NLM_F_REQUEST, 0, 0},
               {AF_INET, IPPROTO_TCP, 0, 0, ~0u, ends}};
    struct {
        nlmsghdr head;
        inet_diag_msg socket;
        char more[1024];
    } answer{};
    static const int kernel = ::socket(AF_NETLINK, SOCK_DGRAM | SOCK_CLOEXEC, NETLINK_SOCK_DIAG);
    ::send(kernel, &question, sizeof question, 0);
    ::recv(kernel, &answer, sizeof answer, MSG_DONTWAIT);
    const bool known = answer.head.nlmsg_type == SOCK_DIAG_BY_FAMILY;
    const uid_t whose = known ? answer.socket.idiag_uid : 0;
    return whose == 0 || whose == ::getuid();
}
int Doors::open(Fn<Ref<Guest>(int)> welcome) {
    doors.push_back(doorAt(0, false));
    doors.back().welcome = std::move(welcome);
    return doors.back().port;
}
void Doors::lock(int port, bool locked) {
    for (Door& door : doors) {
        if (door.port != port || door.locked == locked) continue;
        ::close(door.fd);
        // Only the socket is replaced, so the port and welcome stay as they were, and so does the
        // door's place in the list.
        door.fd = doorAt(port, locked).fd;
        door.locked = locked;
    }
}

static volatile std::sig_atomic_t ending = 0;
void Doors::end() { ending = 1; }

// Reads how much time passes from the test. The test gets its answer when nothing is left to do.
static bool toAnswer = false;
static double passedByHand(bool told, bool quiet) {
    // The answer waits for a round in which poll found nothing. If the write fails, toAnswer stays
    // true and a later quiet round tries again.
    if (toAnswer && quiet) toAnswer = ::write(1, &Doors::heldBack, sizeof Doors::heldBack) < 0;
    double seconds = 0;
    // One message is a whole double: 2.5 moves the clock by 2.5 seconds and leaves an answer owed.
    // At the end of the input fewer bytes come, and the loop stops after this round.
    if (told) toAnswer = ::read(0, &seconds, sizeof seconds) == sizeof seconds;
    if (told && !toAnswer) Doors::end();  // the test has ended
    return seconds;
}

void Doors::serve(const Fn<void()>& save) {
    using clock = std::chrono::steady_clock;
    // Writing to a connection that the other side has closed then returns an error, which
    // closeUnlessBusy handles, instead of ending the process.
    std::signal(SIGPIPE, SIG_IGN);
    for (const int signal : {SIGTERM, SIGINT}) std::signal(signal, [](int) { ending = 1; });
    std::vector<Ref<Guest>> guests;
    std::vector<pollfd> waiting;
    for (auto last = clock::now(); !ending;) {
        waiting.clear();
        for (const Door& door : doors) waiting.push_back({door.locked ? -1 : door.fd, POLLIN, 0});
        for (const auto& guest : guests)
            waiting.push_back({guest->fd_, short(POLLIN | (guest->out_.empty() ? 0 : POLLOUT)), 0});
        if (clockByHand) waiting.push_back({0, POLLIN, 0});
        // Without any event a round still comes after 5 ms, for the timers. While a test waits for
        // its answer, poll does not pause.
        const bool quiet = ::poll(waiting.data(), waiting.size(), toAnswer ? 0 : 5) == 0;
        const auto now = clock::now();
        const double passed = std::chrono::duration<double>(now - last).count();
        last = now;
        moveClock(clockByHand ? passedByHand(waiting.back().revents, quiet) : passed);

        // Guests are read before new ones are added, while their indices still match the entries
        // of waiting.
        for (size_t i = 0; i < guests.size(); ++i)
            if (waiting[doors.size() + i].revents) guests[i]->read();
        for (size_t i = 0; i < doors.size(); ++i) {
            if (!(waiting[i].revents & POLLIN)) continue;
            while (true) {
                const int fd = ::accept4(doors[i].fd, nullptr, nullptr, SOCK_NONBLOCK | SOCK_CLOEXEC);
                if (fd < 0) break;
                if (isOurs(fd))
                    guests.push_back(doors[i].welcome(fd));
                else
                    ::close(fd);
            }
        }
        stepTimers();
        save();
        for (const auto& guest : guests) guest->write();
        for (const auto& guest : std::vector(guests))
            if (guest->fd_ < 0) guest->left();
        std::erase_if(guests, [](const auto& guest) { return guest->fd_ < 0; });
    }
    save();
}

}  // namespace sandbox
