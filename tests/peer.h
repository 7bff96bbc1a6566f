// A small server on the loopback address for one test: it says what the test tells it to say.
#pragma once
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>
#include <atomic>
#include <functional>
#include <string>
#include <thread>
#include <vector>

class Peer {
public:
    struct Line {  // one connection
        int fd;
        std::string read() const {
            char b[65536];
            const ssize_t n = ::recv(fd, b, sizeof b, 0);
            return {b, size_t(n > 0 ? n : 0)};
        }
        std::string request()
            const {  // a web request with all of its body; empty when the other side has gone
            std::string all = read();
            const size_t head = all.find("\r\n\r\n"), length = all.find("Content-Length: ");
            if (head == all.npos || length > head) return all;
            const size_t whole = head + 4 + std::stoul(all.substr(length + 16));
            for (std::string more; all.size() < whole && !(more = read()).empty();) all += more;
            return all;
        }
        void write(std::string_view s) const { (void)!::send(fd, s.data(), s.size(), MSG_NOSIGNAL); }
        void end() const { ::shutdown(fd, SHUT_RDWR); }
        void pause(int ms) const { std::this_thread::sleep_for(std::chrono::milliseconds(ms)); }
    };
    int port = 0;
    std::atomic<int> visits{0};

    explicit Peer(std::function<void(const Line&)> talk) : talk_(std::move(talk)) {
        fd_ = ::socket(AF_INET, SOCK_STREAM, 0);
        sockaddr_in a{};
        a.sin_family = AF_INET;
        a.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t n = sizeof a;
        (void)!::bind(fd_, reinterpret_cast<sockaddr*>(&a), n);
        ::getsockname(fd_, reinterpret_cast<sockaddr*>(&a), &n);
        port = ntohs(a.sin_port);
        ::listen(fd_, 64);
        main_ = std::thread([this] {
            for (int c; (c = ::accept(fd_, nullptr, nullptr)) >= 0;) {
                ++visits;
                lines_.push_back(c);
                guests_.emplace_back([this, c] {
                    talk_({c});
                    ::shutdown(c, SHUT_RDWR);
                });
            }
        });
    }
    ~Peer() {
        ::shutdown(fd_, SHUT_RDWR);
        main_.join();
        ::close(fd_);
        for (int c : lines_) ::shutdown(c, SHUT_RDWR);  // a guest may still be reading
        for (auto& g : guests_) g.join();
        for (int c : lines_) ::close(c);
    }
    std::string url(std::string_view path = "/") const {
        return "http://127.0.0.1:" + std::to_string(port) + std::string(path);
    }

private:
    std::function<void(const Line&)> talk_;
    int fd_;
    std::thread main_;
    std::vector<std::thread> guests_;
    std::vector<int> lines_;
};
