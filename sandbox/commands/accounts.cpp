// Accounts. Whoever asks for a new one gets it, and all of them lead to the one player that the sandbox
// knows. It remembers no secret, only what proves that it has given one.
#include <openssl/rand.h>
#include <openssl/sha.h>
#include "sandbox/commands.h"

namespace sandbox {

static std::string hex(const unsigned char* bytes, size_t n) {
    std::string text;
    for (size_t i = 0; i < n; ++i) {
        text += "0123456789abcdef"[bytes[i] >> 4];
        text += "0123456789abcdef"[bytes[i] & 15];
    }
    return text;
}
static std::string secret() {
    unsigned char bytes[16];
    RAND_bytes(bytes, sizeof bytes);
    return hex(bytes, sizeof bytes);
}
static std::string proof(std::string_view secret) {
    unsigned char bytes[SHA256_DIGEST_LENGTH];
    SHA256(reinterpret_cast<const unsigned char*>(secret.data()), secret.size(), bytes);
    return hex(bytes, sizeof bytes);
}

static Value find(const std::string& uid) { return memory()["accounts"].at(uid); }
static void keep(const std::string& uid, const Value& account) {
    Value all = memory()["accounts"];
    memory().set("accounts", all.set(uid, account));
}
static bool proves(const Call& call, const char* word) {  // "password" or "token"
    const Value account = find(call.form["uid"].toText());
    return account.has(Value::Key(word)) && account.at(word).toText() == proof(call.form.at(word).text());
}
static Value refused(const char* why) {
    return Value::list({message("AUTH_ERROR", Value().set("msg", why), false)});
}

static Value opened(const char* answer, const std::string& uid, Value data = {}) {
    const Value account = find(uid), player = memory()["PLAYER"];
    data.set("uid", uid).set("game", account["game"]).set("facebook_uid", account["facebook_uid"]);
    data.set("name", player["name"]).set("level", player["level"]).set("slot", account["slot"]);
    data.set("tutorial", player["stats"]["completed_tutorial"]).set("PHPSESSID", secret());
    return Value::list({result(), message(answer, data)});
}
static Value openedWithPassword(const char* answer, const std::string& uid) {
    const std::string password = secret();
    keep(uid, Value(find(uid)).set("password", proof(password)));
    return opened(answer, uid, Value().set("password", password));
}

static Value create(const Call& call) {
    const std::string uid = std::to_string(1001 + memory()["accounts"].size());
    Value account;
    for (const char* name : {"game", "slot", "device_id", "gamecenter_id", "googleplay_id"})
        account.set(name, call.form.at(name));
    keep(uid, account);
    return openedWithPassword("AUTH_CREATE_ACCOUNT", uid);
}
static Value byPassword(const Call& call) {
    if (!proves(call, "password")) return refused("This account does not exist any more.");
    return opened("AUTH_UID_PASSWORD", call.form["uid"].toText());
}
static Value byToken(const Call& call) {
    if (!proves(call, "token")) return refused("This account does not exist any more.");
    return openedWithPassword("AUTH_UID_TOKEN", call.form["uid"].toText());
}
static Value remove(const Call& call) {
    if (!proves(call, "password")) return refused("This account does not exist any more.");
    keep(call.form["uid"].toText(), Value().set("removed", true));
    return Value::list({result()});
}
// Those of a game service's player; a token opens each of them once more.
static Value linked(const char* service, const Call& call) {
    Value list = Value::list();
    const std::string player = call.form.at(service).toText();
    for (const auto& [uid, hash, account] : memory()["accounts"].members()) {
        if (player.empty() || account.at(service).toText() != player) continue;
        const std::string token = secret();
        keep(uid, Value(account).set("token", proof(token)));
        list.add(
            Value().set("uid", uid).set("token", token).set("game", account["game"]).set(service, player));
    }
    return Value::list({result({{"accounts", list}})});
}

static const Commands commands{
    {"/auth/create_account", create},
    {"/auth/uid_password", byPassword},
    {"/auth/uid_token", byToken},
    {"/auth/delete_account", remove},
    {"/auth/get_gamecenter_accounts", [](const Call& c) { return linked("gamecenter_id", c); }},
    {"/auth/get_googleplay_accounts", [](const Call& c) { return linked("googleplay_id", c); }},
    // It belongs to no social network.
    {"/auth/import_fb_account_to_mobile", [](const Call&) { return refused("There is no such account."); }},
    {"/auth/link_mobile_account_to_fb", [](const Call&) { return refused("There is no social network."); }}};

}  // namespace sandbox
