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
void LineSocket::open(std::string host, int port, float patience) {
    close();
    state_ = Looking;
    until_ = now() + double(patience);
    inBackground(
        this,
        [host, port] {  // looking up a name may block
            std::vector<std::string> found;
            addrinfo hint{}, *list = nullptr;
            hint.ai_socktype = SOCK_STREAM;
            if (getaddrinfo(host.c_str(), std::to_string(port).c_str(), &hint, &list) == 0) {
                for (addrinfo* a = list; a; a = a->ai_next)
                    found.emplace_back(reinterpret_cast<const char*>(a->ai_addr), a->ai_addrlen);
                freeaddrinfo(list);
            }
            return found;
        },
        [this, round = round_](std::vector<std::string> found) {
            if (state_ != Looking || round != round_) return;
            addresses_ = std::move(found);
            if (addresses_.empty()) return fail("there is no such host");
            connect();
        });
}
void LineSocket::connect() {
    while (!addresses_.empty()) {
        const std::string a = addresses_.front();
        addresses_.erase(addresses_.begin());
        sockaddr_storage to{};
        std::memcpy(&to, a.data(), std::min(a.size(), sizeof to));
        if (fd_ >= 0) ::close(fd_);
        fd_ = ::socket(to.ss_family, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
        if (fd_ < 0) continue;
        const int yes = 1;
        setsockopt(fd_, IPPROTO_TCP, TCP_NODELAY, &yes, sizeof yes);
        state_ = Connecting;
        if (::connect(fd_, reinterpret_cast<sockaddr*>(&to), socklen_t(a.size())) == 0 ||
            errno == EINPROGRESS)
            return;
    }
    fail(std::strerror(errno));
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
void LineSocket::send(std::string_view l) {
    if (state_ != Open) return;
    out_.append(l);
    out_ += "\r\n";
}
void LineSocket::poll() {
    if (state_ == Idle) return;
    if (state_ != Open && now() > until_) return fail("nobody answers");
    if (fd_ < 0) return;
    pollfd p{fd_, short(POLLIN | (state_ == Connecting || !out_.empty() ? POLLOUT : 0)), 0};
    if (::poll(&p, 1, 0) <= 0) return;
    if (state_ == Connecting) {
        int error = 0;
        socklen_t n = sizeof error;
        getsockopt(fd_, SOL_SOCKET, SO_ERROR, &error, &n);
        if (error) {
            errno = error;
            return connect();  // its next address
        }
        if (!(p.revents & POLLOUT)) return;
        state_ = Open;
        const int round = round_;
        opened.emit();
        if (round != round_) return;
    }
    if (!out_.empty()) {
        const ssize_t n = ::send(fd_, out_.data(), out_.size(), MSG_NOSIGNAL);
        if (n < 0 && errno != EAGAIN) return fail(std::strerror(errno));
        out_.erase(0, size_t(std::max<ssize_t>(n, 0)));
    }
    char buffer[16384];
    ssize_t n;
    while ((n = ::recv(fd_, buffer, sizeof buffer, 0)) > 0) {
        in_.add({buffer, size_t(n)});
        const int round = round_;
        for (std::string l; in_.next(l);) {
            line.emit(l);
            if (round != round_) return;  // it was closed, or opened anew
        }
        if (in_.waiting() > longest) return fail("a line is too long");
    }
    if (n == 0) {
        close();
        closed.emit();
    } else if (errno != EAGAIN && errno != EINTR)
        fail(std::strerror(errno));
}
void pollSockets() {
    const std::vector<Ref<LineSocket>> all(sockets.begin(), sockets.end());
    for (auto& s : all) s->poll();
}
bool awaitSockets(double seconds) {
    std::vector<pollfd> open;
    for (const LineSocket* s : sockets)
        if (s->fd_ >= 0)
            open.push_back({s->fd_, short(s->state_ == LineSocket::Connecting ? POLLOUT : POLLIN), 0});
    return !open.empty() && ::poll(open.data(), nfds_t(open.size()), int(seconds * 1000 + 0.5)) >= 0;
}

}  // namespace platform
