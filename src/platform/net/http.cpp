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
#include "platform/data/shelf.h"
#include "platform/text/letters.h"

namespace platform {
namespace {

Shelf& kept = *new Shelf;  // never destroyed: requests may be under way to the end

bool isWebPage(const std::string& body) {
    return strncasecmp(body.c_str(), "<!doctype html", 14) == 0 || strncasecmp(body.c_str(), "<html", 5) == 0;
}

struct Transfer final : Job, Bound {
    const int id;
    const Fn<void(HttpReply&)> deliver;
    HttpRequest request;
    std::atomic<bool> cancelled{false};
    std::atomic<size_t> got{0}, total{0};
    std::mutex mutex;  // guards the body while it arrives
    HttpReply reply;
    // Only for the network's thread.
    std::string authorities;
    curl_slist* headers = nullptr;
    CURL* handle = nullptr;
    size_t sent = 0;     // bytes of the posted body
    long redirects = 0;  // after which the posted body was read again
    char error[CURL_ERROR_SIZE] = "";

    Transfer(int id, Object* owner, HttpRequest request, Fn<void(HttpReply&)> deliver)
        : Bound(owner), id(id), deliver(std::move(deliver)), request(std::move(request)) {}
    ~Transfer() override;
    void cancel();
    void ownerGone() override { cancel(); }
    void work() override {  // only if the answer is kept
        std::string body;
        if (kept.get(request.url, body)) {
            const std::lock_guard lock(mutex);
            reply.body = std::move(body);
            reply.status = 200;
            return;
        }
        reply.error = "the kept answer cannot be read";
        kept.remove(request.url);
    }
    void done() override {
        if (const Ref<Object> keep = cancelled ? nullptr : owner()) deliver(reply);
    }
};
// Used by the main thread only. Never destroyed: jobs outlive static objects at the program's end.
std::vector<Transfer*>& transfers = *new std::vector<Transfer*>;
Transfer::~Transfer() { std::erase(transfers, this); }

class Net {  // one thread, one multi handle, any number of transfers
public:
    Net() {
        curl_global_init(CURL_GLOBAL_DEFAULT);  // here, so that end() can undo it after the thread has ended
        // Extra authorities take the place of a system's that are all in one file: those must go along.
        const auto* system = curl_version_info(CURLVERSION_NOW);
        if (!system->capath && system->cainfo) readFile(system->cainfo, systemAuthorities_);
        for (const char* name : {"NO_PROXY", "no_proxy"})
            if (const char* more = std::getenv(name))  // the library takes a star, for all hosts, only alone
                withoutProxy_ = std::string_view(more) == "*" ? more : withoutProxy_ + "," + more;
    }
    void end() {
        quit_ = true;
        if (multi_) {
            wake();
            thread_.join();
            curl_multi_cleanup(multi_);
            multi_ = nullptr;
        }
        curl_global_cleanup();
    }
    void trust(const std::string& pem) {
        if (!pem.empty()) extraAuthorities_ += pem + "\n";
    }
    void add(Transfer* transfer) {
        if (!extraAuthorities_.empty()) transfer->authorities = systemAuthorities_ + "\n" + extraAuthorities_;
        if (!multi_) {
            multi_ = curl_multi_init();
            // The limit is for each server: one may hang.
            curl_multi_setopt(multi_, CURLMOPT_MAX_HOST_CONNECTIONS, long(connectionsToServer));
            thread_ = std::thread([this] { loop(); });
        }
        {
            std::lock_guard lock(mutex_);
            fresh_.push_back(transfer);
        }
        wake();
    }
    void wake() {
        if (multi_) curl_multi_wakeup(multi_);
    }

private:
    // The functions that the library calls for a transfer, with the parameters that it has for them.
    static size_t nextPiece(char* to, size_t size, size_t count, void* from) {
        auto* transfer = static_cast<Transfer*>(from);
        const size_t piece = transfer->request.body.copy(to, size * count, transfer->sent);
        transfer->sent += piece;
        return piece;
    }
    static int readAgainFrom(void* from, curl_off_t at, int) {
        auto* transfer = static_cast<Transfer*>(from);
        long redirects = 0;
        curl_easy_getinfo(transfer->handle, CURLINFO_REDIRECT_COUNT, &redirects);
        if (transfer->redirects == redirects) return CURL_SEEKFUNC_FAIL;
        transfer->redirects = redirects;
        transfer->sent = size_t(at);
        return CURL_SEEKFUNC_OK;
    }
    static size_t keepPiece(char* piece, size_t size, size_t count, void* to) {
        auto* transfer = static_cast<Transfer*>(to);
        if (transfer->reply.body.size() + size * count > transfer->request.limit) {
            transfer->reply.error = "the answer is too long";
            return 0;
        }
        std::lock_guard lock(transfer->mutex);
        transfer->reply.body.append(piece, size * count);
        return size * count;
    }
    // Gets each line of an answer's head. What was posted may hold passwords, so no other host gets it.
    static size_t checkHeadLine(char* piece, size_t size, size_t count, void* to) {
        auto* transfer = static_cast<Transfer*>(to);
        std::string line(piece, size * count);
        long status = 0;
        curl_easy_getinfo(transfer->handle, CURLINFO_RESPONSE_CODE, &status);
        if (!transfer->request.post || (status != 307 && status != 308) ||
            strncasecmp(line.c_str(), "location:", 9) != 0)
            return size * count;
        line = trimmed(line.substr(9));
        char* here = nullptr;
        curl_easy_getinfo(transfer->handle, CURLINFO_EFFECTIVE_URL, &here);
        if (hostOf(here, line) == hostOf(here, "")) return size * count;
        transfer->reply.error = "the server sends what was posted to another host";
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
    static int noteProgress(void* of, curl_off_t total, curl_off_t got, curl_off_t, curl_off_t) {
        auto* transfer = static_cast<Transfer*>(of);
        transfer->got = size_t(got);
        transfer->total = size_t(total);
        return 0;
    }
    void begin(Transfer* transfer) {
        HttpRequest& request = transfer->request;
        CURL* const handle = curl_easy_init();
        transfer->handle = handle;
        const auto set = [handle](CURLoption option, auto value) { curl_easy_setopt(handle, option, value); };
        set(CURLOPT_URL, request.url.c_str());
        set(CURLOPT_PRIVATE, transfer);
        set(CURLOPT_WRITEFUNCTION, keepPiece);
        set(CURLOPT_WRITEDATA, transfer);
        set(CURLOPT_HEADERFUNCTION, checkHeadLine);
        set(CURLOPT_HEADERDATA, transfer);
        set(CURLOPT_XFERINFOFUNCTION, noteProgress);
        set(CURLOPT_XFERINFODATA, transfer);
        set(CURLOPT_NOPROGRESS, 0L);
        set(CURLOPT_ERRORBUFFER, transfer->error);
        set(CURLOPT_NOSIGNAL, 1L);
        set(CURLOPT_QUICK_EXIT, 1L);  // the program's end does not wait for a name that is being looked up
        set(CURLOPT_PROTOCOLS_STR, "http,https");
        set(CURLOPT_REDIR_PROTOCOLS_STR, request.url.starts_with("https:") ? "https" : "http,https");
        set(CURLOPT_FOLLOWLOCATION, 1L);
        set(CURLOPT_MAXREDIRS, 10L);
        set(CURLOPT_NOPROXY, withoutProxy_.c_str());
        set(CURLOPT_ACCEPT_ENCODING, "");
        set(CURLOPT_CONNECTTIMEOUT_MS, long(request.connectTime * 1000));
        set(CURLOPT_TIMEOUT_MS, long(request.wholeTime * 1000));
        set(CURLOPT_LOW_SPEED_LIMIT, 1L);
        set(CURLOPT_LOW_SPEED_TIME, long(request.stallTime + 0.999f));
        if (!request.type.empty()) request.headers.push_back({"Content-Type", request.type});
        // Without this empty header a longer post waits a second until the server lets it go on.
        transfer->headers = curl_slist_append(nullptr, "Expect:");
        for (auto& [name, value] : request.headers)
            transfer->headers = curl_slist_append(transfer->headers, (name + ": " + value).c_str());
        set(CURLOPT_HTTPHEADER, transfer->headers);
        // Connections are used again, but no old one for a post, since the server may be about to close it,
        // and none from before the machine slept.
        set(CURLOPT_MAXAGE_CONN, std::clamp(awake_, 1L, request.post ? 5L : 100L));  // 0 would be no limit
        if (request.post) {
            // When a kept connection breaks, the library posts a text that it holds itself once more. But a
            // purchase must not be made twice: it gets the text from nextPiece(), and there always is some.
            // Only after a redirect may it read the text again, since that server has certainly not taken it.
            if (request.body.empty()) request.body = "&";
            set(CURLOPT_POST, 1L);
            set(CURLOPT_POSTFIELDSIZE, long(request.body.size()));
            set(CURLOPT_READFUNCTION, nextPiece);
            set(CURLOPT_READDATA, transfer);
            set(CURLOPT_SEEKFUNCTION, readAgainFrom);
            set(CURLOPT_SEEKDATA, transfer);
        }
        if (!transfer->authorities.empty()) {
            curl_blob authorities{transfer->authorities.data(), transfer->authorities.size(),
                                  CURL_BLOB_NOCOPY};
            set(CURLOPT_CAINFO_BLOB, &authorities);
        }
        curl_multi_add_handle(multi_, handle);
        running_.push_back(handle);
    }
    static Transfer* transferOf(CURL* handle) {
        Transfer* transfer;
        curl_easy_getinfo(handle, CURLINFO_PRIVATE, &transfer);
        return transfer;
    }
    void finish(CURL* handle, CURLcode result) {
        Transfer* transfer = transferOf(handle);
        HttpReply& reply = transfer->reply;
        if (result == CURLE_OK) {
            long status = 0;
            curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &status);
            reply.status = int(status);
            if (status < 200 || status >= 300)  // also a redirect that leads nowhere
                reply.error = "status " + std::to_string(status);
            else if (!transfer->request.post && isWebPage(reply.body))
                reply.error = "a page came instead";  // from a network with a login page
            else if (transfer->request.keep)
                kept.put(transfer->request.url, reply.body);
        } else if (reply.error.empty())
            reply.error = *transfer->error ? transfer->error : curl_easy_strerror(result);
        std::erase(running_, handle);
        curl_multi_remove_handle(multi_, handle);
        curl_easy_cleanup(handle);
        curl_slist_free_all(transfer->headers);
        finishJob(transfer);
    }
    // Finds out whether the machine has slept: then the time of day jumps, and the steady clock does not.
    void compareClocks() {
        using namespace std::chrono;
        const auto now = steady_clock::now().time_since_epoch();
        const auto apart = duration_cast<seconds>(system_clock::now().time_since_epoch() - now);
        if (abs(apart - apart_) > 3s) woke_ = duration_cast<seconds>(now);
        apart_ = apart;
        awake_ = long((duration_cast<seconds>(now) - woke_).count());
    }
    void loop() {
        for (;;) {
            compareClocks();
            std::vector<Transfer*> todo;
            {
                std::lock_guard lock(mutex_);
                todo.swap(fresh_);
            }
            for (auto* transfer : todo) begin(transfer);
            int running, left;
            curl_multi_perform(multi_, &running);
            while (CURLMsg* message = curl_multi_info_read(multi_, &left))
                if (message->msg == CURLMSG_DONE) finish(message->easy_handle, message->data.result);
            for (CURL* handle : std::vector(running_))
                if (quit_ || transferOf(handle)->cancelled) finish(handle, CURLE_ABORTED_BY_CALLBACK);
            if (quit_) return;
            curl_multi_poll(multi_, nullptr, 0, 1000, nullptr);
        }
    }

