// Purchases from the device's store, achievements for its game service, and cheats for the staff.
#include <algorithm>
#include "platform/data/json.h"
#include "sandbox/commands.h"

namespace sandbox::services {

// ---- the store -----------------------------------------------------------------------------------

static Value unlocked(Value& player, const std::string& zone) {
    addOnce(player, "unlocks", zone);
    return message("PLAYER", Value().set("unlocks", player["unlocks"]));
}
static Value learned(Value& player, const std::string& talent) {
    learn(player, talent);
    return message("PLAYER", Value().set("talents", player["talents"]).set("virtue", virtueData(player)));
}
// The product's name says what the player gets: "platinum_100", "trait_heal", "zone44".
static Value bought(Value& player, const std::string& product) {
    const size_t last = product.rfind('_') + 1;
    const std::string kind = product.substr(0, last);
    const int count = Value(product.substr(last)).toInt();
    if (product.starts_with("zone")) return unlocked(player, "zone." + product.substr(4));
    if (kind == "trait_") return learned(player, product.substr(last));

    static constexpr std::pair<std::string_view, const char*> currencies[] = {
        {"gold_", "gold"},
        {"gems_", "gems"},
        {"platinum_", "valor"},
        {"tamling_gems_", "tamling_gems"},
        {"virtue_", "virtue"}};
    static constexpr std::pair<std::string_view, const char*> boxes[] = {{"tamlingpack_original_", "59"},
                                                                         {"tamlingpack_rookmere_", "60"}};
    Value reward;
    for (const auto& [name, currency] : currencies)
        if (kind == name && count > 0)
            reward = give(player, Value().set("type", currency).set("count", count));
    for (const auto& [name, id] : boxes)
        if (kind == name && count > 0) {
            reward.set("type", "item").set("id", id).set("count", count);
            if (count > 1) reward.set("name", "A crate of " + std::to_string(count) + " boxes");
            reward = give(player, reward);
        }
    if (reward.isNull()) throw Refusal{"The store has sold you something that nobody here knows."};
    return message("REWARD", Value().set("reward", reward.set("purchase", true)));
}

// A receipt is {"productId": "platinum_100", ...}. Each counts once: the game sends it again until it gets an
// answer.
static Value verify(const Call& call) {
    Value& player = call.player();
    const std::string receipt = call.form["body"].toText();
    const std::string product = platform::parseJson(receipt).value["productId"].toText();
    if (product.empty()) throw Refusal{"This receipt is not genuine."};
    if (!addOnce(player, "receipts", receipt)) return answer();
    return answer({}, bought(player, product));
}
static Value restore(const Call& call) { return answer({}, message("PLAYER", playerData(call.player()))); }

// ---- the game service ----------------------------------------------------------------------------

static Value needingUpdate(const Call& call) {  // achievements are completed quests and feats
    const Value& player = call.player();
    const Value told = platform::parseJson(call.form["progress_json"].text()).value;
    Value behind = Value::object();
    for (const auto& [id, hash, progress] : told.members())
        if (fact(player, id) && progress.toDouble() < 100) behind.set(id, 100);
    return answer({{"need_update", behind}});
}
static Value deviceToken(const Call& call) {
    if (call.player()["adt"].size() < 20) addOnce(call.player(), "adt", call.word(0));
    return answer();
}

// ---- the staff -----------------------------------------------------------------------------------

static Value& staff(const Call& call) {
    Value& player = call.player();
    if (!player["staff"].toBool()) throw Refusal{"Only the staff can do that."};
    return player;
}
static Value cheat(const Call& call) {  // "/player_flash/cheat/valor/50", "/player_flash/cheat/item/59"
    Value& player = staff(call);
    const bool thing = call.word(0) == "item" || call.word(0) == "relic" || call.word(0) == "tamling";
    const int number = call.words.size() > 1 ? call.number(1) : 100;
    return answer(
        {{"reward", give(player, Value().set("type", call.word(0)).set(thing ? "id" : "count", number))}});
}
static Value allTalents(const Call& call) {
    Value& player = staff(call);
    Value all = Value::list();
    for (const Value& pair : talentsData(player).items())
        for (const Value& talent : pair["talents"].items()) all.add(talent["identifier"]);
    player.set("talents", all);
    return answer({}, message("PLAYER_TALENTS", talentsData(player)));
}

static const Commands commands{
    {"/playstore/verify_receipt", verify},          {"/appstore/verify_receipt", verify},
    {"/appstore/restore_purchase", restore},        {"/achievements/needing_update", needingUpdate},
    {"/auth/add_apple_device_token/", deviceToken}, {"/player_flash/cheat/", cheat},
    {"/admin/give_all_talents", allTalents}};

}  // namespace sandbox::services
