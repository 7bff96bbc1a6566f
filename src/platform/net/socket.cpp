#include "platform/net/socket.h"
#include <fcntl.h>
#include <netdb.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>
#include <algorithm>
#include <cerrno>
#include <chrono>
#include <cstring>
#include <thread>
#include "platform/base/jobs.h"

namespace platform {

static std::vector<LineSocket*> sockets;
static double now() {
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

LineSocket::LineSocket() { sockets.push_back(this); }
LineSocket::~LineSocket() {
    close();
    std::erase(sockets, this);
}
// The addresses of a host. It has a thread of its own: a silent name server may take a minute, and meanwhile the
// background jobs must go on.
struct Lookup final : Job {
    const std::string host, port;
    const Weak<Object> owner;
    const Fn<void(std::vector<std::string>&)> deliver;
    std::vector<std::string> found{};
    Lookup(std::string host, int port, Object* owner, Fn<void(std::vector<std::string>&)> deliver)
        : host(std::move(host)), port(std::to_string(port)), owner(owner), deliver(std::move(deliver)) {}
    void work() override {
        addrinfo hint{}, *list = nullptr;
        hint.ai_socktype = SOCK_STREAM;
        if (getaddrinfo(host.c_str(), port.c_str(), &hint, &list) != 0) return;
        for (addrinfo* a = list; a; a = a->ai_next)
            found.emplace_back(reinterpret_cast<const char*>(a->ai_addr), a->ai_addrlen);
        freeaddrinfo(list);
    }
    void done() override {
        if (const Ref<Object> keep = owner.lock()) deliver(found);
    }
};
void LineSocket::open(std::string host, int port, float patience) {
    close();
    state_ = Looking;
    deadline_ = now() + double(patience);
    const auto found = [this, round = round_](std::vector<std::string>& addresses) {
        if (state_ != Looking || round != round_) return;
        addresses_ = std::move(addresses);
        connect(0);
    };
    std::thread([lookup = new Lookup(std::move(host), port, this, found)] {
        lookup->work();
        finishJob(lookup);
    }).detach();
}
// Tries the next address; the error is that of the one before.
void LineSocket::connect(int error) {
    while (!addresses_.empty()) {
        turnEnds_ = now() + (deadline_ - now()) / double(addresses_.size());
        const std::string address = addresses_.front();
        addresses_.erase(addresses_.begin());
        sockaddr_storage to{};
        std::memcpy(&to, address.data(), std::min(address.size(), sizeof to));
        if (fd_ >= 0) ::close(fd_);
        fd_ = ::socket(to.ss_family, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
        const auto set = [this](int level, int option, int value) {
            setsockopt(fd_, level, option, &value, sizeof value);
        };
        set(IPPROTO_TCP, TCP_NODELAY, 1);
        // A connection that broke without a word is noticed within half a minute, whoever had the last word.
        set(SOL_SOCKET, SO_KEEPALIVE, 1);
        set(IPPROTO_TCP, TCP_KEEPIDLE, 15);
        set(IPPROTO_TCP, TCP_KEEPINTVL, 5);
        set(IPPROTO_TCP, TCP_KEEPCNT, 3);
        set(IPPROTO_TCP, TCP_USER_TIMEOUT, 30000);
        state_ = Connecting;
        if (::connect(fd_, reinterpret_cast<sockaddr*>(&to), socklen_t(address.size())) == 0 ||
            errno == EINPROGRESS)
            return;
        error = errno;
    }
    fail(error ? std::strerror(error) : "there is no such host");
}
void LineSocket::close() {
    if (fd_ >= 0) ::close(fd_);
    fd_ = -1;
    state_ = Idle;
    ++round_;
    in_ = {};
    out_.clear();
    addresses_.clear();
}
void LineSocket::fail(const std::string& why) {
    close();
    failed.emit(why);
}
void LineSocket::send(std::string_view text) {
    if (state_ != Open) return;
    out_.append(text);
    out_ += "\r\n";
    write();  // at once: it may be closed before the next frame
}
void LineSocket::write() {
    if (out_.empty()) return;
    const ssize_t sent = ::send(fd_, out_.data(), out_.size(), MSG_NOSIGNAL);
    if (sent > 0) out_.erase(0, size_t(sent));  // read() finds out if the connection is broken
}
void LineSocket::read() {
    char buffer[16384];
    ssize_t got = 1;
    // What comes without an end must not hold the frame up: the rest is read in the next one.
    for (size_t all = 0; all < longest; all += size_t(got)) {
        got = ::recv(fd_, buffer, sizeof buffer, 0);
        if (got <= 0) break;
        in_.add({buffer, size_t(got)});
        const int round = round_;
        for (std::string text; in_.next(text);) {
            line.emit(text);
            if (round != round_) return;  // a listener has closed this socket, or opened it anew
        }
        if (in_.waiting() > longest) return fail("a line is too long");
    }
    if (got == 0) {
        close();
        closed.emit();
    } else if (got < 0 && errno != EAGAIN && errno != EINTR)
        fail(std::strerror(errno));
}
void LineSocket::poll() {
    if (state_ == Looking && now() > deadline_) return fail(std::strerror(ETIMEDOUT));
    if (state_ == Connecting) {
        pollfd connected{fd_, POLLOUT, 0};
        int error = now() > turnEnds_ ? ETIMEDOUT : 0;
        socklen_t size = sizeof error;
        if (::poll(&connected, 1, 0) > 0)
            getsockopt(fd_, SOL_SOCKET, SO_ERROR, &error, &size);
        else if (!error)
            return;
        if (error) return connect(error);
        state_ = Open;
        const int round = round_;
        opened.emit();
        if (round != round_) return;
    }
    if (state_ != Open) return;
    write();
    read();
}
void pollSockets() {
    const std::vector<Ref<LineSocket>> all(sockets.begin(), sockets.end());
    for (auto& socket : all) socket->poll();
}
bool awaitSockets(double seconds) {
    std::vector<pollfd> open;
    for (const LineSocket* s : sockets)
        if (s->fd_ >= 0)
            open.push_back({s->fd_, short(s->state_ == LineSocket::Connecting ? POLLOUT : POLLIN), 0});
    return !open.empty() && ::poll(open.data(), nfds_t(open.size()), int(seconds * 1000 + 0.5)) >= 0;
}

}  // namespace platform