    std::thread thread_;
    std::mutex mutex_;
    std::vector<Transfer*> fresh_;
    std::vector<CURL*> running_;
    CURLM* multi_ = nullptr;
    std::atomic<bool> quit_{false};
    std::chrono::seconds apart_{0}, woke_{0};  // of the two clocks; by the steady one
    long awake_ = 0;                           // seconds since the machine last slept
    std::string systemAuthorities_, extraAuthorities_, withoutProxy_ = "127.0.0.1,localhost";
};
// One for what is posted, so that it never waits for downloads, and one for all else.
Net& net(bool post) {
    static Net* const all[] = {new Net, new Net};  // never destroyed: requests may be cancelled to the end
    // Made later than the pool of jobs, to which they hand what is finished: so they end before it.
    static const struct End {
        ~End() {
            for (Net* one : all) one->end();
        }
    } atTheEnd;
    return *all[post];
}
void Transfer::cancel() {
    if (!cancelled.exchange(true)) net(request.post).wake();
}

bool isPlain(char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9'); }
// Whether the text begins with a percent sign and two digits, which stand for a character.
bool isEncoded(std::string_view text) {
    return text.size() > 2 && text[0] == '%' &&
           text.substr(1, 2).find_first_not_of("0123456789ABCDEFabcdef") == text.npos;
}
// All but letters, digits and the plain characters become a percent sign and two digits. A text that is
// partly encoded keeps those that it has.
std::string encode(std::string_view text, std::string_view plain, bool partly = false) {
    std::string out;
    for (size_t i = 0; i < text.size(); ++i)
        if (isPlain(text[i]) || plain.find(text[i]) != plain.npos || (partly && isEncoded(text.substr(i))))
            out += text[i];
        else
            out += {'%', "0123456789ABCDEF"[uint8_t(text[i]) >> 4], "0123456789ABCDEF"[text[i] & 15]};
    return out;
}
bool splitsHead(std::string_view text) {
    return text.find_first_of(std::string_view("\r\n\0", 3)) != text.npos;
}

}  // namespace

double pauseBeforeNextTry(int failures, bool refused) {
    const int doubled = 1 << std::clamp(failures - 1, 0, 3);
    return refused ? 30 * doubled : doubled;
}
std::string encodeSegment(std::string_view text) { return encode(text, "-_.~"); }
static std::string encodeAddress(std::string_view url) { return encode(url, "-_.~:/?#[]@!$&'()*+,;=", true); }
void forgetKept(const std::string& url) { kept.remove(encodeAddress(url)); }

int http(Object* owner, HttpRequest request, Fn<void(HttpReply&)> deliver) {
    static int last = 0;
    const bool allowed = (request.url.starts_with("http://") || request.url.starts_with("https://")) &&
                         !splitsHead(request.url) && !splitsHead(request.type) &&
                         std::none_of(request.headers.begin(), request.headers.end(),
                                      [](auto& h) { return splitsHead(h.first) || splitsHead(h.second); });
    request.url = encodeAddress(request.url);
    if (request.post && request.body.empty())
        for (auto& [name, value] : request.form)
            request.body +=
                (request.body.empty() ? "" : "&") + encodeSegment(name) + "=" + encodeSegment(value);
    auto* transfer = new Transfer(++last, owner, std::move(request), std::move(deliver));
    transfers.push_back(transfer);
    if (allowed && transfer->request.keep && kept.holds(transfer->request.url))
        startJob(transfer);
    else if (allowed)
        net(transfer->request.post).add(transfer);
    else {
        transfer->reply.error = "the address is not allowed";
        finishJob(transfer);
    }
    return transfer->id;
}
static Transfer* find(int id) {
    const auto i =
        std::find_if(transfers.begin(), transfers.end(), [id](Transfer* t) { return t->id == id; });
    return i == transfers.end() ? nullptr : *i;
}
void cancelHttp(int id) {
    if (Transfer* transfer = find(id)) transfer->cancel();
}
HttpProgress httpProgress(int id) {
    const Transfer* transfer = find(id);
    return transfer ? HttpProgress{transfer->got, transfer->total} : HttpProgress();
}
size_t httpRead(int id, size_t from, char* to, size_t room) {
    Transfer* transfer = find(id);
    if (!transfer) return 0;
    std::lock_guard lock(transfer->mutex);
    return from < transfer->reply.body.size() ? transfer->reply.body.copy(to, room, from) : 0;
}
void httpTrust(const std::string& pem) {
    for (const bool post : {false, true}) net(post).trust(pem);
}

}  // namespace platform
