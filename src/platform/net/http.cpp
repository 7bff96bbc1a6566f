#include "platform/net/http.h"
#include <curl/curl.h>
#include <algorithm>
#include <atomic>
#include <cctype>
#include <cstring>
#include <mutex>
#include <thread>
#include "platform/base/jobs.h"

namespace platform {
namespace {

struct Request final : Job {
    int id = 0;
    Weak<Object> owner;
    Fn<void(HttpReply&)> f;
    HttpRequest ask;
    HttpReply reply;
    std::mutex m;  // over the body, while it arrives
    std::string pem;
    std::atomic<bool> cancelled{false};
    std::atomic<size_t> got{0}, total{0};
    curl_slist* headers = nullptr;
    char error[CURL_ERROR_SIZE] = "";
    ~Request() override;
    void work() override {}
    void done() override {
        if (Ref<Object> keep = owner.lock(); keep && !cancelled) f(reply);
    }
};
std::vector<Request*>& open =
    *new std::vector<Request*>;  // on the main thread; jobs outlive it at the program's end
Request::~Request() { std::erase(open, this); }

struct Net {  // one thread, one multi handle, any number of transfers
    std::thread thread;
    std::mutex m;
    std::vector<Request*> fresh;
    CURLM* multi = nullptr;
    std::atomic<bool> quit{false};
    std::string pem;

