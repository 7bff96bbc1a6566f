#include "sandbox/web.h"
#include <strings.h>
#include <filesystem>
#include <fstream>
#include <iterator>
#include "platform/base/log.h"
#include "platform/data/json.h"
#include "sandbox/commands.h"
#include "sandbox/guest.h"
#include "sandbox/moods.h"

namespace sandbox {
namespace {

struct Answer {
    int status = 200;
    std::string body, type = "application/json";
};

std::string typeOf(const std::string& path) {
    static constexpr const char* types[][2] = {{".png", "image/png"},         {".jpg", "image/jpeg"},
                                               {".mp3", "audio/mpeg"},        {".ogg", "audio/ogg"},
                                               {".json", "application/json"}, {".txt", "text/plain"}};
    for (auto& [end, type] : types)
        if (path.ends_with(end)) return type;
    return "application/octet-stream";
}
Answer content(const std::string& folder, const std::string& path) {
    const auto file = std::filesystem::path(folder + path).lexically_normal();
    std::error_code error;
    if (!file.string().starts_with(folder + "/") || !std::filesystem::is_regular_file(file, error))
        return {404, "", "text/plain"};
    std::ifstream in(file, std::ios::binary);
    return {200, {std::istreambuf_iterator<char>(in), {}}, typeOf(path)};
}

// Reads "a=1&b=2".
void readForm(std::string_view text, Value& to) {
    while (!text.empty()) {
        const std::string_view pair = text.substr(0, text.find('&'));
        text.remove_prefix(std::min(pair.size() + 1, text.size()));
        const size_t sign = std::min(pair.find('='), pair.size());
        to.set(decode(pair.substr(0, sign)), decode(pair.substr(std::min(sign + 1, pair.size()))));
    }
}
// The value of a header, whose name is case-insensitive.
std::string_view header(std::string_view head, std::string_view name) {
    for (size_t end = head.find("\r\n"); end != head.npos; end = head.find("\r\n", end + 2)) {
        const size_t at = end + 2;
        if (head.size() - at <= name.size() || head[at + name.size()] != ':' ||
            ::strncasecmp(head.data() + at, name.data(), name.size()) != 0)
            continue;
        std::string_view value = head.substr(at + name.size() + 1);
        value = value.substr(0, value.find("\r\n"));
        return value.substr(std::min(value.find_first_not_of(' '), value.size()));
    }
    return {};
}

struct HeldBack {  // counts an answer as held back while it lives
    HeldBack() { ++Doors::heldBack; }
    ~HeldBack() { --Doors::heldBack; }
};

class Visitor final : public Guest {
public:
    Visitor(int fd, SSL_CTX* tls, const std::string& folder) : Guest(fd, tls), folder_(folder) {}

private:
    void heard(std::string& said) override {
        while (true) {
            const size_t end = said.find("\r\n\r\n");
            if (end == said.npos) return;
            const std::string_view head(said.data(), end);
            const int64_t told = Value(header(head, "Content-Length")).toLong();
            if (told < 0) return hangUp();  // a negative length would make the same request come again
            const auto length = size_t(told);
            const auto type = header(head, "Content-Type");
            const bool isText = type.starts_with("text/") || type.starts_with("application/json");
            if (said.size() < end + 4 + length) return;
            const std::string line(head.substr(0, head.find("\r\n"))), body = said.substr(end + 4, length);
            said.erase(0, end + 4 + length);
            const size_t from = line.find(' ') + 1;
            ask(line.substr(from, line.find(' ', from) - from), body, isText);
        }
    }
    void ask(const std::string& address, const std::string& body, bool isText) {
        const size_t mark = std::min(address.find('?'), address.size());
        const std::string path = address.substr(0, mark);
        Value form = Value::object();
        readForm(std::string_view(address).substr(std::min(mark + 1, address.size())), form);
        if (isText)
            form.set("body", body);
        else
            readForm(body, form);

        const Mood mood = takeMood(path);
        Answer answer;
        const auto written = [&](const Value& said) {
            if (said.type() == Value::Type::Bytes) return std::string(said.text());
            Value all = said;
            for (const Value& message : said.items())
                if (mood.twice) all.add(message);
            return platform::toJson(all);
        };
        if (mood.refuse)
            answer = {503, "", "text/plain"};
        else if (!mood.reply.empty() || mood.empty || mood.drop)
            answer.body = mood.reply;
        else if (const auto said = obey(path, std::move(form)))
            answer.body = written(*said);
        else
            answer = content(folder_, decode(path));
        if (mood.status) answer.status = mood.status;
        if (answer.status != 200)
            platform::logLine("Sandbox: " + std::to_string(answer.status) + " for " + path);
        if (mood.delay > 0)
            after(this, mood.delay,
                  [this, answer, mood, held = std::make_shared<HeldBack>()] { give(answer, mood); });
        else
            give(answer, mood);
    }
    void give(const Answer& answer, const Mood& mood) {
        if (mood.drop) return hangUp();
        const size_t size = answer.body.size();
        std::string head =
            "HTTP/1.1 " + std::to_string(answer.status) + (answer.status == 200 ? " OK" : " No");
        if (answer.status / 100 == 3) head += "\r\nLocation: " + answer.body;
        head += "\r\nContent-Type: " + answer.type + "\r\nContent-Length: " + std::to_string(size);
        say(head + "\r\n\r\n" + answer.body.substr(0, mood.cut ? size / 2 : size));
        if (mood.cut) hangUp();
    }
    const std::string& folder_;
};

}  // namespace

int openWeb(SSL_CTX* tls, std::string content) {
    static std::string folder;
    folder = std::filesystem::path(std::move(content)).lexically_normal();
    return Doors::open([tls](int fd) -> Ref<Guest> { return make<Visitor>(fd, tls, folder); });
}

}  // namespace sandbox
