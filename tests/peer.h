// A small server on the loopback address, which says what its test wants.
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
    struct Line {  // a connection
        int fd;
        std::string read() const {
            char piece[65536];
            const ssize_t size = ::recv(fd, piece, sizeof piece, 0);
            return {piece, size_t(size > 0 ? size : 0)};
        }
        // Reads a web request with its body. Returns "" when the other side has hung up.
        std::string request() const {
            std::string all = read();
            const size_t head = all.find("\r\n\r\n"), length = all.find("Content-Length: ");
            if (head == all.npos || length > head) return all;
            const size_t whole = head + 4 + std::stoul(all.substr(length + 16));
            while (all.size() < whole) {
                const std::string more = read();
                if (more.empty()) break;
                all += more;
            }
            return all;
        }
        void write(std::string_view text) const { (void)!::send(fd, text.data(), text.size(), MSG_NOSIGNAL); }
        void end() const { ::shutdown(fd, SHUT_RDWR); }
        void pause(int milliseconds) const {
            std::this_thread::sleep_for(std::chrono::milliseconds(milliseconds));
        }
    };
    int port = 0;
    std::atomic<int> visits{0};

    explicit Peer(std::function<void(const Line&)> talk) : talk_(std::move(talk)) {
        fd_ = ::socket(AF_INET, SOCK_STREAM, 0);
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof address;
        (void)!::bind(fd_, reinterpret_cast<sockaddr*>(&address), size);
        ::getsockname(fd_, reinterpret_cast<sockaddr*>(&address), &size);
        port = ntohs(address.sin_port);
        ::listen(fd_, 64);
        main_ = std::thread([this] {
            while (true) {
                const int line = ::accept(fd_, nullptr, nullptr);
                if (line < 0) return;
                ++visits;
                lines_.push_back(line);
                guests_.emplace_back([this, line] {
                    talk_({line});
                    ::shutdown(line, SHUT_RDWR);
                });
            }
        });
    }
    ~Peer() {
        ::shutdown(fd_, SHUT_RDWR);
        main_.join();
        ::close(fd_);
        for (int line : lines_) ::shutdown(line, SHUT_RDWR);  // a thread may still be reading
        for (auto& guest : guests_) guest.join();
        for (int line : lines_) ::close(line);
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