    static size_t write(char* p, size_t s, size_t n, void* to) {
        auto* r = static_cast<Request*>(to);
        if (r->reply.body.size() + s * n > r->ask.limit) {
            std::snprintf(r->error, sizeof r->error, "the answer is too long");
            return 0;
        }
        std::lock_guard l(r->m);
        r->reply.body.append(p, s * n);
        return s * n;
    }
    static int progress(void* of, curl_off_t total, curl_off_t got, curl_off_t, curl_off_t) {
        auto* r = static_cast<Request*>(of);
        r->got = size_t(got);
        r->total = size_t(total);
        return r->cancelled;
    }
    Net() { curl_global_init(CURL_GLOBAL_DEFAULT); }  // what it starts ends after the thread that uses it
    void start() {
        if (multi) return;
        multi = curl_multi_init();
        thread = std::thread([this] { loop(); });
    }
    void begin(Request* r) {
        CURL* c = curl_easy_init();
        auto set = [c](CURLoption o, auto v) { curl_easy_setopt(c, o, v); };
        set(CURLOPT_URL, r->ask.url.c_str());
        set(CURLOPT_PRIVATE, r);
        set(CURLOPT_WRITEFUNCTION, write);
        set(CURLOPT_WRITEDATA, r);
        set(CURLOPT_XFERINFOFUNCTION, progress);
        set(CURLOPT_XFERINFODATA, r);
        set(CURLOPT_NOPROGRESS, 0L);
        set(CURLOPT_ERRORBUFFER, r->error);
        set(CURLOPT_NOSIGNAL, 1L);
        set(CURLOPT_PROTOCOLS_STR, "http,https");
        set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
        set(CURLOPT_FOLLOWLOCATION, 1L);
        set(CURLOPT_MAXREDIRS, 10L);
        set(CURLOPT_ACCEPT_ENCODING, "");
        set(CURLOPT_CONNECTTIMEOUT_MS, long(r->ask.connectTime * 1000));
        set(CURLOPT_LOW_SPEED_LIMIT, 1L);
        set(CURLOPT_LOW_SPEED_TIME, long(r->ask.stallTime + 0.999f));
        if (!r->ask.type.empty()) r->ask.headers.push_back({"Content-Type", r->ask.type});
        r->headers =
            curl_slist_append(nullptr, "Expect:");  // else a longer post waits a second for leave to go on
        for (auto& [name, value] : r->ask.headers)
            r->headers = curl_slist_append(r->headers, (name + ": " + value).c_str());
        set(CURLOPT_HTTPHEADER, r->headers);
        if (r->ask.post) {
            set(CURLOPT_POSTFIELDSIZE, long(r->ask.body.size()));
            set(CURLOPT_POSTFIELDS, r->ask.body.c_str());
        }
        if (!r->pem.empty()) {  // the system's folder of authorities stays in force
            curl_blob b{r->pem.data(), r->pem.size(), CURL_BLOB_NOCOPY};
            curl_easy_setopt(c, CURLOPT_CAINFO_BLOB, &b);
        }
        curl_multi_add_handle(multi, c);
    }
    void end(CURL* c, CURLcode result) {
        Request* r;
        long status = 0;
        curl_easy_getinfo(c, CURLINFO_PRIVATE, &r);
        curl_easy_getinfo(c, CURLINFO_RESPONSE_CODE, &status);
        r->reply.status = int(status);
        if (result != CURLE_OK) {
            r->reply.status = 0;
            r->reply.error = *r->error ? r->error : curl_easy_strerror(result);
        }
        curl_multi_remove_handle(multi, c);
        curl_easy_cleanup(c);
        curl_slist_free_all(r->headers);
        finishJob(r);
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
                if (msg->msg == CURLMSG_DONE) end(msg->easy_handle, msg->data.result);
            curl_multi_poll(multi, nullptr, 0, 500, nullptr);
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
        quit = true;
        if (multi) {
            curl_multi_wakeup(multi);
            thread.join();
            curl_multi_cleanup(multi);
        }
        curl_global_cleanup();
    }
};
Net& net() {
    static Net one;  // made later than the jobs to which it hands over, so it ends before them
    return one;
}

std::string percent(std::string_view s, std::string_view plain) {
    std::string out;
    for (unsigned char c : s)
        if (std::isalnum(c) || (c && plain.find(char(c)) != plain.npos))
            out += char(c);
        else {
            char b[4];
            std::snprintf(b, sizeof b, "%%%02X", c);
            out += b;
        }
    return out;
}

}  // namespace

std::string encodeSegment(std::string_view text) { return percent(text, "-_.~"); }

int http(Object* owner, HttpRequest ask, Fn<void(HttpReply&)> f) {
    static int last = 0;
    auto* r = new Request;
    r->id = ++last;
    r->owner = owner;
    r->f = std::move(f);
    r->ask = std::move(ask);
    open.push_back(r);
    const bool split = r->ask.url.find_first_of("\r\n") != std::string::npos ||
                       std::any_of(r->ask.headers.begin(), r->ask.headers.end(), [](auto& h) {
                           return (h.first + h.second).find_first_of("\r\n") != std::string::npos;
                       });
    if (split || !(r->ask.url.starts_with("http://") || r->ask.url.starts_with("https://"))) {
        r->reply.error = "the address is not allowed";
        finishJob(r);
        return r->id;
    }
    r->ask.url = percent(r->ask.url, "-_.~:/?#[]@!$&'()*+,;=%");
    if (r->ask.post && r->ask.body.empty())
        for (auto& [k, v] : r->ask.form)
            r->ask.body += (r->ask.body.empty() ? "" : "&") + encodeSegment(k) + "=" + encodeSegment(v);
    net().add(r);
    return r->id;
}
void cancelHttp(int id) {
    for (auto* r : open)
        if (r->id == id) r->cancelled = true;
}
void sweepHttp() {
    for (auto* r : open)
        if (!r->owner) r->cancelled = true;
}
HttpProgress httpProgress(int id) {
    for (auto* r : open)
        if (r->id == id) return {r->got, r->total};
    return {};
}
size_t httpRead(int id, size_t from, char* to, size_t room) {
    for (auto* r : open)
        if (r->id == id) {
            std::lock_guard l(r->m);
            return from < r->reply.body.size() ? r->reply.body.copy(to, room, from) : 0;
        }
    return 0;
}
void httpTrust(std::string pem) { net().pem += pem; }

}  // namespace platform
