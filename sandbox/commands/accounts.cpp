// Accounts, with one player each. Passwords and tokens are kept only as hashes.
#include <openssl/rand.h>
#include <openssl/sha.h>
#include "sandbox/commands.h"

namespace sandbox::accounts {

static std::string hex(const unsigned char* bytes, size_t count) {
    std::string text;
    for (size_t i = 0; i < count; ++i) {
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
static std::string hashOf(std::string_view secret) {
    unsigned char bytes[SHA256_DIGEST_LENGTH];
    SHA256(reinterpret_cast<const unsigned char*>(secret.data()), secret.size(), bytes);
    return hex(bytes, sizeof bytes);
}

// The player of an account, if the "password" or "token" is right.
static Value& owner(const Call& call, const char* word) {
    Value* player = playerOf(call.form["uid"].toInt());
    const Value known = player ? (*player)["account"].at(word) : Value();
    if (!known.isText() || known.text() != hashOf(call.form.at(word).text()))
        throw Refusal{"This account no longer exists.", "AUTH_ERROR"};
    return *player;
}
static void keep(Value& player, const char* word, const std::string& secret) {
    player.set("account", Value(player["account"]).set(word, hashOf(secret)));
}

static Value opened(const char* answer, const Value& player, Value data = {}) {
    const Value& account = player["account"];
    const std::string session = secret();
    closeSessions(player["pid"].toInt());  // a second window would miss what this one does
    openSession(session, player["pid"].toInt());
    data.set("uid", player["pid"].toText()).set("game", player["game"].toText("brindle"));
    for (const char* name : {"facebook_uid", "device_id", "slot"}) data.set(name, account.at(name));
    data.set("name", player["name"]).set("level", player["level"]);
    data.set("tutorial", player["stats"]["completed_tutorial"]).set("PHPSESSID", session);
    return sandbox::answer({}, message(answer, data));
}
static Value openedWithPassword(const char* answer, Value& player) {
    const std::string password = secret();
    keep(player, "password", password);
    return opened(answer, player, Value().set("password", password));
}

static Value create(const Call& call) {
    Value& player = addPlayer(newcomers);
    Value account;
    for (const char* name : {"game", "slot", "device_id", "gamecenter_id", "googleplay_id"})
        account.set(name, call.form.at(name));
    player.set("account", account);
    if (account["game"].text() == "rk")  // the edition beyond the fog
        player.set("game", "rk").set("zone", fact(player, "tutorial") ? 200 : 300);
    addOnce(player, "unlocks", "zone." + player["zone"].toText());
    return openedWithPassword("AUTH_CREATE_ACCOUNT", player);
}
static Value byPassword(const Call& call) { return opened("AUTH_UID_PASSWORD", owner(call, "password")); }
static Value byToken(const Call& call) { return openedWithPassword("AUTH_UID_TOKEN", owner(call, "token")); }
static Value remove(const Call& call) {
    Value& player = owner(call, "password");
    closeSessions(player["pid"].toInt());
    player = Value().set("removed", true);  // so that nobody gets this number again
    return answer();
}
// The accounts linked to a player of a game service, with a token for each.
static Value linked(const char* service, const Call& call) {
    Value list = Value::list();
    const std::string who = call.form.at(service).toText();
    for (auto& [pid, player] : players()) {
        const Value account = player["account"];
        if (who.empty() || account.at(service).toText() != who) continue;
        const std::string token = secret();
        keep(player, "token", token);
        list.add(Value()
                     .set("uid", std::to_string(pid))
                     .set("token", token)
                     .set("game", account["game"])
                     .set(service, who));
    }
    return answer({{"accounts", list}});
}

static Value noNetwork(const Call&) { throw Refusal{"There is no such account.", "AUTH_ERROR"}; }

static const Commands commands{
    {"/auth/create_account", create},
    {"/auth/uid_password", byPassword},
    {"/auth/uid_token", byToken},
    {"/auth/delete_account", remove},
    {"/auth/get_gamecenter_accounts", [](const Call& c) { return linked("gamecenter_id", c); }},
    {"/auth/get_googleplay_accounts", [](const Call& c) { return linked("googleplay_id", c); }},
    {"/auth/import_fb_account_to_mobile", noNetwork},
    {"/auth/link_mobile_account_to_fb", noNetwork}};

}  // namespace sandbox::accounts
