#include "platform/net/net.h"
#include "platform/base/jobs.h"
#include <algorithm>
#include <atomic>
#include <cerrno>
#include <cstring>
#include <mutex>
#include <thread>
#include <curl/curl.h>
#include <fcntl.h>
#include <netdb.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

namespace platform {
namespace {

struct Request final : Job {
    Weak<Object> owner;
    Fn<void(HttpReply&)> f;
    HttpReply reply;
    HttpRequest ask;
    int id = 0;
    std::atomic<bool> cancelled{false};
    curl_slist* headers = nullptr;
    std::string pem;
    char error[CURL_ERROR_SIZE] = "";
    ~Request() override;
    void work() override {}
    void done() override {
        if (Ref<Object> keep = owner.lock(); keep && !cancelled) f(reply);
    }
};

struct Net {  // one thread, one multi handle, any number of transfers
    std::thread thread;
    std::mutex m;
    std::vector<Request*> fresh;
    CURLM* multi = nullptr;
    std::atomic<bool> quit{false};
    std::string pem;
    static size_t write(char* p, size_t s, size_t n, void* r) {
        auto* q = static_cast<Request*>(r);
        if (q->cancelled || q->reply.body.size() + s * n > q->ask.limit) return 0;
        q->reply.body.append(p, s * n);
        return s * n;
    }
    void start() {
        if (multi) return;
        curl_global_init(CURL_GLOBAL_DEFAULT);
        multi = curl_multi_init();
        thread = std::thread([this] { loop(); });
    }
    void begin(Request* r) {
        CURL* c = curl_easy_init();
        curl_easy_setopt(c, CURLOPT_URL, r->ask.url.c_str());
        curl_easy_setopt(c, CURLOPT_PRIVATE, r);
        curl_easy_setopt(c, CURLOPT_WRITEFUNCTION, write);
        curl_easy_setopt(c, CURLOPT_WRITEDATA, r);
        curl_easy_setopt(c, CURLOPT_ERRORBUFFER, r->error);
        curl_easy_setopt(c, CURLOPT_NOSIGNAL, 1L);
        curl_easy_setopt(c, CURLOPT_CONNECTTIMEOUT_MS, long(r->ask.connectTime * 1000));
        curl_easy_setopt(c, CURLOPT_LOW_SPEED_LIMIT, 1L);
        curl_easy_setopt(c, CURLOPT_LOW_SPEED_TIME, long(r->ask.stallTime + 0.999f));
        curl_easy_setopt(c, CURLOPT_PROTOCOLS_STR, "http,https");
        curl_easy_setopt(c, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
        curl_easy_setopt(c, CURLOPT_FOLLOWLOCATION, 1L);
        curl_easy_setopt(c, CURLOPT_ACCEPT_ENCODING, "");
        if (!r->ask.type.empty()) r->ask.headers.push_back({"Content-Type", r->ask.type});
        for (auto& [name, value] : r->ask.headers)
            r->headers = curl_slist_append(r->headers, (name + ": " + value).c_str());
        curl_easy_setopt(c, CURLOPT_HTTPHEADER, r->headers);
        if (r->ask.post) {
            curl_easy_setopt(c, CURLOPT_POSTFIELDSIZE, long(r->ask.body.size()));
            curl_easy_setopt(c, CURLOPT_POSTFIELDS, r->ask.body.c_str());
        }
        if (!r->pem.empty()) {
            curl_blob b{r->pem.data(), r->pem.size(), CURL_BLOB_NOCOPY};
            curl_easy_setopt(c, CURLOPT_CAINFO_BLOB, &b);
        }  // the system's folder of authorities stays in force
        curl_multi_add_handle(multi, c);
    }
    void loop() {
        while (!quit) {
            std::vector<Request*> todo;
            {
                std::lock_guard l(m);
                todo.swap(fresh);
            }
            for (auto* r : todo) begin(r);
            int running, left;
            curl_multi_perform(multi, &running);
            while (CURLMsg* msg = curl_multi_info_read(multi, &left))
                if (msg->msg == CURLMSG_DONE) {
                    CURL* c = msg->easy_handle;
                    Request* r;
                    long status = 0;
                    curl_easy_getinfo(c, CURLINFO_PRIVATE, &r);
                    curl_easy_getinfo(c, CURLINFO_RESPONSE_CODE, &status);
                    r->reply.status = int(status);
                    if (msg->data.result) {
                        r->reply.status = 0;
                        r->reply.error = *r->error ? r->error : curl_easy_strerror(msg->data.result);
                    }
                    curl_multi_remove_handle(multi, c);
                    curl_easy_cleanup(c);
                    curl_slist_free_all(r->headers);
                    finishJob(r);
                }
            curl_multi_poll(multi, nullptr, 0, 1000, nullptr);
        }
    }
    void add(Request* r) {
        start();
        r->pem = pem;
        {
            std::lock_guard l(m);
            fresh.push_back(r);
        }
        curl_multi_wakeup(multi);
    }
    ~Net() {
        if (multi) {
            quit = true;
            curl_multi_wakeup(multi);
            thread.join();
        }
    }
} net;

std::vector<LineSocket*> sockets;

}  // namespace

static std::string encode(const HttpForm& form) {
    std::string out;
    auto escape = [&](const std::string& s) {
        for (unsigned char c : s)
            if (std::isalnum(c) || (c && std::strchr("-_.~", c)))
                out += char(c);
            else {
                char b[4];
                std::snprintf(b, 4, "%%%02X", c);
                out += b;
            }
    };
    for (auto& [k, v] : form) {
        if (!out.empty()) out += '&';
        escape(k);
        out += '=';
        escape(v);
    }
    return out;
}
static std::vector<std::pair<int, Request*>> open;
int http(Object* owner, HttpRequest ask, Fn<void(HttpReply&)> f) {
    static int last = 0;
    auto* r = new Request;
    r->owner = owner;
    r->f = std::move(f);
    r->ask = std::move(ask);
    r->id = ++last;
    if (r->ask.post && r->ask.body.empty()) r->ask.body = encode(r->ask.form);
    open.push_back({r->id, r});
    net.add(r);
    return r->id;
}
void cancelHttp(int id) {
    for (auto& [i, r] : open)
        if (i == id) r->cancelled = true;
}
Request::~Request() {
    std::erase_if(open, [this](auto& o) { return o.second == this; });
}
void httpTrust(std::string pem) { net.pem += pem; }

// ---- line socket ---------------------------------------------------------------------------------

LineSocket::LineSocket() { sockets.push_back(this); }
LineSocket::~LineSocket() {
    if (fd_ >= 0) ::close(fd_);
    std::erase(sockets, this);
}
void LineSocket::open(std::string host, int port) {
    close();
    state_ = Looking;
    struct Found {
        sockaddr_storage a{};
        socklen_t n = 0;
    };
    inBackground(
        this,
        [host, port] {  // the name look-up may block
            Found f;
            addrinfo hint{}, *list = nullptr;
            hint.ai_socktype = SOCK_STREAM;
            if (!getaddrinfo(host.c_str(), std::to_string(port).c_str(), &hint, &list) && list) {
                std::memcpy(&f.a, list->ai_addr, list->ai_addrlen);
                f.n = list->ai_addrlen;
                freeaddrinfo(list);
            }
            return f;
        },
        [this](Found f) {
            if (state_ != Looking) return;
            if (f.n) {
                fd_ = ::socket(f.a.ss_family, SOCK_STREAM, 0);
                fcntl(fd_, F_SETFL, O_NONBLOCK);
            }
            if (fd_ < 0 || (::connect(fd_, reinterpret_cast<sockaddr*>(&f.a), f.n) && errno != EINPROGRESS)) {
                close();
                closed.emit();
                return;
            }
            state_ = Connecting;
        });
}
void LineSocket::close() {
    if (fd_ >= 0) ::close(fd_);
    fd_ = -1;
    state_ = Idle;
    in_.clear();
}
void LineSocket::send(std::string_view l) {
    out_.append(l);
    out_ += '\n';
}
void LineSocket::poll() {
    if (fd_ < 0) return;
    pollfd p{fd_, short(POLLIN | (state_ == Connecting || !out_.empty() ? POLLOUT : 0)), 0};
    if (::poll(&p, 1, 0) <= 0) return;
    bool dead = p.revents & (POLLERR | POLLNVAL);
    if (state_ == Connecting && p.revents & POLLOUT) {
        int err = 0;
        socklen_t n = sizeof err;
        getsockopt(fd_, SOL_SOCKET, SO_ERROR, &err, &n);
        if (err)
            dead = true;
        else {
            state_ = Open;
            opened.emit();
        }
    }
    if (state_ == Open && !out_.empty()) {
        ssize_t n = ::send(fd_, out_.data(), out_.size(), MSG_NOSIGNAL);
        if (n > 0)
            out_.erase(0, size_t(n));
        else if (n < 0 && errno != EAGAIN)
            dead = true;
    }
    if (p.revents & (POLLIN | POLLHUP)) {
        char buf[4096];
        ssize_t n = -1;
        while (fd_ >= 0 && (n = ::recv(fd_, buf, sizeof buf, 0)) > 0) in_.append(buf, size_t(n));
        if (n == 0 || (n < 0 && errno != EAGAIN)) dead = true;
        for (size_t e; (e = in_.find('\n')) != in_.npos;) {
            std::string l = in_.substr(0, e);
            in_.erase(0, e + 1);
            if (!l.empty() && l.back() == '\r') l.pop_back();
            line.emit(l);
        }
    }
    if (dead && fd_ >= 0) {
        close();
        closed.emit();
    }
}
void pollSockets() {
    if (sockets.empty()) return;
    std::vector<Ref<LineSocket>> now(sockets.begin(), sockets.end());
    for (auto& s : now) s->poll();
}

}  // namespace platform
