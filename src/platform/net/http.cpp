#include "platform/net/http.h"
#include <curl/curl.h>
#include <strings.h>
#include <algorithm>
#include <atomic>
#include <chrono>
#include <cstdlib>
#include <mutex>
#include <thread>
#include "platform/base/bound.h"
#include "platform/base/jobs.h"
#include "platform/data/file.h"

namespace platform {
namespace {

struct Request final : Job, Bound {
    const int id;
    const Fn<void(HttpReply&)> f;
    HttpRequest ask;
    std::atomic<bool> cancelled{false};
    std::atomic<size_t> got{0}, total{0};
    std::mutex m;  // over the body, while it arrives
    HttpReply reply;
    // The network's own.
    std::string authorities;
    curl_slist* headers = nullptr;
    CURL* transfer = nullptr;
    size_t sent = 0;  // of the body
    long moved = 0;   // times that a server has sent it elsewhere, body and all
    char error[CURL_ERROR_SIZE] = "";

    Request(int id, Object* owner, HttpRequest ask, Fn<void(HttpReply&)> f)
        : Bound(owner), id(id), f(std::move(f)), ask(std::move(ask)) {}
    ~Request() override;
    void cancel();
    void ownerGone() override { cancel(); }
    void work() override {}
    void done() override {
        if (const Ref<Object> keep = cancelled ? nullptr : owner()) f(reply);
    }
};
std::vector<Request*>& open =
    *new std::vector<Request*>;  // on the main thread; jobs outlive it at the program's end
Request::~Request() { std::erase(open, this); }

class Net {  // one thread, one multi handle, any number of transfers
public:
    Net() {
        curl_global_init(CURL_GLOBAL_DEFAULT);  // what it starts ends after the thread that uses it
        // One more authority would take the place of a system's that are all in one file.
        const auto* system = curl_version_info(CURLVERSION_NOW);
        if (!system->capath && system->cainfo) readFile(system->cainfo, authorities_);
        for (const char* name : {"no_proxy", "NO_PROXY"})
            if (const char* more = std::getenv(name)) direct_ += std::string(",") + more;
    }
    void end() {
        quit_ = true;
        if (multi_) {
            wake();
            thread_.join();
            curl_multi_cleanup(std::exchange(multi_, nullptr));
        }
        curl_global_cleanup();
    }
    void trust(const std::string& pem) {
        if (!pem.empty()) more_ += pem + "\n";
    }
    void add(Request* r) {
        if (!more_.empty()) r->authorities = authorities_ + "\n" + more_;
        if (!multi_) {
            multi_ = curl_multi_init();
            // The others wait for their turn, but not for those of another server: it may hang.
            curl_multi_setopt(multi_, CURLMOPT_MAX_HOST_CONNECTIONS, 64L);
            thread_ = std::thread([this] { loop(); });
        }
        {
            std::lock_guard l(m_);
            fresh_.push_back(r);
        }
        wake();
    }
    void wake() {
        if (multi_) curl_multi_wakeup(multi_);
    }

private:
    static size_t read(char* to, size_t s, size_t n, void* from) {
        auto* r = static_cast<Request*>(from);
        const size_t piece = r->ask.body.copy(to, s * n, r->sent);
        r->sent += piece;
        return piece;
    }
    static int again(void* from, curl_off_t at, int) {  // reads it from there
        auto* r = static_cast<Request*>(from);
        long moved = 0;
        curl_easy_getinfo(r->transfer, CURLINFO_REDIRECT_COUNT, &moved);
        if (std::exchange(r->moved, moved) == moved) return CURL_SEEKFUNC_FAIL;
        r->sent = size_t(at);
        return CURL_SEEKFUNC_OK;
    }
    static size_t write(char* p, size_t s, size_t n, void* to) {
        auto* r = static_cast<Request*>(to);
        if (r->reply.body.size() + s * n > r->ask.limit) {
            r->reply.error = "the answer is too long";
            return 0;
        }
        std::lock_guard l(r->m);
        r->reply.body.append(p, s * n);
        return s * n;
    }
    // One line of the answer's head. What was posted holds passwords: no other host gets it.
    static size_t headLine(char* p, size_t s, size_t n, void* to) {
        auto* r = static_cast<Request*>(to);
        std::string line(p, s * n);
        long status = 0;
        curl_easy_getinfo(r->transfer, CURLINFO_RESPONSE_CODE, &status);
        if (!r->ask.post || (status != 307 && status != 308) ||
            strncasecmp(line.c_str(), "location:", 9) != 0)
            return s * n;
        line.erase(0, std::min(line.find_first_not_of(" \t", 9), line.size()));
        line.erase(line.find_last_not_of(" \t\r\n") + 1);
        char* here = nullptr;
        curl_easy_getinfo(r->transfer, CURLINFO_EFFECTIVE_URL, &here);
        if (hostOf(here, line) == hostOf(here, "")) return s * n;
        r->reply.error = "the server sends what was posted to another host";
        return 0;
    }
    static std::string hostOf(const char* base, const std::string& relative) {
        CURLU* url = curl_url();
        curl_url_set(url, CURLUPART_URL, base, 0);
        if (!relative.empty()) curl_url_set(url, CURLUPART_URL, relative.c_str(), CURLU_NON_SUPPORT_SCHEME);
        char* host = nullptr;
        curl_url_get(url, CURLUPART_HOST, &host, 0);
        const std::string found = host ? host : "";
        curl_free(host);
        curl_url_cleanup(url);
        return found;
    }
    static int progress(void* of, curl_off_t total, curl_off_t got, curl_off_t, curl_off_t) {
        auto* r = static_cast<Request*>(of);
        r->got = size_t(got);
        r->total = size_t(total);
        return 0;
    }
    void begin(Request* r) {
        CURL* c = r->transfer = curl_easy_init();
        const auto set = [c](CURLoption o, auto v) { curl_easy_setopt(c, o, v); };
        set(CURLOPT_URL, r->ask.url.c_str());
        set(CURLOPT_PRIVATE, r);
        set(CURLOPT_WRITEFUNCTION, write);
        set(CURLOPT_WRITEDATA, r);
        set(CURLOPT_HEADERFUNCTION, headLine);
        set(CURLOPT_HEADERDATA, r);
        set(CURLOPT_XFERINFOFUNCTION, progress);
        set(CURLOPT_XFERINFODATA, r);
        set(CURLOPT_NOPROGRESS, 0L);
        set(CURLOPT_ERRORBUFFER, r->error);
        set(CURLOPT_NOSIGNAL, 1L);
        set(CURLOPT_QUICK_EXIT, 1L);  // nobody waits for the end of a search for a name
        set(CURLOPT_PROTOCOLS_STR, "http,https");
        set(CURLOPT_REDIR_PROTOCOLS_STR, r->ask.url.starts_with("https:") ? "https" : "http,https");
        set(CURLOPT_FOLLOWLOCATION, 1L);
        set(CURLOPT_MAXREDIRS, 10L);
        set(CURLOPT_NOPROXY, direct_.c_str());
        set(CURLOPT_ACCEPT_ENCODING, "");
        set(CURLOPT_CONNECTTIMEOUT_MS, long(r->ask.connectTime * 1000));
        set(CURLOPT_TIMEOUT_MS, long(r->ask.wholeTime * 1000));
        set(CURLOPT_LOW_SPEED_LIMIT, 1L);
        set(CURLOPT_LOW_SPEED_TIME, long(r->ask.stallTime + 0.999f));
        if (!r->ask.type.empty()) r->ask.headers.push_back({"Content-Type", r->ask.type});
        r->headers =
            curl_slist_append(nullptr, "Expect:");  // else a longer post waits a second for leave to go on
        for (auto& [name, value] : r->ask.headers)
            r->headers = curl_slist_append(r->headers, (name + ": " + value).c_str());
        set(CURLOPT_HTTPHEADER, r->headers);
        // A kept connection may serve again, but a post must not be lost on one that the server is about to
        // close, and nothing on one from before the machine slept.
        set(CURLOPT_MAXAGE_CONN, std::min(r->ask.post ? 5L : 100L, awake()));
        if (r->ask.post) {
            // The library sends a text that it holds once more when a kept connection breaks. A purchase must
            // not be made twice, so it gets the text piece by piece, and there is always at least one. Only a
            // server that sends it elsewhere has certainly not taken it.
            if (r->ask.body.empty()) r->ask.body = "&";
            set(CURLOPT_POST, 1L);
            set(CURLOPT_POSTFIELDSIZE, long(r->ask.body.size()));
            set(CURLOPT_READFUNCTION, read);
            set(CURLOPT_READDATA, r);
            set(CURLOPT_SEEKFUNCTION, again);
            set(CURLOPT_SEEKDATA, r);
        }
        if (!r->authorities.empty()) {
            curl_blob b{r->authorities.data(), r->authorities.size(), CURL_BLOB_NOCOPY};
            set(CURLOPT_CAINFO_BLOB, &b);
        }
        curl_multi_add_handle(multi_, c);
        running_.push_back(c);
    }
    static Request* of(CURL* c) {
        Request* r;
        curl_easy_getinfo(c, CURLINFO_PRIVATE, &r);
        return r;
    }
    void end(CURL* c, CURLcode result) {
        Request* r = of(c);
        if (result == CURLE_OK) {
            long status = 0;
            curl_easy_getinfo(c, CURLINFO_RESPONSE_CODE, &status);
            r->reply.status = int(status);
        } else if (r->reply.error.empty())
            r->reply.error = *r->error ? r->error : curl_easy_strerror(result);
        std::erase(running_, c);
        curl_multi_remove_handle(multi_, c);
        curl_easy_cleanup(c);
        curl_slist_free_all(r->headers);
        finishJob(r);
    }
    // Seconds since the machine has slept last: then the time of day jumps, and the other clock does not.
    long awake() {
        using namespace std::chrono;
        const auto now = steady_clock::now().time_since_epoch();
        const auto apart = duration_cast<seconds>(system_clock::now().time_since_epoch() - now);
        if (abs(apart - apart_) > 3s) woke_ = duration_cast<seconds>(now);
        apart_ = apart;
        return long((duration_cast<seconds>(now) - woke_).count());
    }
    void loop() {
        for (;;) {
            awake();
            std::vector<Request*> todo;
            {
                std::lock_guard l(m_);
                todo.swap(fresh_);
            }
            for (auto* r : todo) begin(r);
            int running, left;
            curl_multi_perform(multi_, &running);
            while (CURLMsg* msg = curl_multi_info_read(multi_, &left))
                if (msg->msg == CURLMSG_DONE) end(msg->easy_handle, msg->data.result);
            for (CURL* c : std::vector(running_))
                if (quit_ || of(c)->cancelled) end(c, CURLE_ABORTED_BY_CALLBACK);
            if (quit_) return;
            curl_multi_poll(multi_, nullptr, 0, 1000, nullptr);
        }
    }

