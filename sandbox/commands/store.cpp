// What the device's store and game service bring the player. A receipt is {"productId": "platinum_100", ...}:
// a currency and how much of it, "zone44" or "trait_heal". It counts once.
#include "platform/data/json.h"
#include "sandbox/commands.h"
#include "sandbox/data/player.h"

namespace sandbox {

static Value player() { return memory()["PLAYER"]; }
static Value unlocked(const char* list, const std::string& what) {
    Value all = player()[Value::Key(list)];
    memory().set("PLAYER", player().set(list, all.add(what)));
    return message("PLAYER", Value().set(list, all));
}

static Value bought(const std::string& product) {
    if (product.starts_with("zone")) return unlocked("unlocks", "zone." + product.substr(4));
    if (product.starts_with("trait_")) return unlocked("talents", product.substr(6));
    static constexpr struct {
        const char *product, *type, *balance;
        bool amount;  // the balance is a member of that name
    } currencies[] = {{"gold_", "gold", "minor_currency", false},
                      {"gems_", "gems", "alt_currency", false},
                      {"platinum_", "valor", "valor", true},
                      {"tamling_gems_", "tamling_gems", "tamling_gems", true}};
    for (const auto& c : currencies) {
        if (!product.starts_with(c.product)) continue;
        const int count = Value(product.substr(std::string_view(c.product).size())).toInt();
        const Value held = player()[Value::Key(c.balance)];
        const int now = (c.amount ? held["amount"] : held).toInt() + count;
        memory().set("PLAYER",
                     player().set(c.balance, c.amount ? Value(held).set("amount", now) : Value(now)));
        const Value reward =
            Value().set("type", c.type).set("count", count).set("name", product).set("purchase", true);
        return message("REWARD", Value().set("reward", reward));
    }
    return message("REWARD", Value().set("reward", Value().set("name", product).set("purchase", true)));
}

static Value verify(const Call& call) {
    if (call.form["PHPSESSID"].text().empty()) return Value::list({message("SESSION_EXPIRED", {})});
    const std::string receipt = call.form["body"].toText();
    const std::string product = platform::parseJson(receipt).value["productId"].toText();
    if (product.empty()) return Value::list({refusal("This receipt is not genuine.")});
    Value receipts = memory()["receipts"];
    for (const Value& known : receipts.items())
        if (known.text() == receipt) return Value::list({result()});
    memory().set("receipts", receipts.add(receipt));
    return Value::list({result(), bought(product)});
}
static Value restore(const Call& call) {
    if (call.form["PHPSESSID"].text().empty()) return Value::list({message("SESSION_EXPIRED", {})});
    return Value::list({result(), message("PLAYER", player())});
}
static Value friends(const Call&) {
    for (const Value& m : initialInfo(memory()).items())
        if (m.at(0).text() == "FRIENDS") return Value::list({m, result()});
    return Value::list({result()});
}

static const Commands commands{{"/playstore/verify_receipt", verify},
                               {"/appstore/verify_receipt", verify},
                               {"/appstore/restore_purchase", restore},
                               {"/player_flash/friends", friends}};

}  // namespace sandbox
