#include "sandbox/commands.h"
#include <cstdio>
#include <cstdlib>

namespace sandbox {

namespace {

using Rows = std::initializer_list<std::pair<const char*, Value (*)(const Call&)>>;
struct Row {
    Value (*command)(const Call&);
    bool older;
};
auto& table() {
    static std::map<std::string, Row> all;
    return all;
}
void add(const Rows& rows, bool older) {
    for (const auto& [path, command] : rows) {
        if (table().insert({path, {command, older}}).second) continue;
        std::fprintf(stderr, "Two functions handle %s\n", path);
        std::exit(1);
    }
}
struct SessionOver {};

}  // namespace

Commands::Commands(Rows rows) { add(rows, false); }
OlderCommands::OlderCommands(Rows rows) { add(rows, true); }

// The player whose command it is, or null. Programs under development have no login, and name a player.
static Value* caller(const Value& form) {
    if (!form.has("force_pid")) return playerOf(form["PHPSESSID"].text());
    Value* player = development ? playerOf(form["force_pid"].toInt()) : nullptr;
    return player && (*player)["pid"].toText() == form["force_pid"].text() ? player : nullptr;
}
Value& Call::player() const {
    Value* player = caller(form);
    if (!player && !form.has("force_pid")) throw SessionOver();
    if (!player && !development)
        throw Refusal{"Only a server for development lets you play without a login."};
    if (!player) throw Refusal{"There is no player \"" + form["force_pid"].toText() + "\" on this server."};
    refresh(*player);
    return *player;
}

static Value run(const Row& row, const Call& call) {
    // Virtue that has grown is no change by the command: one that only reads needs no room on the disk.
    if (Value* player = caller(call.form)) refresh(*player);
    const auto before = players();
    try {
        Value said = row.command(call);
        if (row.older)
            said = Value().set("success", true).set("data", said);
        else if (Value* player = caller(call.form); player && said.isList())
            for (const Value& news : takeNews(*player)) said.add(news);
        if (players() != before && !savePlayers())
            throw Refusal{"Nothing can be kept on the server right now: its disk may be full."};
        return said;
    } catch (const Refusal& refusal) {
        players() = before;
        const Value alert = Value().set("text", refusal.why).set("delay", 4);  // as the world's notice
        const Value why = Value().set("msg", refusal.why).set("alert", alert);
        if (row.older) return Value(why).set("success", false).set("data", why);
        return Value::list({message(refusal.message, why, false)});
    } catch (const SessionOver&) {
        const Value why = Value().set("force_reload", true);
        if (row.older) return Value().set("success", false).set("data", why);
        return Value::list({message("SESSION_EXPIRED", why)});
    }
}
std::optional<Value> obey(const std::string& path, Value form) {
    for (auto row = table().rbegin(); row != table().rend(); ++row) {  // longest match first
        const std::string& own = row->first;
        if (!path.starts_with(own) ||
            (path.size() > own.size() && !own.ends_with('/') && path[own.size()] != '/'))
            continue;
        Call call{path, {}, std::move(form)};
        for (size_t at = own.size(); at < path.size();) {
            const size_t end = std::min(path.find('/', at), path.size());
            if (end > at) call.words.push_back(decode(path.substr(at, end - at)));
            at = end + 1;
        }
        return run(row->second, call);
    }
    return {};
}

std::string decode(std::string_view text) {
    std::string out;
    for (size_t i = 0; i < text.size(); ++i) {
        unsigned code = 0;
        if (text[i] == '%' && i + 2 < text.size() && std::sscanf(text.data() + i + 1, "%2x", &code) == 1) {
            out += char(code);
            i += 2;
        } else {
            out += text[i];
        }
    }
    return out;
}

}  // namespace sandbox
