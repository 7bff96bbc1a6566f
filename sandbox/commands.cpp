#include "sandbox/commands.h"
#include <fstream>
#include <map>
#include "platform/data/json.h"
#include "sandbox/data/creatures.h"

namespace sandbox {

static auto& table() {
    static std::map<std::string, Value (*)(const Call&)> all;
    return all;
}
Commands::Commands(std::initializer_list<std::pair<const char*, Value (*)(const Call&)>> rows) {
    for (const auto& row : rows) table().insert(row);
}

Value message(std::string_view type, Value data, bool success) {
    return Value::list({type, success, std::move(data)});
}
Value result(std::vector<Value::Member> data) { return message("RESULT", Value::object(std::move(data))); }
Value refusal(std::string_view why) { return message("RESULT", Value().set("msg", why), false); }

static std::string memoryFile;
Value& memory() {
    static Value all = readJson("sandbox/data/player.json");
    return all;
}
void keepMemory(const std::string& path) {
    memoryFile = path;
    if (!std::ifstream(path)) return;
    const Value kept = readJson(path);  // perhaps by an earlier sandbox, which knew less
    for (const auto& [name, hash, value] : kept.members()) memory().set(name, value);
}

std::optional<Value> answer(const std::string& path, Value form) {
    for (auto row = table().rbegin(); row != table().rend(); ++row) {  // the longest that fits comes first
        const std::string& own = row->first;
        if (!path.starts_with(own) ||
            path.size() > own.size() && !own.ends_with('/') && path[own.size()] != '/')
            continue;
        Call call{path, {}, std::move(form)};
        for (size_t at = own.size(); at < path.size();) {
            const size_t end = std::min(path.find('/', at), path.size());
            if (end > at) call.words.push_back(decode(path.substr(at, end - at)));
            at = end + 1;
        }
        const Value before = memory();
        Value said = row->second(call);
        if (!memoryFile.empty() && !(memory() == before)) std::ofstream(memoryFile) << toJson(memory(), true);
        return said;
    }
    return {};
}

std::string decode(std::string_view text) {
    std::string out;
    for (size_t i = 0; i < text.size(); ++i) {
        unsigned code = 0;
        if (text[i] == '%' && i + 2 < text.size() && std::sscanf(text.data() + i + 1, "%2x", &code) == 1)
            out += char(code), i += 2;
        else
            out += text[i];
    }
    return out;
}

}  // namespace sandbox