    std::thread thread_;
    std::mutex m_;
    std::vector<Request*> fresh_;
    std::vector<CURL*> running_;
    CURLM* multi_ = nullptr;
    std::atomic<bool> quit_{false};
    std::chrono::seconds apart_{0}, woke_{0};
    std::string authorities_, more_, direct_ = "127.0.0.1,localhost";  // where no proxy is asked
};
// What is posted never waits for downloads, and be they from the same server.
Net& net(bool post) {
    static Net* const all[] = {new Net, new Net};  // owners may end after them
    // Made later than the jobs to which they hand over, so they end before them.
    static const struct End {
        ~End() {
            for (Net* one : all) one->end();
        }
    } atTheEnd;
    return *all[post];
}
void Request::cancel() {
    if (!cancelled.exchange(true)) net(ask.post).wake();
}

bool isPlain(char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9'); }
// Whether a character stands here as a percent sign and two digits.
bool isEncoded(std::string_view s) {
    return s.size() > 2 && s[0] == '%' &&
           s.substr(1, 2).find_first_not_of("0123456789ABCDEFabcdef") == s.npos;
}
std::string encode(std::string_view s, std::string_view plain, bool partly = false) {
    std::string out;
    for (size_t i = 0; i < s.size(); ++i)
        if (isPlain(s[i]) || plain.find(s[i]) != plain.npos || (partly && isEncoded(s.substr(i))))
            out += s[i];
        else
            out += {'%', "0123456789ABCDEF"[uint8_t(s[i]) >> 4], "0123456789ABCDEF"[s[i] & 15]};
    return out;
}
bool splitsHead(std::string_view s) { return s.find_first_of(std::string_view("\r\n\0", 3)) != s.npos; }

}  // namespace

double pauseBeforeNextTry(int failures, bool refused) {
    const int doubled = 1 << std::clamp(failures - 1, 0, 6);
    return refused ? 30 * doubled : std::min(doubled, 8);
}
std::string encodeSegment(std::string_view text) { return encode(text, "-_.~"); }

int http(Object* owner, HttpRequest ask, Fn<void(HttpReply&)> f) {
    static int last = 0;
    const bool allowed = (ask.url.starts_with("http://") || ask.url.starts_with("https://")) &&
                         !splitsHead(ask.url) && !splitsHead(ask.type) &&
                         std::none_of(ask.headers.begin(), ask.headers.end(),
                                      [](auto& h) { return splitsHead(h.first) || splitsHead(h.second); });
    ask.url = encode(ask.url, "-_.~:/?#[]@!$&'()*+,;=", true);
    if (ask.post && ask.body.empty())
        for (auto& [k, v] : ask.form)
            ask.body += (ask.body.empty() ? "" : "&") + encodeSegment(k) + "=" + encodeSegment(v);
    auto* r = new Request(++last, owner, std::move(ask), std::move(f));
    open.push_back(r);
    if (allowed)
        net(r->ask.post).add(r);
    else {
        r->reply.error = "the address is not allowed";
        finishJob(r);
    }
    return r->id;
}
static Request* find(int id) {
    const auto i = std::find_if(open.begin(), open.end(), [id](Request* r) { return r->id == id; });
    return i == open.end() ? nullptr : *i;
}
void cancelHttp(int id) {
    if (Request* r = find(id)) r->cancel();
}
HttpProgress httpProgress(int id) {
    const Request* r = find(id);
    return r ? HttpProgress{r->got, r->total} : HttpProgress();
}
size_t httpRead(int id, size_t from, char* to, size_t room) {
    Request* r = find(id);
    if (!r) return 0;
    std::lock_guard l(r->m);
    return from < r->reply.body.size() ? r->reply.body.copy(to, room, from) : 0;
}
void httpTrust(const std::string& pem) {
    for (const bool post : {false, true}) net(post).trust(pem);
}

}  // namespace platform
