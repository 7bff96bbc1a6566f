// What the device's store and game service bring the player. A receipt is {"productId": "platinum_100", ...}:
// a currency and how much of it, "zone44" or "trait_heal". It counts once.
#include "platform/data/json.h"
#include "sandbox/commands.h"

namespace sandbox {

static Value unlocked(Value& player, const char* list, const std::string& what) {
    Value all = player.at(list);
    player.set(list, all.add(what));
    return message("PLAYER", Value().set(list, all));
}

static Value bought(Value& player, const std::string& product) {
    if (product.starts_with("zone")) return unlocked(player, "unlocks", "zone." + product.substr(4));
    if (product.starts_with("trait_")) return unlocked(player, "talents", product.substr(6));
    Value reward = Value().set("name", product).set("purchase", true);
    static constexpr std::pair<std::string_view, const char*> currencies[] = {
        {"gold_", "gold"}, {"gems_", "gems"}, {"platinum_", "valor"}, {"tamling_gems_", "tamling_gems"}};
    for (const auto& [product_of, currency] : currencies) {
        if (!product.starts_with(product_of)) continue;
        const int count = Value(product.substr(product_of.size())).toInt();
        earn(player, currency, count);
        reward.set("type", currency).set("count", count);
    }
    return message("REWARD", Value().set("reward", reward));
}

static Value verify(const Call& call) {
    Value& player = call.player();
    const std::string receipt = call.form["body"].toText();
    const std::string product = platform::parseJson(receipt).value["productId"].toText();
    if (product.empty()) throw Refusal{"This receipt is not genuine."};
    Value receipts = player["receipts"];
    for (const Value& known : receipts.items())
        if (known.text() == receipt) return answer();
    player.set("receipts", receipts.add(receipt));
    return answer({}, bought(player, product));
}
static Value restore(const Call& call) { return answer({}, message("PLAYER", playerData(call.player()))); }

static const Commands commands{{"/playstore/verify_receipt", verify},
                               {"/appstore/verify_receipt", verify},
                               {"/appstore/restore_purchase", restore}};

}  // namespace sandbox
